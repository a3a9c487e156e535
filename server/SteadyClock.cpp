#include "server/SteadyClock.h"

#include <cstdlib>
#include <fstream>
#include <utility>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"

namespace game {

SteadyClock::SteadyClock(std::filesystem::path file, Device device)
    : file_(std::move(file)), device_(std::move(device)), start_(firstTick()) {}

int64_t SteadyClock::firstTick() const {
    const int64_t now = device_().ticks;
    int64_t last = 0;
    std::ifstream(file_) >> last;
    const bool isDayAgain = last > now && TimeUtil::getGameDay(last) > TimeUtil::getGameDay(now);
    return isDayAgain && last - now < DateTimeOffset::ticksPerDay ? last : now;
}

int64_t SteadyClock::GetNow() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, DateTimeOffset::ticksPerSecond>>;
    const auto passed = std::chrono::steady_clock::now() - since_;
    return start_ + std::chrono::duration_cast<Ticks>(passed).count() + GetTestTick();
}

void SteadyClock::watch() {
    constexpr int64_t seconds = 10;
    const int64_t now = GetNow(), ahead = device_().ticks - now;
    if (now >= kept_ + DateTimeOffset::ticksPerMinute) {
        kept_ = now;
        std::ofstream(file_) << now;
    }
    if (std::abs(ahead - known_) < seconds * DateTimeOffset::ticksPerSecond) return;
    known_ = ahead;
    const int64_t off = std::abs(ahead) / DateTimeOffset::ticksPerSecond;
    Logger::Warning(
        format("The device's clock was set. It is {0} seconds {1} the server's, which goes on as "
               "before: restart the server when that shall follow",
               off, ahead < 0 ? "behind" : "ahead of"));
}

} // namespace game

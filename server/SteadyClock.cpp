#include "server/SteadyClock.h"

#include <cstdlib>
#include <utility>

#include "core/log/Logger.h"
#include "core/text/Format.h"

namespace game {

SteadyClock::SteadyClock(Device device) : device_(std::move(device)), start_(device_().ticks) {}

int64_t SteadyClock::GetNow() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, DateTimeOffset::ticksPerSecond>>;
    const auto passed = std::chrono::steady_clock::now() - since_;
    return start_ + std::chrono::duration_cast<Ticks>(passed).count() + GetTestTick();
}

void SteadyClock::watch() {
    constexpr int64_t seconds = 10;
    const int64_t ahead = device_().ticks - GetNow();
    if (std::abs(ahead - known_) < seconds * DateTimeOffset::ticksPerSecond) return;
    known_ = ahead;
    const int64_t off = ahead / DateTimeOffset::ticksPerSecond;
    Logger::Warning(
        format("The device's clock was set. It is {0} seconds {1} the server's, which goes on as before: "
               "restart the server when that shall follow",
               std::abs(off), off < 0 ? "behind" : "ahead of"));
}

} // namespace game

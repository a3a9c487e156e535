/*
 * Gives the server a time that runs on evenly from its start, whatever happens to the device's
 * clock. GetNow adds what the steady clock has measured since then. watch has to be called now and
 * then: it keeps the present time in a file, which the next start reads.
 */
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

// Whether a server that begins now would have a day for the second time, when one has run until then.
static bool isDayAgain(int64_t now, int64_t last) {
    // With the file ten minutes ahead of the device and a new game day begun in between, this is
    // true. Within one game day, or from 24 hours ahead, it is false.
    return last > now && last - now < DateTimeOffset::ticksPerDay &&
           TimeUtil::getGameDay(last) > TimeUtil::getGameDay(now);
}

int64_t SteadyClock::firstTick() const {
    const int64_t now = device_().ticks;
    int64_t last = 0;
    // Without a readable file this stays 0, and the device's time is taken.
    std::ifstream(file_) >> last;
    return isDayAgain(now, last) ? last : now;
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
    // Compared with the offset that was told last, not with 0: an offset of 30 seconds is told
    // once, and its end is told again.
    if (std::abs(ahead - known_) < seconds * DateTimeOffset::ticksPerSecond) return;
    known_ = ahead;
    const int64_t off = std::abs(ahead) / DateTimeOffset::ticksPerSecond;
    const std::string when = isDayAgain(now + ahead, now)
                                 ? "no day begins twice, so a restart only follows on the server's day"
                                 : "restart the server when that shall follow";
    Logger::Warning(format("The device's clock is {0} seconds {1} the server's, which goes on as before: {2}",
                           off, ahead < 0 ? "behind" : "ahead of", when));
}

} // namespace game

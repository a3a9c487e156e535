#include "server/running/SteadyClock.h"

#include <cstdlib>
#include <fstream>
#include <utility>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"

namespace game {

SteadyClock::SteadyClock(std::filesystem::path file, Device device)
    : file_(std::move(file)), device_(std::move(device)), start_(firstTick()) {}

// Whether a server that begins now would have a day for the second time, when one has run until then.
static bool isDayAgain(int64_t now, int64_t last) {
    return last > now && last - now < DateTimeOffset::ticksPerDay &&
           TimeUtil::getGameDay(last) > TimeUtil::getGameDay(now);
}

static std::string text(int64_t tick) {
    return DateTimeOffset{tick}.toLocal().text("yyyy-MM-dd HH:mm");
}

// A device that has no battery begins in 1970: letters would be over and live events begin anew.
static void needPresent(int64_t now, int64_t last, const std::filesystem::path& file) {
    if (last - now < DateTimeOffset::ticksPerDay) return;
    throw Exception(
        format("It is {0} by the device's clock, but a server has run here until {1}. Set the clock, "
               "or if it was wrong then, remove {2}",
               text(now), text(last), file.string()));
}

static int64_t lastTick(const std::filesystem::path& file) {
    int64_t last = 0; // nobody has run there
    std::ifstream(file) >> last;
    return last;
}

bool SteadyClock::hasRested(const std::filesystem::path& file, int64_t now) {
    const int64_t last = lastTick(file);
    return last != 0 && now - last >= DateTimeOffset::ticksPerDay;
}

// After a rest of days, or with a clock that is ahead. Nobody notices that by himself until letters and
// rentals have run out.
static void tellRest(int64_t now, const std::filesystem::path& file) {
    if (!SteadyClock::hasRested(file, now)) return;
    Logger::Warning(format(
        "It is {0} by the device's clock, and a server has run here until {1}. If that is not so "
        "long ago, end this one at once, set the clock, remove the file \"clock\", and put back the copy "
        "that it now makes: events end, and what is rented runs out",
        text(now), text(lastTick(file))));
}

int64_t SteadyClock::firstTick() const {
    const int64_t now = device_().ticks, last = lastTick(file_);
    needPresent(now, last, file_);
    tellRest(now, file_);
    return isDayAgain(now, last) ? last : now;
}

int64_t SteadyClock::GetNow() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, DateTimeOffset::ticksPerSecond>>;
    const auto passed = std::chrono::steady_clock::now() - since_;
    return start_ + std::chrono::duration_cast<Ticks>(passed).count() + GetTestTick();
}

// What operators do when the device's clock is not the server's, in ticks.
static const char* adviceFor(int64_t device, int64_t server) {
    if (server - device >= DateTimeOffset::ticksPerDay)
        return "before the next start set it right, or if it is right now, remove the file \"clock\"";
    return isDayAgain(device, server) ? "no day begins twice, so a restart only follows on the server's day"
                                      : "restart the server when that shall follow";
}

void SteadyClock::watch() {
    constexpr int64_t seconds = 10;
    const int64_t now = GetNow(), ahead = device_().ticks - now;
    if (now >= kept_ + DateTimeOffset::ticksPerMinute) {
        kept_ = now;
        std::ofstream file(file_, std::ios::in | std::ios::out); // a full disk leaves what it said
        if (!file) file.open(file_);
        file << now;
    }
    if (std::abs(ahead - known_) < seconds * DateTimeOffset::ticksPerSecond) return;
    known_ = ahead;
    const int64_t off = std::abs(ahead) / DateTimeOffset::ticksPerSecond;
    if (off < seconds) return Logger::Info("The device's clock is again that of the server");
    Logger::Warning(format("The device's clock is {0} seconds {1} the server's, which goes on as before: {2}",
                           off, ahead < 0 ? "behind" : "ahead of", adviceFor(now + ahead, now)));
}

} // namespace game

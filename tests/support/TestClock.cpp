/*
 * Puts a provider with a fixed time behind TimeUtil, and sets the process's time zone. Both are
 * global, so the destructor installs a running clock and UTC again, and two of these must not
 * overlap.
 */
#include "tests/support/TestClock.h"

#include <cstdlib>
#include <ctime>

#include "core/time/DefaultTickProvider.h"
#include "core/time/GameTime.h"

namespace game {

namespace {

void setZone(const std::string& zone) {
    setenv("TZ", zone.c_str(), 1);
    tzset();
}

// Depends on the zone at the time of the call: under "KST-9" local midnight is 15:00 UTC of the
// day before. So setZone has to come first.
DateTimeOffset localDayBasis() {
    return TestClock::local(2017, 1, 4).toUtc();
}

} // namespace

class TestClock::Provider : public DefaultTickProvider {
public:
    // Time stands still, but test ticks still count on top of it.
    int64_t GetNow() override { return now + GetTestTick(); }
    std::atomic<int64_t> now = 0;
};

TestClock::TestClock(const DateTimeOffset& now, const std::string& zone)
    : provider_(std::make_shared<Provider>()) {
    setZone(zone);
    set(now);
    TimeUtil::Init(provider_, DateTimeKind::Utc, localDayBasis());
    GameTime::SetServerTick(now.utcTicks(), now.utcTicks()); // not as far ahead as for another test
    GameTime::Logout();
}

TestClock::~TestClock() {
    setZone("UTC0");
    TimeUtil::Init(std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, localDayBasis());
}

void TestClock::set(const DateTimeOffset& now) {
    provider_->now = now.utcTicks();
}

DateTimeOffset TestClock::utc(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute,
                              int32_t second) {
    return {DateTimeOffset::ticksOf(year, month, day, hour, minute, second)};
}

DateTimeOffset TestClock::local(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute,
                                int32_t second) {
    return DateTimeOffset::local(DateTimeOffset::ticksOf(year, month, day, hour, minute, second));
}

} // namespace game

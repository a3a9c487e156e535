/*
 * Sets the device's clock back by an hour and checks that the server's time never falls behind its
 * start and runs on normally. Watching twice must log the gap of 3600 seconds only once.
 */
#include "server/SteadyClock.h"

#include <gmock/gmock.h>

#include "tests/support/LogCapture.h"

namespace game {
namespace {

// Else all battles stand still for an hour.
TEST(SteadyClock, GoesOnWhenTheDeviceIsSetBack) {
    const LogCapture log;
    DateTimeOffset device{DateTimeOffset::ticksOf(2026, 5, 17, 23, 30, 0)};
    const int64_t start = device.ticks;
    SteadyClock clock([&] { return device; });
    device.ticks -= DateTimeOffset::ticksPerHour;
    const int64_t now = clock.GetNow();
    EXPECT_GE(now, start);
    EXPECT_LT(now, start + DateTimeOffset::ticksPerMinute);
    clock.watch();
    clock.watch();
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("3600 seconds behind the server's")));
}

} // namespace
} // namespace game

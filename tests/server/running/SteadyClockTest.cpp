/*
 * Checks how a server clock behaves when the device's clock jumps. The clocks made by start() read
 * the fixture's member device, so a test moves the device's time by assigning to it and calls
 * watch() to let the clock notice. What a clock remembers lies in one file of the temporary
 * folder, so a second start() in a test plays a restart of the server.
 */
#include "server/running/SteadyClock.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

class SteadyClockTest : public testing::Test {
protected:
    const TempFolder folder;
    const TestClock zone{TestClock::utc(2026, 5, 18)};
    // Ten minutes past midnight, so one hour back falls on the day before, 17 May 23:10.
    DateTimeOffset device = TestClock::utc(2026, 5, 18, 0, 10);

    SteadyClock start() {
        return SteadyClock(folder.path / "clock", [this] { return device; });
    }
    static void expectTime(SteadyClock& clock, const DateTimeOffset& time) {
        EXPECT_GE(clock.GetNow(), time.ticks);
        EXPECT_LT(clock.GetNow(), time.ticks + DateTimeOffset::ticksPerMinute);
    }
};

// Otherwise all battles stand still for an hour.
TEST_F(SteadyClockTest, GoesOnWhenTheDeviceIsSetBack) {
    const LogCapture log;
    SteadyClock clock = start();
    const DateTimeOffset before = std::exchange(device, TestClock::utc(2026, 5, 17, 23, 10));
    expectTime(clock, before);
    clock.watch();
    clock.watch();
    device = before; // somebody notices
    clock.watch();
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("seconds behind the server's"),
                                                  testing::HasSubstr("again that of the server")));
}

TEST_F(SteadyClockTest, NoDayBeginsTwice) {
    const LogCapture log;
    start().watch();
    const DateTimeOffset before = std::exchange(device, TestClock::utc(2026, 5, 17, 23, 10));
    SteadyClock sameDay = start();
    expectTime(sameDay, before);
    sameDay.watch();
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("no day begins twice")));
    // Five minutes earlier than the first start, but on the same day, and so the clock follows the
    // device again.
    device = TestClock::utc(2026, 5, 18, 0, 5);
    SteadyClock next = start();
    expectTime(next, device);
}

TEST_F(SteadyClockTest, TellsWhenItMayBeAhead) {
    const LogCapture log;
    start().watch();
    device = TestClock::utc(2026, 5, 18, 23, 50);
    start().watch();
    EXPECT_THAT(log.lines(), testing::IsEmpty());
    // From 00:10 to 23:50 are 23 hours 40 minutes, which pass in silence; from there to this
    // midnight are 24 hours 10 minutes.
    device = TestClock::utc(2026, 5, 20);
    start();
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("set the clock, remove the file")));
}

TEST_F(SteadyClockTest, NobodyPlaysInAnotherYear) {
    start().watch();
    {
        const FullDisk disk;
        // The watch has to bear the full disk, and a later start still has to know of 00:10.
        start().watch();
    }
    {
        const LogCapture log;
        SteadyClock running = start();
        device = TestClock::utc(1970, 1, 1);
        running.watch();
        EXPECT_THAT(log.lines(),
                    testing::ElementsAre(testing::HasSubstr("before the next start set it right")));
    }
    EXPECT_THAT([&] { start(); },
                testing::ThrowsMessage<Exception>(testing::HasSubstr("until 2026-05-18 00:10")));
    std::filesystem::remove(folder.path / "clock"); // it was wrong then
    SteadyClock clock = start();
    expectTime(clock, device);
}

} // namespace
} // namespace game

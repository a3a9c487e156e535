/*
 * Checks the estimate of the server's tick from the local one, and conversions between ticks and
 * seconds. GameTime keeps its state in statics, so the steps of the first test build on each
 * other.
 */
#include "core/time/GameTime.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(GameTime, TakesTheServersTickForTheMiddleOfTheRoundTrip) {
    TestClock clock(DateTimeOffset{1400});
    // Sent at 1000 and answered at 1400, the request met the server at about 1200, so local 1500
    // is 50000 + 300.
    GameTime::SetServerTick(50000, 1000);
    EXPECT_TRUE(GameTime::isSynced);
    clock.set({1500});
    EXPECT_EQ(GameTime::GetGameTick(), 50300);

    // The middle of 1497 and 1500 is rounded down to 1498, which leaves 2 ticks to add.
    GameTime::SetServerTick(50000, 1497);
    EXPECT_EQ(GameTime::GetGameTick(), 50002);
    GameTime::SetServerTick(60000);
    EXPECT_EQ(GameTime::GetGameTick(), 60002);

    GameTime::AddTestLocalTick(100);
    EXPECT_EQ(GameTime::GetGameTick(), 59902);
    TimeUtil::GetTickProvider()->SetTestTick(7);
    EXPECT_EQ(GameTime::GetGameTick(), 59909);
    EXPECT_EQ(GameTime::GetRealGameTick(), 59902);

    // The offsets survive a logout; just the flag is cleared.
    GameTime::Logout();
    EXPECT_FALSE(GameTime::isSynced);
    EXPECT_EQ(GameTime::GetGameTick(), 59909);
}

TEST(GameTime, ConvertsSeconds) {
    EXPECT_EQ(GameTime::SecondToTicks(-2), -20'000'000);
    EXPECT_EQ(GameTime::TicksToSecond(25'000'000), 2u);
    EXPECT_EQ(GameTime::ticksToSec(-25'000'000), -2.5f);
    EXPECT_EQ(GameTime::secToTicks(0.1f), GameTime::skillReadyTicks);
}

} // namespace
} // namespace game

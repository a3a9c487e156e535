/*
 * Checks the weekly climb of a tower, which reads the time from the clock by itself.
 */
#include "records/competition/InfTowerSchema.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(InfTowerSchema, BeginsAtTheBottomEveryWeek) {
    TestClock clock(TestClock::utc(2017, 1, 17, 23)); // the last day of a game week
    InfTowerSchema tower(7);
    EXPECT_FALSE(tower.isLocked(1));
    tower.SetCleared(5);
    EXPECT_TRUE(tower.isCleared(5));
    // The floor after the highest cleared one is open, and those beyond it are locked.
    EXPECT_FALSE(tower.isCleared(6) || tower.isLocked(6));
    EXPECT_TRUE(tower.isLocked(7));

    // An hour later, 14 days after 2017-01-04, a new week starts.
    clock.set(TestClock::utc(2017, 1, 18));
    EXPECT_EQ(tower.GetCleared(), 0);
    EXPECT_FALSE(tower.isCleared(1) || tower.isLocked(1));
    EXPECT_TRUE(tower.isLocked(2));
    tower.SetCleared(1);
    EXPECT_EQ(tower.GetCleared(), 1);
}

} // namespace
} // namespace game

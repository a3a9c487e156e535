/*
 * Follows a value that grows with time up to a maximum, and the production state that adds a
 * shield, reductions and towers to it. Nothing here reads a clock: each call is handed its time in
 * ticks, counted from opened, and a change of rate, amount or maximum first settles the growth up
 * to that time.
 */
#include "records/production/ProductionState.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "core/time/DateTimeOffset.h"

namespace game {
namespace {

const int64_t opened = DateTimeOffset::ticksOf(2024, 3, 15);

int64_t after(int32_t seconds) {
    return opened + seconds * DateTimeOffset::ticksPerSecond;
}

TEST(TimedIncValue, GrowsUpToItsMaximum) {
    TimedIncValue value;
    value.init(opened, 0.5f, 12);
    value.addAmount(opened, 10);
    // From 10 to 12 at 0.5 a second takes 4 seconds.
    EXPECT_EQ(value.calcRemainTicks(opened), after(4) - opened);
    EXPECT_EQ(value.getAmount(after(2)), 11);
    EXPECT_EQ(value.getAmount(after(1)), 11) << "time does not run backwards";
    // From here on 2 seconds at 0.25 make 11.5, which is read as 12.
    value.setIncRate(after(2), 0.25f);
    EXPECT_EQ(value.getAmount(after(4)), 12);

    value.addAmount(after(4), 5);
    // The field may exceed the maximum until the next read cuts it to 12. The surplus is then
    // lost: with a maximum of 20, growth goes on from 12 to 13, not from 17.
    EXPECT_EQ(value.amount, 17);
    EXPECT_EQ(value.getAmount(after(4)), 12);
    value.setMaxValue(after(4), 20);
    EXPECT_EQ(value.getAmount(after(8)), 13);
}

TEST(TimedIncValue, HasNoTimeToWaitWhenItIsFull) {
    TimedIncValue value(0, 12);
    EXPECT_EQ(value.calcRemainTicks(opened), 0);
    value.setIncRate(opened, 1);
    EXPECT_EQ(value.calcRemainTicks(opened), 0);
}

TEST(ProductionState, ProducesBehindAShieldThatRunsOut) {
    ProductionState mine;
    mine.setShield(opened, 30);
    // The time left is negative and rises to 0, where it stays.
    EXPECT_EQ(mine.getShieldTime(opened), -30);
    EXPECT_EQ(mine.getShieldTime(after(20)), -10);
    EXPECT_EQ(mine.getShieldTime(after(40)), 0);

    mine.value.init(opened, 1, 4);
    EXPECT_FALSE(mine.isDone(after(3)));
    // A reduction lowers amount and maximum together: 3 of 4 become 2 of 3, which is full one
    // second later. Taking 5 from the remaining 3 stops both at 0.
    mine.reduceValue(after(3), 1);
    EXPECT_EQ(mine.value.amount, 2);
    EXPECT_EQ(mine.getMax(), 3);
    EXPECT_TRUE(mine.isDone(after(4)));
    mine.reduceValue(after(4), 5);
    EXPECT_EQ(mine.value.amount, 0);
    EXPECT_EQ(mine.getMax(), 0);
}

TEST(ProductionState, HasPlacesForTowers) {
    ProductionState mine;
    mine.setTower(2, TowerInfo{.level = 5});
    // Setting a tower in the original afterwards must not reach the copy.
    const ProductionState copy = mine;
    mine.setTower(2, TowerInfo{.level = 6});
    EXPECT_EQ(copy.getTower(2)->level, 5);
    EXPECT_EQ(mine.getTower(2)->level, 6);
    // Reading a place without a tower, even a negative one, gives an absent value, while writing
    // to -1 throws.
    for (const int32_t index : {-1, 0, 3}) EXPECT_TRUE(mine.getTower(index).absent()) << index;
    EXPECT_THROW(mine.setTower(-1, {}), ArgumentException);
}

} // namespace
} // namespace game

/*
 * Checks that damage lowers the boss's share of health from 1, and that 0.3 off the remaining 0.25
 * stops at 0.
 */
#include "records/competition/WorldBossStateSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(WorldBossStateSchema, IsClearedWhenNothingIsLeftOfTheBoss) {
    WorldBossStateSchema boss;
    boss.addDeal(0.75f);
    EXPECT_EQ(boss.hpRate, 0.25f);
    EXPECT_FALSE(boss.isCleared());
    boss.addDeal(0.3f);
    EXPECT_EQ(boss.hpRate, 0);
    EXPECT_TRUE(boss.isCleared());
}

} // namespace
} // namespace game

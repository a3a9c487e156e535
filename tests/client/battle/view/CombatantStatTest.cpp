/*
 * Checks how the shown value follows the real one and that shield values are kept up to index 4.
 */
#include "client/battle/view/CombatantStat.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(CombatantStat, RunsAfterItsValue) {
    CombatantStat hp{.cur = 100, .max = 200};
    // 0.1 seconds bring 40. Another 0.2 would make it 120, but it stops at cur, and 100 of 200 is
    // 0.5.
    hp.update(0.1f);
    EXPECT_EQ(hp.appear, 40);
    hp.update(0.2f);
    EXPECT_EQ(hp.ratio, 0.5f);
    hp.cur = -50;
    hp.update(1);
    EXPECT_EQ(hp.appear, 0);

    CombatantShield shield;
    for (const int32_t i : {-1, 4, 5, 7}) shield.Set(i, 9);
    EXPECT_EQ(shield.Get(4), 9);
    for (const int32_t i : {-1, 0, 5}) EXPECT_EQ(shield.Get(i), 0) << i;
}

} // namespace
} // namespace game

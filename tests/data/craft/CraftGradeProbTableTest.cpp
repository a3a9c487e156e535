/*
 * Checks the draw of option slots for crafted items, and the factor by job level that falls back
 * to 1.
 */
#include "data/craft/CraftGradeProbTable.h"

#include <gtest/gtest.h>

#include <map>

#include "core/random/MersenneTwister.h"
#include "data/craft/CraftGradeProbJobTable.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using enum OptionSlotNum;

TEST(CraftGradeProbTable, TriesTheMostSlotsFirst) {
    CraftGradeProbTable table;
    addLine(table, "3,0.1,0.2,0.3,1");
    MersenneTwister random(1);
    std::map<OptionSlotNum, int> drawn;
    for (int i = 0; i < 10'000; ++i) ++drawn[table.GetRandomOptionSlotNum(random, 3, 1)];
    // Each number of slots is tried in turn, so a later chance applies to what is left: 10000 *
    // 0.1 = 1000, then 9000 * 0.2 = 1800, then 7200 * 0.3 = 2160.
    EXPECT_NEAR(drawn[Num4], 1000, 100);
    EXPECT_NEAR(drawn[Num3], 1800, 120);
    EXPECT_NEAR(drawn[Num2], 2160, 130);

    // The factor 10 turns 0.1 into certainty; a factor of 0 or a level without a row leaves Num1.
    EXPECT_EQ(table.GetRandomOptionSlotNum(random, 3, 10), Num4);
    EXPECT_EQ(table.GetRandomOptionSlotNum(random, 3, 0), Num1);
    EXPECT_EQ(table.GetRandomOptionSlotNum(random, 4, 10), Num1);
}

TEST(CraftGradeProbJobTable, ALevelWithoutARowChangesNothing) {
    CraftGradeProbJobTable table;
    addLine(table, "5,1.5");
    EXPECT_EQ(table.GetProbMultiple(5), 1.5f);
    EXPECT_EQ(table.GetProbMultiple(4), 1);
}

} // namespace
} // namespace game

/*
 * Checks steps and distances on a grid of whole cells.
 */
#include "core/ids/GridPos.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GridPos, StepsAndDistances) {
    const GridPos pos{2, 3};
    EXPECT_EQ(GridPos::GetNormalizedDir(pos, {-5, 3}), GridPos(-1, 0));
    EXPECT_EQ(GridPos::GetNormalizedDir(pos, {2, 9}), GridPos(0, 1));
    EXPECT_EQ(GridPos::GetNormalizedDir(pos, pos), GridPos::Zero);
    // The offsets -3 and 4 give 9 + 16 = 25.
    EXPECT_EQ(pos.getDistSq({-1, 7}), 25);
    EXPECT_EQ(GridPos(3, -2).ToString(), "3,-2");
    // Both coordinates have to be -1; one alone is still valid.
    EXPECT_TRUE(GridPos(-1, -1).IsInvalid());
    EXPECT_FALSE(GridPos(-1, 0).IsInvalid());
}

} // namespace
} // namespace game

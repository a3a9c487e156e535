/*
 * Checks that a boost scales the chance, 0.4 * (1 + 0.5) = 0.6, and that a boost of zero or less
 * leaves it as it was.
 */
#include "data/parameters/CombineInfo.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(CombineInfo, AScrollRaisesTheChanceAndNeverLowersIt) {
    CombineInfo info;
    info.prob = 0.4f;
    EXPECT_FLOAT_EQ(info.CalcProb(0.5f), 0.6f);
    EXPECT_EQ(info.CalcProb(0), 0.4f);
    EXPECT_EQ(info.CalcProb(-0.2f), 0.4f);
    EXPECT_EQ(info.MaxMaterialNum(), 40);
}

} // namespace
} // namespace game

/*
 * Checks the experience rate for two counts, which still give a rate when they are out of range,
 * and for an empty class list, which makes it 0.
 */
#include "data/parameters/ChaosDungeonParameters.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ChaosDungeonParameters, BonusByPlayersAndClasses) {
    ChaosDungeonParameters parameters;
    EXPECT_FLOAT_EQ(parameters.GetExpBonusRate(2, 3), 1.375f);
    EXPECT_FLOAT_EQ(parameters.GetExpBonusRate(-1, 9), 1.5f);
    parameters.bonusRateByClass.clear();
    EXPECT_EQ(parameters.GetExpBonusRate(2, 3), 0);
}

} // namespace
} // namespace game

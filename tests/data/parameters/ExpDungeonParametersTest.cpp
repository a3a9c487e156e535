/*
 * Looks a difficulty up by its number and falls back to the first entry when no number fits, which
 * works from the start because the default list already holds one.
 */
#include "data/parameters/ExpDungeonParameters.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ExpDungeonParameters, DifficultyByNumberOrTheFirst) {
    ExpDungeonParameters parameters;
    EXPECT_EQ(parameters.getDifficulty(2).recommendedBattlePower, 999999);
    EXPECT_EQ(parameters.difficuties.size(), 1u);
    parameters.difficuties = {{1, 100}, {2, 200}, {3, 300}};
    EXPECT_EQ(parameters.getDifficulty(2).recommendedBattlePower, 200);
    EXPECT_EQ(parameters.getDifficulty(7).recommendedBattlePower, 100);
}

} // namespace
} // namespace game

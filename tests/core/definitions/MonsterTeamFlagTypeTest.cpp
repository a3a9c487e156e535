/*
 * Checks the opponent, name and colour of each kind of team flag, with fallbacks for values that
 * are no side.
 */
#include "core/definitions/MonsterTeamFlagType.h"

#include <gtest/gtest.h>

namespace game::MonsterTeamFlagType {
namespace {

TEST(MonsterTeamFlagType, SidesOpposeEachOtherInPairs) {
    EXPECT_EQ(getEnemy(Red), Blue);
    EXPECT_EQ(getEnemy(Blue), Red);
    EXPECT_EQ(getEnemy(White2), Black2);
    EXPECT_EQ(getEnemy(Orange), Violet);
    // Values that are no side still get an answer, Draw, instead of an error. Names and colours
    // likewise fall back to "observer" and to four ones.
    for (const int32_t noSide : {MaxCount, Observer, DropBox}) EXPECT_EQ(getEnemy(noSide), Draw);
}

TEST(MonsterTeamFlagType, NamesAndColours) {
    EXPECT_STREQ(getTeamFlagName(Black2), "black2");
    EXPECT_EQ(getColor(Violet), color_Violet);
    for (const int32_t noSide : {MaxCount, Observer, Gate}) {
        EXPECT_STREQ(getTeamFlagName(noSide), "observer");
        EXPECT_EQ(getColor(noSide), (Color{1, 1, 1, 1}));
    }
}

} // namespace
} // namespace game::MonsterTeamFlagType

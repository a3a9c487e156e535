/*
 * Checks two step tables of a guild, the members allowed by level and the points earned by place
 * in the arena, with values at and beyond their ends.
 */
#include "data/parameters/GuildParameters.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GuildParameters, MembersByLevel) {
    GuildParameters parameters;
    // The list is still empty here, and 10 is the answer for any such level.
    EXPECT_EQ(parameters.GetMaxMemberNum(3), 10);
    parameters.maxMemberNums = {20, 25, 30};
    const std::pair<int, int> cases[] = {{0, 20}, {1, 20}, {2, 25}, {3, 30}, {9, 30}};
    for (const auto& [level, members] : cases) EXPECT_EQ(parameters.GetMaxMemberNum(level), members) << level;
}

TEST(GuildParameters, ContributionByPlaceInTheArena) {
    // Places count from 0, so the best five are 0 to 4 and get 10 points; from 1000 on there are
    // none.
    const std::pair<int, int> cases[] = {{-1, 0}, {0, 10},  {4, 10},  {5, 5},   {29, 5},  {30, 3},
                                         {99, 3}, {100, 2}, {299, 2}, {300, 1}, {999, 1}, {1000, 0}};
    for (const auto& [place, points] : cases) {
        EXPECT_EQ(GuildParameters().getContributionByArenaRank(place), points) << place;
    }
}

} // namespace
} // namespace game

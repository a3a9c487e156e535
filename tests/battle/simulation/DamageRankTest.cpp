/*
 * Checks the places that DamageRank gives to teams by their summed damage, and the lists it hands
 * out for sending.
 */
#include "battle/simulation/DamageRank.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(DamageRank, EqualDamageSharesTheLastPlace) {
    DamageRank ranking;
    ranking.Add(1, 60);
    ranking.Add(2, 100);
    ranking.Add(3, 50);
    ranking.Add(1, 40);
    // Team 1 has 60 + 40 = 100, as much as team 2, so both are second and nobody is first.
    EXPECT_EQ(ranking.GetRank(1), 2);
    EXPECT_EQ(ranking.GetRank(2), 2);
    EXPECT_EQ(ranking.GetRank(3), 3);
    EXPECT_EQ(ranking.GetRank(4), -1);
}

// Two battles send their rankings side by side.
TEST(DamageRank, GivesEachRankingAListOfItsOwn) {
    DamageRank a, b;
    a.Add(1, 10);
    a.Add(2, 20);
    a.Get(1)->dirty = false;
    const auto changed = a.GetListToBroadcast(true);
    EXPECT_EQ(b.GetListToBroadcast(false).size(), 0);
    ASSERT_EQ(changed.size(), 1);
    EXPECT_EQ(changed[0]->teamId, 2);
}

} // namespace
} // namespace game

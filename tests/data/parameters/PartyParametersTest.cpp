/*
 * Checks that both experience bonuses are read from a list by a count, that a count past the end
 * takes the last rate, and that an empty party list gives 0.
 */
#include "data/parameters/PartyParameters.h"

#include <gtest/gtest.h>

#include "data/parameters/FriendParameters.h"

namespace game {
namespace {

TEST(PartyParameters, LargerPartiesAndMoreFriendsGainMoreExperience) {
    PartyParameters party;
    // The rates come out of the list unchanged, which is why they can be compared exactly.
    const std::pair<int, float> byMembers[] = {{0, 0.f},   {2, 0.f},  {3, 0.03f},
                                               {4, 0.05f}, {5, 0.1f}, {12, 0.1f}};
    for (const auto& [members, rate] : byMembers) EXPECT_EQ(party.GetExpBonusRate(members), rate) << members;
    party.expBonus.clear();
    EXPECT_EQ(party.GetExpBonusRate(3), 0);

    const std::pair<int, float> byFriends[] = {{0, 0.f}, {2, 0.2f}, {9, 0.3f}};
    for (const auto& [friends, rate] : byFriends) {
        EXPECT_EQ(FriendParameters().GetExpBonusRate(friends), rate) << friends;
    }
}

} // namespace
} // namespace game

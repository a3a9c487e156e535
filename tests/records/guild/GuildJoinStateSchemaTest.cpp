/*
 * Checks when a membership row counts as joined, and how it adds up contributions.
 */
#include "records/guild/GuildJoinStateSchema.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GuildJoinStateSchema, IsAMembershipFromAGradeOn) {
    using enum GuildSchema::MemberType;
    GuildSchema guild;
    guild.Id = 70;
    guild.guildName = "Ravens";
    const GuildJoinStateSchema elder(guild, 7, Elder), applicant(guild, 8, Waiting);
    EXPECT_EQ(elder.guildName, "Ravens");

    EXPECT_TRUE(GuildJoinStateSchema::hasJoinedGuild(&elder, Member));
    EXPECT_TRUE(GuildJoinStateSchema::hasJoinedGuild(&elder, Elder, 70));
    // The guild id is an optional further condition; without it the grade decides.
    EXPECT_FALSE(GuildJoinStateSchema::hasJoinedGuild(&elder, Elder, 71));
    EXPECT_FALSE(GuildJoinStateSchema::hasJoinedGuild(&elder, SubMaster));
    EXPECT_FALSE(GuildJoinStateSchema::hasJoinedGuild(&applicant, Member));
    // No row means no membership, even when the grade asked for is None.
    EXPECT_FALSE(GuildJoinStateSchema::hasJoinedGuild(nullptr, None));
}

TEST(GuildJoinStateSchema, CountsContributionsByWeek) {
    GuildJoinStateSchema state(7);
    state.AddContribution(4, 70);
    state.AddContribution(4, 5);
    EXPECT_EQ(state.GetControbution(4), 75);
    state.AddContribution(5, 10);
    EXPECT_EQ(state.GetControbution(5), 10);
    // One week is kept at a time: the 75 of week 4 went when week 5 began, while the total runs
    // on, 75 + 10 = 85.
    EXPECT_EQ(state.GetControbution(4), 0);
    EXPECT_EQ(state.totalContribution, 85);
}

} // namespace
} // namespace game

/*
 * Checks how the entry of a team in a battle is put together from its own row and, if there is
 * one, its guild row. The guild's id, name and mark are taken over only for a member.
 */
#include "records/competition/BattleTeamInfo.h"

#include <gtest/gtest.h>

#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/TeamTable.h"

namespace game {
namespace {

TEST(BattleTeamInfo, TakesTheGuildOfMembersOnly) {
    TeamTable team;
    team.Id = 7;
    team.nation = 3;
    GuildJoinStateSchema guild;
    guild.guildId = 70;
    guild.guildName = "Ravens";
    guild.mark = 5;

    guild.memberType = static_cast<int32_t>(GuildSchema::MemberType::Member);
    const BattleTeamInfo member = BattleTeamInfo::create(team, &guild);
    EXPECT_EQ(member.teamId, 7);
    EXPECT_EQ(member.nation, 3);
    EXPECT_EQ(member.guildId, 70);
    EXPECT_EQ(member.guildName, "Ravens");
    EXPECT_EQ(member.guildMark, 5);

    // Somebody still waiting to join has a filled guild row, yet is treated like a team without
    // one (null): the id is 0 and the name stays absent.
    guild.memberType = static_cast<int32_t>(GuildSchema::MemberType::Waiting);
    for (const GuildJoinStateSchema* none : {&guild, static_cast<GuildJoinStateSchema*>(nullptr)}) {
        const BattleTeamInfo info = BattleTeamInfo::create(team, none);
        EXPECT_EQ(info.guildId, 0);
        EXPECT_TRUE(info.guildName.absent());
    }
}

} // namespace
} // namespace game

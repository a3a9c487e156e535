#pragma once

#include "messages/guildbattles/GuildRaids.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/TestPlayer.h"

namespace game {

// Makes a member of a guild an elder, as if he had given it a raid stone.
inline void makeElder(const Guild& guild, uint64_t teamId) {
    GuildJoinStateSchema& member = *guild.findMember(teamId);
    member.memberType = static_cast<int32_t>(GuildMemberType::Elder);
    member.totalSkylight = 100;
}

// Opens a raid of the guild that he leads, and pays for it. Gives the request by which members enter.
inline NetMsg::EnterGuildRaidBattle openRaid(TestPlayer& master) {
    Guilds& all = guilds.of(master.there());
    all.find(all.membershipOf(master.team->Id())->guildId)->info.skylight = 1000;
    NetMsg::CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    NetMsg::EnterGuildRaidBattle enter;
    enter.raidId = master.ask(opening).info->Id;
    return enter;
}

} // namespace game

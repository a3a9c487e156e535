/*
 * Copies a participant's character data and, for a guild member, the guild's data out of their
 * rows into one flat object, which sync then passes on by name.
 */
#include "records/competition/BattleTeamInfo.h"

#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/TeamTable.h"
#include "sync/ISynchronizer.h"

namespace game {

BattleTeamInfo BattleTeamInfo::create(const TeamTable& team, const GuildJoinStateSchema* guild) {
    BattleTeamInfo info;
    info.teamId = team.Id;
    info.photoUid = team.photoUid;
    info.gender = team.gender;
    info.nation = team.nation;
    // Guards the lines below, which dereference the pointer: guild may be null, and then guildId
    // keeps its 0.
    if (GuildJoinStateSchema::hasJoinedGuild(guild, GuildSchema::MemberType::Member)) {
        info.guildId = guild->guildId;
        info.guildName = guild->guildName;
        info.guildMark = guild->mark;
    }
    return info;
}

void BattleTeamInfo::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("guildId", guildId);
    s.sync("guildName", guildName);
    s.sync("guildMark", guildMark);
    s.sync("photoUid", photoUid);
    s.sync("gender", gender);
    s.sync("nation", nation);
}

} // namespace game

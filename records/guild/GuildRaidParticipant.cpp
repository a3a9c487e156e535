/*
 * Records a character's part in a guild raid, with damage and reward count. A row is identified by
 * teamId and raidId together, and the conditions for one team and for one raid combine into the
 * one for a single row.
 */
#include "records/guild/GuildRaidParticipant.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

RowCondition GuildRaidParticipant::QueryWhere() const {
    // Uses this object's own teamId and raidId, so both must be set before the query is built.
    return BuildUniqueWhere(teamId, raidId);
}

RowCondition GuildRaidParticipant::BuildUniqueWhere(uint64_t teamId, uint64_t raidId) {
    return BuildAllWhereByTeam(teamId) && BuildAllWhereByRaid(raidId);
}

RowCondition GuildRaidParticipant::BuildAllWhereByTeam(uint64_t teamId) {
    return Column("teamId") == teamId;
}

RowCondition GuildRaidParticipant::BuildAllWhereByRaid(uint64_t raidId) {
    return Column("raidId") == raidId;
}

DbTable GuildRaidParticipant::dbTable() {
    // The keys are the same two columns that BuildUniqueWhere tests; a change to one needs the
    // same change in the other.
    return {.keys = {"teamId", "raidId"}, .indexes = {{.Indexes = {"teamId", "raidId"}}}};
}

void GuildRaidParticipant::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("raidId", raidId);
    s.sync("dmg", dmg);
    s.sync("rewardCount", rewardCount);
}

} // namespace game

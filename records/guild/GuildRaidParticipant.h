/*
 * Declares the row that ties a character (teamId) to a guild raid (raidId), with its damage and
 * the rewards it has received. The static builders select rows by both ids, by team or by raid.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

// A declaration is enough here; whoever calls dbTable() needs the full type.
struct DbTable;

// What one character did in a guild raid.
class GuildRaidParticipant : public ISyncObjectNullable, public ISchema {
public:
    uint64_t teamId = 0;
    uint64_t raidId = 0; // the GuildRaidSchema's
    float dmg = 0;
    int32_t rewardCount = 0; // received

    GuildRaidParticipant() = default;
    // The name is ignored. Damage and received rewards start at 0.
    GuildRaidParticipant(uint64_t teamId, std::string_view /*teamName*/, uint64_t raidId)
        : teamId(teamId), raidId(raidId) {}

    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(uint64_t teamId, uint64_t raidId);
    static RowCondition BuildAllWhereByTeam(uint64_t teamId);
    static RowCondition BuildAllWhereByRaid(uint64_t raidId);
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game

/*
 * Handles rows keyed by guild and sub key: sync visits both keys before the derived class's
 * fields, and the conditions select one row or all of a guild's.
 */
#include "records/base/GuildCombinedElementSchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void GuildCombinedElementSchemaBase::sync(ISynchronizer& s) {
    s.sync("teamId", guildId);
    s.sync("subId", subId);
    doSync(s);
}

RowCondition GuildCombinedElementSchemaBase::QueryWhere() const {
    return BuildUniqueWhere(guildId, subId);
}

RowCondition GuildCombinedElementSchemaBase::BuildUniqueWhere(uint64_t guildId, int32_t subId) {
    // Guild 7 with sub key 3 gives "guildId = ? AND subId = ?" and the values 7, 3.
    return BuildAllWhere(guildId) && Column("subId") == subId;
}

RowCondition GuildCombinedElementSchemaBase::BuildAllWhere(uint64_t guildId) {
    return Column("guildId") == guildId;
}

DbTable GuildCombinedElementSchemaBase::dbTable() {
    return {.keys = {"guildId", "subId"}, .indexes = {{.Indexes = {"guildId", "subId"}}}};
}

} // namespace game

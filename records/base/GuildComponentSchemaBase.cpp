/*
 * Handles rows keyed by the guild's id alone: sync visits it before the derived class's fields,
 * and QueryWhere selects by it through BuildWhere.
 */
#include "records/base/GuildComponentSchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void GuildComponentSchemaBase::sync(ISynchronizer& s) {
    s.sync("guildId", guildId);
    doSync(s);
}

RowCondition GuildComponentSchemaBase::QueryWhere() const {
    return BuildWhere(guildId);
}

RowCondition GuildComponentSchemaBase::BuildWhere(uint64_t guildId) {
    return Column("guildId") == guildId;
}

DbTable GuildComponentSchemaBase::dbTable() {
    // The unique index also holds each guild to one row.
    return {.keys = {"guildId"}, .indexes = {{.Unique = true, .Indexes = {"guildId"}}}};
}

} // namespace game

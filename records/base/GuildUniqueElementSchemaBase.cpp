/*
 * Handles guild-owned rows that have an id of their own: sync visits the id, the guild and then
 * the derived class's fields, while conditions select by id or by guild.
 */
#include "records/base/GuildUniqueElementSchemaBase.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

void GuildUniqueElementSchemaBase::sync(ISynchronizer& s) {
    s.sync("Id", Id);
    s.sync("guildId", guildId);
    doSync(s);
}

RowCondition GuildUniqueElementSchemaBase::QueryWhere() const {
    return BuildUniqueWhere(Id);
}

RowCondition GuildUniqueElementSchemaBase::BuildUniqueWhere(uint64_t id) {
    return Column("Id") == id;
}

RowCondition GuildUniqueElementSchemaBase::BuildAllWhere(uint64_t guildId) {
    return Column("guildId") == guildId;
}

RowCondition GuildUniqueElementSchemaBase::BuildMultipleIds(const std::vector<uint64_t>& ids) {
    return Column("Id").isOneOf(ids);
}

DbTable GuildUniqueElementSchemaBase::dbTable() {
    // The primary key alone would admit the same Id under two guilds; the unique index on Id rules
    // that out, so QueryWhere can select by Id only.
    return {.keys = {"Id", "guildId"},
            .indexes = {{.Unique = true, .Indexes = {"Id"}}, {.Indexes = {"guildId"}}}};
}

} // namespace game

/*
 * Tests whether a union joins two guilds, extends the base table description and syncs the row.
 */
#include "records/guild/GuildUnionSchema.h"

#include "records/base/DbTable.h"
#include "sync/ISynchronizer.h"

namespace game {

// A request or an ended union does not count, even between the right guilds.
bool GuildUnionSchema::CheckUnionComplete(uint64_t guildId1, uint64_t guildId2) const {
    return unionType == UnionType::Complete && ((guildId1 == fromGuildId && guildId2 == toGuildId) ||
                                                (guildId1 == toGuildId && guildId2 == fromGuildId));
}

DbTable GuildUnionSchema::dbTable() {
    // Starts from the base description, so unionUid is added to the keys and indexes already
    // there.
    DbTable table = SchemaBase::dbTable();
    table.keys.push_back("unionUid");
    table.indexes.push_back({.Indexes = {"unionUid"}});
    return table;
}

void GuildUnionSchema::doSync(ISynchronizer& s) {
    s.sync("unionUid", unionUid);
    s.sync("fromGuildId", fromGuildId);
    s.sync("toGuildId", toGuildId);
    s.syncenum("unionType", unionType);
    s.sync("changeTime", changeTime);
}

} // namespace game

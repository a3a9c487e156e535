/*
 * Describes how guild chat lines are stored: the columns they sync, the condition that selects one
 * guild's lines, and the table's keys.
 */
#include "records/guild/GuildChatScheme.h"

#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

RowCondition GuildChatScheme::BuildAllWhere(uint64_t guildId) {
    return Column("guildId") == guildId;
}

DbTable GuildChatScheme::dbTable() {
    DbTable table = SchemaBase::dbTable();
    // Added to the keys that the base table already has, not in place of them.
    table.keys.push_back("guildId");
    return table;
}

void GuildChatScheme::doSync(ISynchronizer& s) {
    s.sync("guildId", guildId);
    s.sync("senderId", senderId);
    s.sync("senderName", senderName);
    s.sync("msg", msg);
    s.sync("notice", notice);
}

} // namespace game

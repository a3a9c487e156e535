/*
 * Derives a raid's state from its times and the boss's health, and builds the condition that finds
 * past raids.
 */
#include "records/guild/GuildRaidSchema.h"

#include "data/field/kinds/GuildFieldData.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

// A raid whose boss is dead stays InCooltime until the cooltime ends.
GuildRaidSchema::State GuildRaidSchema::GetState(const GuildRaidSchema* info) {
    if (!info || !info->isInCooltime()) return State::Empty;
    return info->isActive() ? State::Activated : State::InCooltime;
}

const GuildRaidData* GuildRaidSchema::data() const {
    const FieldData* const found = field();
    return found ? &dynamic_cast<const GuildRaidData&>(*found) : nullptr;
}

RowCondition GuildRaidSchema::BuildHistoryWhere(uint64_t guildId, uint32_t now) {
    // The parentheses matter: && binds tighter than ||, so without them dead bosses of other
    // guilds would match too.
    return BuildAllWhere(guildId) && (Column("timeLimit") <= now || Column("remainHp") == 0);
}

void GuildRaidSchema::doSync(ISynchronizer& s) {
    syncOpening(s);
    s.sync("remainHp", remainHp);
    s.sync("curPlayers", curPlayers);
    s.sync("bossMaxHp", bossMaxHp);
}

} // namespace game

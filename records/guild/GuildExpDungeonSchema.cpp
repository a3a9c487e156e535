/*
 * Adds to a guild's opening the state shown for it, typed access to its field data and the
 * condition for past openings.
 */
#include "records/guild/GuildExpDungeonSchema.h"

#include "data/field/kinds/GuildFieldData.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

GuildExpDungeonSchema::State GuildExpDungeonSchema::GetState(const GuildExpDungeonSchema* info,
                                                             int32_t remainCount) {
    // A running dungeon wins over the count: with remainCount 0 it is still Activated. Without
    // one, 0 gives InCooltime and 1 gives Empty.
    if (info && info->isActive()) return State::Activated;
    return remainCount < 1 ? State::InCooltime : State::Empty;
}

const GuildExpDungeonData* GuildExpDungeonSchema::data() const {
    const FieldData* const found = field();
    // The cast is to a reference, so a field of another kind throws std::bad_cast instead of
    // yielding null.
    return found ? &dynamic_cast<const GuildExpDungeonData&>(*found) : nullptr;
}

RowCondition GuildExpDungeonSchema::BuildHistoryWhere(uint64_t guildId, uint32_t now) {
    // The exact complement of BuildActiveWhere: for the same guild and moment, a row with
    // timeLimit equal to now belongs here.
    return BuildAllWhere(guildId) && Column("timeLimit") <= now;
}

void GuildExpDungeonSchema::doSync(ISynchronizer& s) {
    syncOpening(s);
    s.sync("curPlayers", curPlayers);
}

} // namespace game

/*
 * Syncs one bid as two keyed fields, guild and amount.
 */
#include "records/castle/CastleBattleBid.h"

#include "sync/ISynchronizer.h"

namespace game {

void CastleBattleBid::sync(ISynchronizer& s) {
    s.sync("guildId", guildId);
    s.sync("bid", bid);
}

} // namespace game

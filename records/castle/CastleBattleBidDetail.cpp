/*
 * Syncs a bid together with its guild's details and its rank, each under its own key.
 */
#include "records/castle/CastleBattleBidDetail.h"

#include "state/guild/GuildSimpleInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

void CastleBattleBidDetail::sync(ISynchronizer& s) {
    s.sync("guildInfo", guildInfo);
    s.sync("bid", bid);
    s.sync("rank", bidRank);
}

} // namespace game

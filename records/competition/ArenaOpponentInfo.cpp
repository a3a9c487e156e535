/*
 * Hands a side's team, rating and optional preset to a synchronizer by name.
 */
#include "records/competition/ArenaOpponentInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void ArenaOpponentInfo::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("rating", rating);
    s.sync("presetInfo", presetInfo);
}

} // namespace game

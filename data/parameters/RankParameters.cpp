/*
 * Passes the two ranking settings through a synchronizer, delay first.
 */
#include "data/parameters/RankParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void RankParameters::sync(ISynchronizer& s) {
    s.sync("updateDelay", updateDelay);
    s.sync("topRankCount", topRankCount);
}

} // namespace game

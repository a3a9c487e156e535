/*
 * Passes the two counts of special field boss rewards to a synchronizer.
 */
#include "data/parameters/FieldBossRewardCN.h"

#include "sync/ISynchronizer.h"

namespace game {

void FieldBossRewardCN::sync(ISynchronizer& s) {
    s.sync("specialRankCount", specialRankCount);
    s.sync("specialTotalCount", specialTotalCount);
}

} // namespace game

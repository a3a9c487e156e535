/*
 * Passes the threshold and the reward row through a synchronizer.
 */
#include "data/field/RankingReward.h"

#include "sync/ISynchronizer.h"

namespace game {

void RankingReward::sync(ISynchronizer& s) {
    s.sync("ranking", ranking);
    s.sync("reward", reward);
}

} // namespace game

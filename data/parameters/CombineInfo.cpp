/*
 * Passes the combination settings of one grade to a synchronizer, with boostScrolls under the
 * shorter key "scrolls".
 */
#include "data/parameters/CombineInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void CombineInfo::sync(ISynchronizer& s) {
    s.syncenum("grade", grade);
    s.sync("prob", prob);
    s.sync("failRewardId", failRewardId);
    s.sync("reqNum", reqNum);
    s.sync("MaxCombineCount", MaxCombineCount);
    s.syncenum("scrolls", boostScrolls);
}

} // namespace game

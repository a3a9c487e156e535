/*
 * Lowers the boss's remaining health and syncs its state.
 */
#include "records/competition/WorldBossStateSchema.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

void WorldBossStateSchema::addDeal(float rate) {
    // Stops at exactly 0, the value isCleared compares with.
    hpRate = std::max(hpRate - rate, 0.0f);
}

void WorldBossStateSchema::doSync(ISynchronizer& s) {
    s.sync("stage", stage);
    s.sync("hpRate", hpRate);
    s.sync("endTime", endTime);
}

} // namespace game

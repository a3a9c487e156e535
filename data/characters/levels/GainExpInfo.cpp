/*
 * Passes the outcome of an experience gain, as LevelTable::applyGainExp fills it, field by field
 * to a synchronizer.
 */
#include "data/characters/levels/GainExpInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void GainExpInfo::sync(ISynchronizer& s) {
    s.sync("prevLevel", prevLevel);
    s.sync("newExp", newExp);
    s.sync("newLevel", newLevel);
    s.sync("gainExp", gainExp);
    s.sync("isLevelUp", isLevelUp);
    s.sync("expRate", expRate);
}

} // namespace game

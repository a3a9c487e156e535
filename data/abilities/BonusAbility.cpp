/*
 * Syncs the ability's type as an enum, then its points.
 */
#include "data/abilities/BonusAbility.h"

#include "sync/ISynchronizer.h"

namespace game {

void BonusAbility::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("point", point);
}

} // namespace game

/*
 * Syncs the effect's type as an enum, then both arguments, used or not.
 */
#include "data/combat/SpecialEffectInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void SpecialEffectInfo::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("arg0", arg0);
    s.sync("arg1", arg1);
}

} // namespace game

/*
 * Syncs one ability change: its type as an enum, then its amount.
 */
#include "data/combat/SkillBuffUnit.h"

#include "sync/ISynchronizer.h"

namespace game {

void SkillBuffUnit::sync(ISynchronizer& s) {
    s.syncenum("abilityType", abilityType);
    s.sync("amount", amount);
}

} // namespace game

/*
 * Answers with two lookups: the row of the class, then the entry at the level, clamped to the
 * list.
 */
#include "data/abilities/BaseAbilityTable.h"

#include "core/containers/ContainerExtention.h"

namespace game {

BaseAbilityValues BaseAbilityTable::calcBaseAbility(BaseAbilityClassType classType, int32_t level) const {
    const BaseAbilityData* const row = Get(classType);
    if (!row) return {};
    return *ContainerExtention::GetClamp(row->levelTable, level);
}

} // namespace game

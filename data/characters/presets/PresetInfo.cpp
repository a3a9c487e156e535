/*
 * Looks up the chosen skill of a slot, and synchronizes the choice of skills together with the
 * preset's id.
 */
#include "data/characters/presets/PresetInfo.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

int32_t PresetInfo::GetSkillType(int32_t slotDataIndex) const {
    return ContainerExtention::Get(skillTypes, slotDataIndex);
}

void PresetInfo::sync(ISynchronizer& s) {
    s.sync("presetId", presetId);
    s.sync("skillTypes", skillTypes);
}

} // namespace game

/*
 * Finds the start area of a world boss field and syncs the field's data.
 */
#include "data/field/kinds/WorldBossData.h"

#include "sync/ISynchronizer.h"

namespace game {

const NpcPointData* WorldBossData::StartArea() const {
    return findNpc(NpcType::WorldBossStartArea);
}

void WorldBossData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    // Files still have these.
    for (const char* key : {"readyTimeMinutes", "openTime24Hours", "playTimeMinutes", "minPlayableLevel"}) {
        // Takes the value and drops it, so none of these keys changes the object.
        int32_t unused = 0;
        s.sync(key, unused);
    }
}

} // namespace game

/*
 * Finds the spawn row of a race by scanning the rows in the order GetAll gives.
 */
#include "data/field/SpawnInfoTable.h"

namespace game {

void SpawnInfoData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

const SpawnInfoData* SpawnInfoTable::find(const RaceType& race) const {
    for (const SpawnInfoData* spawn : GetAll()) {
        if (spawn->race == race) return spawn;
    }
    return nullptr;
}

} // namespace game

/*
 * Sorts the field's points by type into start areas, drop boxes and storm areas, and draws one
 * storm area at random.
 */
#include "data/field/kinds/ShowDownSingleData.h"

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"

namespace game {

std::vector<const NpcPointData*> ShowDownFieldData::startAreas() const {
    return findNpcs(NpcType::CastleBattleStartArea);
}

std::vector<const NpcPointData*> ShowDownFieldData::dropBoxSpawnPoints() const {
    return findNpcs(NpcType::DropBox);
}

std::vector<const NpcPointData*> ShowDownFieldData::StormSpawnAreas() const {
    return findNpcs(NpcType::Storm);
}

const NpcPointData* ShowDownFieldData::GetStormPosition() const {
    // Each call draws anew, so a caller that needs the same storm area twice has to keep the
    // result.
    return ContainerExtention::Pick(StormSpawnAreas(), MersenneTwister::instance);
}

} // namespace game

#include "data/field/kinds/CastleBattleData.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

std::vector<const NpcPointData*> CastleBattleData::towers() const {
    return findNpcs(NpcType::CastleBattleTowerPoint);
}

std::vector<const NpcPointData*> CastleBattleData::startAreas() const {
    return findNpcs(NpcType::CastleBattleStartArea);
}

std::vector<const NpcPointData*> CastleBattleData::gates() const {
    return findNpcs(NpcType::CastleBattleGate);
}

int32_t CastleBattleData::GetTowerIdx(uint64_t towerId) const {
    return ContainerExtention::IndexOf2(towers(),
                                        [&](const NpcPointData* tower) { return tower->uid() == towerId; });
}

void CastleBattleData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("IsAvailable", IsAvailable);
}

} // namespace game

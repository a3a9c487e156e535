/*
 * Supplies a castle battle with its places and the attitude of its units to each other. Towers,
 * start areas and gates are picked from the NPC points of the field by type, and a tower index is
 * a position in that picked list.
 */
#include "data/field/kinds/CastleBattleData.h"

#include "battle/monsters/Monster.h"
#include "core/containers/ContainerExtention.h"
#include "records/units/MonsterType.h"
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

Relation CastleBattleData::getRelation(const Monster& m1, const Monster& m2) const {
    const auto isTower = [](const Monster& m) { return m.monsterType() == MonsterType::CastleTower; };
    const Relation relation = getRelationByTeam(m1, m2);
    // Only friendship is softened, so a tower and a unit of its own team become Neutral; any other
    // result of the team rule passes through unchanged.
    return relation == Relation::Friend && (isTower(m1) || isTower(m2)) ? Relation::Neutral : relation;
}

void CastleBattleData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("IsAvailable", IsAvailable);
}

} // namespace game

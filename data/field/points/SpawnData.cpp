/*
 * Builds the order for a new monster from a spawn point, with the table row already looked up.
 * hpRate and collisionSize keep their defaults.
 */
#include "data/field/points/SpawnData.h"

#include "data/field/points/SpawnPointData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"

namespace game {

SpawnData::SpawnData(const SpawnPointData& point)
    : area(point.area),
      pos(point.pos),
      angle(point.angle),
      monsterUid(point.monsterUid),
      assignment(point.assignment),
      boss(point.boss),
      keepTime(point.keepTime),
      teamFlag(point.teamFlag) {
    // These two belong to IBrainData, so the initializer list cannot set them.
    spawnInfoData = point.spawnInfoData();
    pathPoints = point.pathPoints;
}

void SpawnData::SetSpawnInfoId(std::string_view spawnInfoId) {
    const auto* const table = Data::GetTable<SpawnInfoTable>();
    spawnInfoData = table ? table->Get(spawnInfoId) : nullptr;
}

} // namespace game

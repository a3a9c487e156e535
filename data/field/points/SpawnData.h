#pragma once

#include <cstdint>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/values/Vec3.h"
#include "data/field/spawns/ISpawnInfoData.h"

namespace game {

class SpawnPointData;

// What the behaviour of a monster goes by: how far it sees and strays. Without a row all ranges are 0.
class IBrainData {
public:
    const ISpawnInfoData* spawnInfoData = nullptr; // a table's row
    List<Vec3> pathPoints;                         // its patrol

    float pursuitRange() const { return spawnInfoData ? spawnInfoData->pursuitRange : 0; }
    float sightRange() const { return spawnInfoData ? spawnInfoData->sightRange : 0; }
    float helpRange() const { return spawnInfoData ? spawnInfoData->helpRange : 0; }
    float moveAroundRange() const { return spawnInfoData ? spawnInfoData->moveAroundRange : 0; }
};

// Says how a new monster appears in a battle. The fields are those of a spawn point.
class SpawnData : public IBrainData {
public:
    int32_t area = 0;
    Maybe<Vec3> pos;
    float angle = 0;
    uint64_t monsterUid = 0;
    Text assignment;
    bool boss = false;
    float keepTime = 0;
    int32_t teamFlag = 0;
    float hpRate = 1; // of its maximum, that it begins with
    Maybe<Vec3> collisionSize;

    SpawnData() = default;
    explicit SpawnData(const SpawnPointData& point);

    // Takes another row of SpawnInfoTable.
    void SetSpawnInfoId(std::string_view spawnInfoId);
};

// The same for an NPC that behaves like the monsters of the row.
class NpcBrainData : public IBrainData {
public:
    NpcBrainData(const ISpawnInfoData& spawnInfo, List<Vec3> path) {
        spawnInfoData = &spawnInfo;
        pathPoints = std::move(path);
    }
};

} // namespace game

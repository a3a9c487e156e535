#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Vec3.h"
#include "sync/ISyncObject.h"

namespace game {

class SpawnInfoData;

// A place of a field where a monster appears.
class SpawnPointData : public ISyncObjectNullable {
public:
    Text spawnInfoId; // a SpawnInfoTable row: what appears, and when
    int32_t area = 0; // the wave of a dungeon that it belongs to
    Maybe<Vec3> pos;
    float angle = 0;         // yaw in degrees
    uint64_t monsterUid = 0; // always the same for the monster of this point
    Text assignment;
    bool boss = false;
    float keepTime = 0; // seconds that the monster stays
    List<Vec3> pathPoints;
    int32_t teamFlag = 0;

    bool disabled = false; // its row or the row's race is missing. Does not travel.

    // The row of spawnInfoId, or null.
    const SpawnInfoData* spawnInfoData() const;
    // Of the row. Without one that is logged, and the race is the one that spawnInfoId names.
    RaceType race() const;

    // These need the row.
    float respawnDelay() const;   // a new draw, in seconds
    bool respawnDisabled() const; // the monster appears once
    bool spawnDisabled() const;   // never
    // When the monster appears next: after its delay, or at the next of its times of the day.
    DateTimeOffset GetSpawnTime(const DateTimeOffset& nowDate) const;

    void sync(ISynchronizer& s) override;
};

// Where a boss of an open field appears.
class FieldBossPointData : public SpawnPointData {
public:
    // These do not travel.
    int32_t groupId = -1;
    float probability = 1;

    // A year ahead when it does not come back, or has no row. `respawn` tells that it was there before, and
    // its delay begins once it has left.
    DateTimeOffset getNextSpawnTime(const DateTimeOffset& utcNow, bool respawn) const;
};

} // namespace game

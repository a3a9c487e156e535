#pragma once

#include <memory>
#include <string>

#include "core/values/RaceType.h"
#include "data/field/points/SpawnPointData.h"
#include "engine/templates/AuthoredList.h"

namespace game {

// Where the author of a stage has put a monster. Tools make the field's row of it.
class SpawnPoint {
public:
    std::string spawnInfoId; // within the field; also the race
    std::string dispName;    // for the author
    int32_t area = 0;        // the wave of a dungeon that it belongs to
    Vector3 pos;
    float angle = 0; // yaw in degrees
    int32_t teamFlag = 1;
    std::string monsterUid; // by which the stage's own kind of battle knows it
    std::string assignment;
    bool boss = false;
    float keepTime = 0;                                       // seconds that the monster stays
    AuthoredList<Vector3> pathPoints{std::vector<Vector3>()}; // from its place
    Ref<SceneObject> pathPointTarget;                         // where its way ends, or none
    uint64_t uid = 0;                                         // of its monster, once it was asked for

    RaceType race() const { return RaceType::create(spawnInfoId); }
    // A new one only when the point has become one of a boss, or no longer is.
    uint64_t GenUid();
    std::string BuildSpawnInfoId(const std::string& fieldId) const; // of SpawnInfoTable
    std::shared_ptr<SpawnPointData> ToData(const std::string& fieldId);

    void authored(Authored& fields);

protected:
    void fill(SpawnPointData& data, const std::string& fieldId);
};

// The place of a boss who comes to an open field.
class FieldBossPoint : public SpawnPoint {
public:
    int32_t groupId = -1;
    float probability = 1;

    std::shared_ptr<FieldBossPointData> ToData(const std::string& fieldId);

    void authored(Authored& fields);
};

class FieldSettingSpawn : public Component {
public:
    SpawnPoint spawnPoint;

    // Makes a setting at that place, named after what it spawns. The point itself does not have the place
    // yet.
    static FieldSettingSpawn* create(SceneObject* parent, const std::string& spawnInfoId, const Vector3& pos,
                                     float angle);
    // Nothing: what the field's row tells needs no point on the stage.
    static void create(SceneObject* /*parent*/, const SpawnPointData& /*point*/) {}
    std::shared_ptr<SpawnPointData> ToData(const std::string& fieldId); // with the end of its way
    COMPONENT
};

class FieldSettingFieldBoss : public Component {
public:
    FieldBossPoint point;

    static FieldSettingFieldBoss* create(SceneObject* parent, const std::string& spawnInfoId,
                                         const Vector3& pos, float angle);
    COMPONENT
};

} // namespace game

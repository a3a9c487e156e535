/*
 * Turns the monsters and field bosses that an author placed on a stage into rows of the field.
 * SpawnPoint::fill writes what both kinds share, and each ToData makes its own type of row around
 * it. Making a row also settles the monster's uid, which is why ToData is not const. The create
 * functions go the other way and put a named, turned object with the setting on the stage.
 */
#include "client/field/layout/SpawnPoint.h"

#include "client/field/layout/Vec3s.h"
#include "core/ids/Uid.h"

namespace game {

AUTHORED_RECORD(SpawnPoint, spawnInfoId, dispName, area, pos, angle, teamFlag, monsterUid, assignment, boss,
                keepTime, pathPoints, optional(pathPointTarget), uid)
void FieldBossPoint::authored(Authored& fields) {
    // The fields of the plain point come first, then the two that only a field boss has.
    SpawnPoint::authored(fields);
    fields.fields("groupId, probability", groupId, probability);
}
AUTHORED(FieldSettingSpawn, Component, spawnPoint)
AUTHORED(FieldSettingFieldBoss, Component, point)

// --- Points ---

uint64_t SpawnPoint::GenUid() {
    // Keeps the uid as long as its boss bit agrees with the flag, so repeated conversions give the
    // same monster. Setting boss on a point that has a plain uid makes the next call draw a new
    // one.
    if (uid == 0 || Uid::IsBoss(uid) != boss) uid = Uid::genSpawn(boss ? Uid::Boss | Uid::AI : Uid::AI);
    return uid;
}

std::string SpawnPoint::BuildSpawnInfoId(const std::string& fieldId) const {
    return fieldId + "." + spawnInfoId;
}

void SpawnPoint::fill(SpawnPointData& data, const std::string& fieldId) {
    data.spawnInfoId = BuildSpawnInfoId(fieldId);
    data.area = area;
    data.pos = toVec3(pos);
    data.angle = angle;
    // The row gets the generated number; the point's own text of the same name is not written to
    // it.
    data.monsterUid = GenUid();
    data.assignment = assignment;
    data.teamFlag = teamFlag;
    data.boss = boss;
    data.keepTime = keepTime;
    data.pathPoints = toVec3s(pathPoints);
}

std::shared_ptr<SpawnPointData> SpawnPoint::ToData(const std::string& fieldId) {
    auto data = std::make_shared<SpawnPointData>();
    fill(*data, fieldId);
    return data;
}
std::shared_ptr<FieldBossPointData> FieldBossPoint::ToData(const std::string& fieldId) {
    auto data = std::make_shared<FieldBossPointData>();
    // ToData is not virtual: called through a SpawnPoint, it would give a plain row without group
    // and probability.
    fill(*data, fieldId);
    data->groupId = groupId;
    data->probability = probability;
    return data;
}

// --- On the stage ---

static SceneObject* place(SceneObject* parent, const std::string& spawnInfoId, const Vector3& pos,
                          float angle) {
    SceneObject* const made = SceneObject::create(spawnInfoId, parent);
    made->setPosition(pos);
    made->setLocalRotation(Quaternion::Euler(0, angle, 0));
    return made;
}

FieldSettingSpawn* FieldSettingSpawn::create(SceneObject* parent, const std::string& spawnInfoId,
                                             const Vector3& pos, float angle) {
    auto* const made = place(parent, spawnInfoId, pos, angle)->add<FieldSettingSpawn>();
    made->spawnPoint.spawnInfoId = spawnInfoId;
    return made;
}
FieldSettingFieldBoss* FieldSettingFieldBoss::create(SceneObject* parent, const std::string& spawnInfoId,
                                                     const Vector3& pos, float angle) {
    auto* const made = place(parent, spawnInfoId, pos, angle)->add<FieldSettingFieldBoss>();
    made->point.spawnInfoId = spawnInfoId;
    return made;
}

std::shared_ptr<SpawnPointData> FieldSettingSpawn::ToData(const std::string& fieldId) {
    auto data = spawnPoint.ToData(fieldId);
    const SceneObject* const end = spawnPoint.pathPointTarget;
    // The target is a place in the world, while path points count from the spawn point: from (10,
    // 0, 5) to a target at (13, 0, 9) this adds (3, 0, 4). It uses the point's own pos, not the
    // object's, so pos must be set first. Only the new row grows, not the setting.
    if (end) data->pathPoints.edit().push_back(toVec3(end->position() - spawnPoint.pos));
    return data;
}

} // namespace game

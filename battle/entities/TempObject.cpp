/*
 * Counts an object's lifetime down by the frame times and marks it as over, upon which
 * shouldDespawn lets it go.
 */
#include "battle/entities/TempObject.h"

#include "core/ids/Uid.h"
#include "data/items/ItemType.h"
#include "sync/ISynchronizer.h"

namespace game {

TempObject::TempObject(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IEntityProxy>());
}

TempObject::TempObject(BattleWorld& world, const Vector3& pos, ItemType type, float liveTime)
    : TempObject(world) {
    uid_ = Uid::genMon(Uid::TempObject);
    remainTime_ = liveTime;
    targetType_ = type;
    setPos(pos);
}

void TempObject::update(float deltaTimeOri, int64_t /*now*/) {
    remainTime_ -= deltaTimeOri;
    // At exactly 0 it still stands until a later update takes it below.
    if (remainTime_ < 0) isOver_ = true;
}

void TempObject::sync(ISynchronizer& s) {
    // A copy goes on from the time that is left, not from the full lifetime.
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("remainTime", remainTime_);
    s.syncenum("targetType", targetType_);
}

} // namespace game

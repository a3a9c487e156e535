#include "battle/entities/Entity.h"

#include "battle/world/BattleWorld.h"
#include "core/definitions/Global.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

bool Entity::shouldDespawn() const {
    return Global::MaxEntityErrorCount >= 1 && errorCount > Global::MaxEntityErrorCount;
}

void Entity::onRemovedFromWorld() {
    proxy_ = nullptr;
    removedFromWorld_ = true;
}

Vector3 Entity::getDirection() const {
    return MathHelper::RotateVector(Vector3::forward, rot_);
}

void Entity::setPos(const Vector3& pos) {
    if (posLocked_) return;
    if (!std::isfinite(pos.x) || !std::isfinite(pos.z)) {
        if (ThrowExceptionOnNan) Logger::Exception(Exception("setPos failed(NAN)"));
        return;
    }
    pos_ = pos;
    if (sectionIdx_ >= 0) world.events.fireEntityPosChanged(*this);
}

void Entity::setRot(float rot) {
    if (!rotLocked_) rot_ = rot;
}

void Entity::setDir(const Vector3& dir) {
    if (dir.sqrMagnitude() > 1e-8f) setRot(MathHelper::DirToAngle(dir));
}

void Entity::initPosRot(const Vector3& pos, float rot) {
    pos_ = pos;
    rot_ = rot;
}

void Entity::lockTransform(bool lockPos, bool lockRot) {
    posLocked_ |= lockPos;
    rotLocked_ |= lockRot;
}

void Entity::sync(ISynchronizer& s) {
    s.sync("_pos", pos_);
    s.sync("_rot", rot_);
}

} // namespace game

/*
 * Flies a missile along a path from a fixed start to a point on its target. Fire sets up the path
 * and the clock, and onFrame then moves the object by the share of the duration that has passed.
 */
#include "client/battle/presentation/projectiles/MissileProxy.h"

#include "client/battle/presentation/projectiles/ProjectileProxyPos.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "core/random/MersenneTwister.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MissileProxy, Component, lockRotate)

void MissileProxy::Fire(const ProjectileKinds::MultiMissile& kind, const Vector3& startPos,
                        const Quaternion& rotation, const Combatant& target) {
    path_ = kind.missilePath.present() ? *kind.missilePath : MovePath();
    startPos_ = std::make_shared<ProjectileProxyPos>(startPos);
    targetPos_ = std::make_shared<ProjectileProxyPos>(target, kind.hitPosition, Vector3::zero);
    duration_ = kind.arrowDelay;
    elapsed_ = 0;
    // Spreads the missiles around 0: a random 0.5 gives 0, and 0.75 gives 30.
    fireAngle_ = MersenneTwister::instance.NextFloat() * 120 - 60;
    object()->setParent(nullptr);
    object()->setRotation(rotation);
    object()->setPosition(startPos);
    turns_.startAt(startPos);
}

void MissileProxy::onFrame() {
    if (!targetPos_ || BattleTime::deltaTime() <= 0 || BattleTime::Paused()) return;
    elapsed_ += BattleTime::deltaTime();
    // Without a duration it is at the end at once. The value is not capped, so it passes 1 when
    // the missile outlives its duration.
    const float t = duration_ > 0 ? elapsed_ / duration_ : 1;
    object()->setPosition(MovePath::getPos(path_, *startPos_, *targetPos_, t, fireAngle_));
    if (!lockRotate) turns_.follow(*object());
}

} // namespace game

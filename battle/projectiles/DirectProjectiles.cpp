/*
 * Launch adjustments and frame steps for the kinds that aim at one target and hit it through
 * hitTarget. Fire prepares the flight, doFire may then change its time or angle, and doAdvance
 * raises moveT_ until isDone ends it at 1.
 */
#include "battle/projectiles/DirectProjectiles.h"

#include <algorithm>

#include "battle/world/BattleWorld.h"
#include "core/random/MersenneTwister.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

void Projectile_Normal::doAdvance(float deltaTime) {
    if (move(deltaTime)) hitTarget();
}

void Projectile_Lightning::doFire() {
    const float duration = data().ext_Lightning->duration;
    if (duration > 0) duration_ = duration;
    world().events.onProjectileEvent(*this, "spawnlightning", getTargetPosition());
}

void Projectile_Laser::doAdvance(float deltaTime) {
    currentSpd_ += data()._accel * deltaTime;
    const float duration = data().ext_Laser->duration;
    // With a duration of 0.5, a frame of 0.1 seconds adds 0.2 to the progress.
    moveT_ = duration > 0 ? std::min(1.0f, moveT_ + deltaTime / duration) : 1;
    placeAt(getPathPos(moveT_));
    if (arrived()) hitTarget();
}

void Projectile_CurvedMissile::doFire() {
    const auto& ext = *data().ext_CurvedMissile;
    const auto random = [](float range) { return MersenneTwister::instance.Next(-range, range); };
    currentSpd_ += random(ext.speedRandomRange);
    fireAngle_ += random(ext.angleRandomRange);
    // Fire measured the duration before the speed changed, so it is worked out again.
    duration_ = straightDuration();
}

void Projectile_CurvedMissile::doAdvance(float deltaTime) {
    if (move(deltaTime)) hitTarget();
}

void Projectile_BloodSucking::doAdvance(float deltaTime) {
    // A frame of zero length leaves moveT_ at 0, and hasHit_ then prevents a second hit.
    const bool firstStep = moveT_ == 0 && !hasHit_;
    if (firstStep) {
        hasHit_ = true;
        hitTarget();
    }
    move(deltaTime);
}

} // namespace game

/*
 * Turns an angle from one edge of an arc to the other and hits the units that each frame's slice
 * passes over. doFire has to run first: it fixes the direction and origin, so the arc does not
 * follow a shooter who turns or walks later. doAdvance then moves the angle and hands the old and
 * new values to sweep.
 */
#include "battle/projectiles/SweepProjectile.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/ListPooled.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

void Projectile_Tarintus_Skill1::doFire() {
    shootrot_ = getShooter().getRot();
    shootdir_ = MathHelper::RotateVector(Vector3::forward, shootrot_);
    shootpos_ = getShooter().getPos();
    curangle_ = -data().ext_Tarintus_Skill1->angle / 2;
    currentRot_ = shootrot_ + curangle_;
}

void Projectile_Tarintus_Skill1::doAdvance(float deltaTime) {
    const auto& ext = *data().ext_Tarintus_Skill1;
    const float last = curangle_, end = ext.angle / 2;
    const float speed = ext.angle / ext.duration;
    // An arc of 90 over 0.5 seconds turns at 180 a second, so a frame of 0.1 goes from -45 to -27.
    // Without a duration the whole arc is swept in one frame, and the infinite or undefined speed
    // is not used.
    curangle_ = ext.duration > 0 ? std::min(curangle_ + speed * deltaTime, end) : end;
    currentRot_ = shootrot_ + curangle_;
    // Sweeps before done is set, so the last slice counts too. Each slice begins where the one
    // before ended, which leaves no gap.
    sweep(last, curangle_);
    if (curangle_ >= end) done = true;
}

void Projectile_Tarintus_Skill1::sweep(float from, float to) {
    ListPooled<Monster*> enemies;
    world().monsterList().getAllMonsterList(currentPos_, getShooter(), data().ext_Tarintus_Skill1->maxdist,
                                            true, enemies.GetList(), maxTargets());
    for (Monster* const unit : enemies.GetList()) {
        const uint64_t uid = unit->getUid();
        // A unit on the border of two slices, or one that walks along with the sweep, would
        // otherwise be hit again.
        if (std::ranges::find(hitMonsters_, uid) != hitMonsters_.end()) continue;
        if (!betweenAngle(from, to, shootdir_, shootpos_, unit->getPos())) continue;
        hitMonsters_.push_back(uid);
        hit(*unit);
    }
}

} // namespace game

/*
 * Carries a projectile along a flat line of fixed length and hits the units that it passes. Fire
 * calls initTarget, which sets both the end and dir_; each doAdvance then moves and sweeps the
 * stretch between the last position and the new one.
 */
#include "battle/projectiles/PierceProjectile.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/RelativePos.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/ListPooled.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game {

std::shared_ptr<RelativePos> Projectile_Pierce::initTarget() {
    return targetAt(data().ext_Pierce->pierceDist, dir_);
}

void Projectile_Pierce::doAdvance(float deltaTime) {
    const Vector3 last = first_ ? getShooter().getPos() : currentPos_;
    first_ = false;
    move(deltaTime);
    sweep(last, currentPos_);
    // A step that lands right on the end counts as having passed it.
    if (between(last, currentPos_, getTargetPosition(), dir_, data().ext_Pierce->width)) done = true;
}

void Projectile_Pierce::sweep(const Vector3& from, const Vector3& to) {
    const auto& ext = *data().ext_Pierce;
    const float step = MathHelper::CalcDist2D(from, to);
    if (step == 0) return; // the search would have no limit
    ListPooled<Monster*> enemies;
    // The step's length, taken around its end, reaches back to its beginning; between then drops
    // units that lie ahead or too far aside.
    world().monsterList().getAllMonsterList(to, getShooter(), step, true, enemies.GetList(), maxTargets());
    for (Monster* const unit : enemies.GetList()) {
        const uint64_t uid = unit->getUid();
        if (std::ranges::find(hitMonsters_, uid) != hitMonsters_.end()) continue;
        if (!between(from, to, unit->getPos(), dir_, ext.width)) continue;
        hit(*unit);
        hitMonsters_.push_back(uid);
        // A maxHitCount of 0 or less sets no limit. With 3, the third new unit ends the flight and
        // the rest of the list is left out.
        if (ext.maxHitCount <= 0 || std::ssize(hitMonsters_) < ext.maxHitCount) continue;
        done = true;
        return;
    }
}

void Projectile_Pierce::sync(ISynchronizer& s) {
    Projectile::sync(s);
    s.sync("dir", dir_);
    s.sync("hitMonsters", hitMonsters_);
}

} // namespace game

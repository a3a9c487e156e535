/*
 * Flies from enemy to enemy along a route that is fixed at the start. init() picks the later
 * targets and stores their ids, and at each landing doAdvance() deals the hit and then sends the
 * projectile on to the next id. targetIds_ and bounce_ hold the route and the progress on it, and
 * both are synced.
 */
#include "battle/projectiles/ChainProjectile.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/RelativePos.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/pools/ListPooled.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game {

void Projectile_Chain::init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum,
                            float fireAngle) {
    Projectile::init(target, skillRunId, timingNum, fireAngle);
    Monster* const first = target_.getMonster(world());
    if (!first) return;
    const auto& ext = *data().ext_Chain;
    Vector3 last = first->getPos();
    ListPooled<Monster*> candidates;
    auto& left = candidates.GetList();
    // The search runs once, around the first target, so a later leg can be longer than
    // bounceDistance: with 5, and units at +3 and -4, the second leg is 7 long.
    findEnemies(last, ext.bounceDistance, left, first);
    // Left in, the first target would be nearest to itself and be chosen again.
    std::erase(left, first);
    // Starts at 1 because the first target counts: a maxBounce of 3 adds at most two more.
    for (int32_t i = 1; i < ext.maxBounce && !left.empty(); ++i) {
        const auto next = std::ranges::min_element(
            left, {}, [&](Monster* unit) { return MathHelper::CalcDist2DSq(last, unit->getPos()); });
        last = (*next)->getPos();
        targetIds_.push_back((*next)->getUid());
        left.erase(next);
    }
}

void Projectile_Chain::doAdvance(float deltaTime) {
    if (!move(deltaTime)) return;
    // Must come before flyOn(), which replaces target_ with the next unit.
    hitArrival();
    flyOn();
}

void Projectile_Chain::hitArrival() {
    const float radius = data().ext_Chain->dmgRadius;
    if (radius == 0) {
        hitTarget();
        return;
    }
    ListPooled<Monster*> units;
    findEnemies(target_.getPos(world()), radius, units.GetList());
    hit(units.GetList());
}

void Projectile_Chain::flyOn() {
    while (bounce_ < targetIds_.size()) {
        // A unit may be gone by now. Its id is skipped, and the chain goes on from the same place.
        Monster* const next = world().findMonster(targetIds_[bounce_++]);
        if (!next) continue;
        // Taken before targetPos_ changes, so that the new leg starts where the last one ended.
        startPos_ =
            std::make_shared<RelativePos>(world(), targetPos_ ? targetPos_->getPosition() : currentPos_);
        targetPos_ = next->hitEffectPos();
        target_ = SkillTarget(next);
        duration_ = straightDuration();
        moveT_ = 0;
        world().events.onProjectileFired(*this);
        return;
    }
}

void Projectile_Chain::sync(ISynchronizer& s) {
    Projectile::sync(s);
    auto bounce = static_cast<int32_t>(bounce_);
    s.sync("bounce", bounce);
    // A negative count becomes 0; cast directly, it would be a huge index and end the chain.
    bounce_ = static_cast<uint32_t>(std::max(bounce, 0));
    s.sync("targetIds", targetIds_);
}

} // namespace game

/*
 * Runs projectiles that land first and act later. doAdvance() does nothing more until move()
 * reports the landing, then adds each frame's time to elapsed_ and calls wait(), where each kind
 * decides whether to go off. isDone() reads the same elapsed_, so both must agree on the time
 * limits.
 */
#include "battle/projectiles/BombProjectiles.h"

#include <cmath>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/RelativePos.h"
#include "battle/skills/Skill.h"
#include "core/pools/ListPooled.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game {

void Bomb::doAdvance(float deltaTime) {
    if (!move(deltaTime)) return;
    elapsed_ += deltaTime;
    wait();
}

void Bomb::sync(ISynchronizer& s) {
    Projectile::sync(s);
    s.sync("elapsed", elapsed_);
}

// --- Mines ---

bool Projectile_Mine::isDone() const {
    return done || (arrived() && elapsed_ >= data().ext_Mine->duration);
}

void Projectile_Mine::wait() {
    constexpr float sameRadius = 0.1f;
    const auto& ext = *data().ext_Mine;
    // A mine can go off only after its delay and lapses at its duration, both counted from
    // landing.
    if (elapsed_ <= ext.delay) return;
    ListPooled<Monster*> units;
    findEnemies(currentPos_, ext.check_radius, units.GetList());
    if (units.Count() == 0) return;
    // With radii of 2 and 2.05 the units already found are hit. With 2 and 4 a second search
    // replaces them, since the explosion reaches others than the trigger does.
    if (std::fabs(ext.check_radius - ext.explosion_radius) > sameRadius) {
        units.GetList().clear();
        findEnemies(currentPos_, ext.explosion_radius, units.GetList());
    }
    // Set before hit(), so that whatever the hit leads to already finds the mine done.
    done = true;
    hit(units.GetList());
}

// --- Time bombs ---

bool Projectile_TimeBomb::isDone() const {
    return done || (arrived() && elapsed_ >= data().ext_TimeBomb->delay);
}

std::shared_ptr<RelativePos> Projectile_TimeBomb::initTarget() {
    elapsed_ = 0;
    const float dist = data().ext_TimeBomb->dist;
    Vector3 dir;
    return dist > 0 ? targetAt(dist, dir) : Bomb::initTarget();
}

void Projectile_TimeBomb::wait() {
    const auto& ext = *data().ext_TimeBomb;
    // Nothing here marks the bomb as done: isDone() turns true at the same elapsed_ >= delay,
    // which is what ends it after this one hit.
    if (elapsed_ < ext.delay) return;
    // A radius takes precedence over a distance. With neither, only the target itself is hit.
    if (ext.radius > 0) {
        ListPooled<Monster*> units;
        findEnemies(currentPos_, ext.radius, units.GetList());
        hit(units.GetList());
    } else if (ext.dist > 0) {
        skill().onProjectileHit(getShooter(), SkillTarget(currentPos_), *this);
    } else {
        hitTarget();
    }
}

} // namespace game

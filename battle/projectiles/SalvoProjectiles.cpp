/*
 * Lets one projectile stand for a volley whose members start and strike on a schedule. Each frame
 * doAdvance moves it, adds the time and turns that into the number of members due, once for starts
 * and once, shifted by the delay, for strikes. The two kinds fill a list in init, of landing
 * points or of unit ids, which spawn and strike read by index. With an empty list nothing starts
 * or is hit, yet the strikes still count up to the end.
 */
#include "battle/projectiles/SalvoProjectiles.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/math/ToInteger.h"
#include "core/pools/ListPooled.h"
#include "core/random/MersenneTwister.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game {

void Salvo::doAdvance(float deltaTime) {
    move(deltaTime);
    elapsedTime_ += deltaTime;
    // Starts come before strikes, so with a delay of 0 a member is announced before it lands in
    // the same frame.
    arrowIdx_ = spawn(arrowIdx_, dueAt(elapsedTime_));
    // Catches up on the strikes that a long frame has passed. It does not look at arrowIdx_, so a
    // member that did not start still uses up its number.
    for (const int32_t due = dueAt(elapsedTime_ - delay()); hitIdx_ < due; ++hitIdx_) strike(hitIdx_);
}

int32_t Salvo::dueAt(float elapsed) const {
    if (elapsed < 0) return 0;
    if (duration() <= 0) return count(); // all at once
    // With 4 members over 2 seconds the step is 0.5, so 1.0 second gives 2. Comparing before
    // converting holds a late time at 4 and keeps huge values out of the integer.
    const float due = elapsed / (duration() / static_cast<float>(count()));
    return due < static_cast<float>(count()) ? toInteger<int32_t>(due) : count();
}

// --- Arrows ---

void Projectile_ArrowRain::init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum,
                                float fireAngle) {
    Projectile::init(target, skillRunId, timingNum, fireAngle);
    thread_local MersenneTwister random(0); // the same arrows on every machine
    const auto& ext = *data().ext_ArrowRain;
    const Vector3 center = target_.getPos(world());
    for (int32_t i = 0; i < ext.arrowNum; ++i) {
        arrowPos_.push_back(MathHelper::getRandomPoint(random, i, center, ext.radius, ext.minRadius));
    }
}

int32_t Projectile_ArrowRain::count() const {
    return data().ext_ArrowRain->arrowNum;
}
float Projectile_ArrowRain::duration() const {
    return data().ext_ArrowRain->duration;
}
float Projectile_ArrowRain::delay() const {
    return data().ext_ArrowRain->arrowDmgDelay;
}

int32_t Projectile_ArrowRain::spawn(int32_t first, int32_t due) {
    for (; first < due && first < std::ssize(arrowPos_); ++first) {
        world().events.onProjectileEvent(*this, "spawnarrow", arrowPos_[first]);
    }
    return first;
}

// An arrow whose place did not arrive from the server hits nobody, but counts.
void Projectile_ArrowRain::strike(int32_t idx) {
    if (idx >= std::ssize(arrowPos_)) return;
    ListPooled<Monster*> units;
    // Looked up at the strike, not at the start, so who has left the circle by then is spared.
    findEnemies(arrowPos_[idx], data().ext_ArrowRain->arrowDmgRadius, units.GetList());
    hit(units.GetList());
}

void Projectile_ArrowRain::sync(ISynchronizer& s) {
    Projectile::sync(s);
    s.sync("arrowPos", arrowPos_);
}

// --- Missiles ---

void Projectile_MultiMissile::init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum,
                                   float fireAngle) {
    Projectile::init(target, skillRunId, timingNum, fireAngle);
    ListPooled<Monster*> units;
    skill().getSkillTargetMobs(getShooter(), target_, false, timingNum, count(), units.GetList());
    // Ids rather than pointers, since a unit may be gone before its missile starts or strikes.
    for (const Monster* const unit : units.GetList()) targetIds_.push_back(unit->getUid());
}

int32_t Projectile_MultiMissile::count() const {
    return data().ext_MultiMissile->count;
}
float Projectile_MultiMissile::duration() const {
    return data().ext_MultiMissile->duration;
}
float Projectile_MultiMissile::delay() const {
    return data().ext_MultiMissile->arrowDelay;
}

Monster* Projectile_MultiMissile::targetOf(int32_t idx) const {
    if (targetIds_.empty()) return nullptr;
    // Built from the missile's number and the run alone, so spawn and strike arrive at the same
    // id. The sum is unsigned because it may wrap: a signed overflow would be undefined.
    const auto number =
        static_cast<int32_t>(static_cast<uint32_t>(idx) + static_cast<uint32_t>(skillRunId()));
    return world().findMonster(targetIds_[Skill::getRandom(number) % targetIds_.size()]);
}

// A missile without a target waits for one, and the next ones start without it.
int32_t Projectile_MultiMissile::spawn(int32_t first, int32_t due) {
    // The result follows the last missile that found its unit. With first 0 and due 3, if just
    // missile 1 lacks one, the result is 3 and it is passed over; if just missile 2 does, the
    // result is 2 and the next call tries it again.
    for (int32_t i = first; i < due; ++i) {
        Monster* const unit = targetOf(i);
        if (!unit) continue;
        world().events.onProjectileEvent(*this, "spawnmissile", unit);
        first = i + 1;
    }
    return first;
}

void Projectile_MultiMissile::strike(int32_t idx) {
    if (Monster* const unit = targetOf(idx)) hit(*unit);
}

void Projectile_MultiMissile::sync(ISynchronizer& s) {
    Projectile::sync(s);
    s.sync("targetIds", targetIds_);
}

} // namespace game

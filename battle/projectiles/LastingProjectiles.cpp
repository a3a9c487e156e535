/*
 * Strikes the units in an area again and again while it lasts, or just waits for a time to run
 * out, as the storm does. For the areas, LastingArea::doAdvance counts the whole intervals in
 * elapsedTicks_, which advance has raised just before, and asks the kind's findInArea for the
 * units. Their end depends on elapsed time and not on arrival, so an area goes on hitting once its
 * flight is over.
 */
#include "battle/projectiles/LastingProjectiles.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "core/pools/ListPooled.h"
#include "core/time/GameTime.h"
#include "data/skills/SkillData.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/ISynchronizer.h"

namespace game {

bool LastingArea::isOver(float duration) const {
    return elapsedTicks_ >= GameTime::secToTicks(duration);
}

void LastingArea::doAdvance(float deltaTime) {
    move(deltaTime);
    const int64_t ticks = GameTime::secToTicks(interval());
    if (ticks <= 0) return;
    // With an interval of 0.5 seconds and 1.3 seconds elapsed this gives 2. The first hit comes
    // after one full interval, not at firing.
    const auto passed = static_cast<int32_t>(elapsedTicks_ / ticks);
    if (passed == dmgCount_) return;
    dmgCount_ = passed;

    ListPooled<Monster*> units;
    const bool enemies = skill().getData().applyType == MonsterSkillApplyType::Enemy;
    if (!findInArea(enemies, units.GetList())) {
        skill().getSkillTargetMobs(getShooter(), target_, currentPos_, true, units.GetList());
    }
    hit(units.GetList());
}

void LastingArea::sync(ISynchronizer& s) {
    Projectile::sync(s);
    // A reader that lacked this count would hit again for intervals that have already passed.
    s.sync("dmgCount", dmgCount_);
}

// --- A circle ---

bool Projectile_Dot::isDone() const {
    return isOver(data().ext_Dot->duration);
}
float Projectile_Dot::interval() const {
    return data().ext_Dot->interval;
}

bool Projectile_Dot::findInArea(bool enemies, Monsters& units) const {
    const float range = data().ext_Dot->range;
    if (range <= 0) return false;
    if (enemies) {
        findEnemies(currentPos_, range, units);
    } else {
        world().monsterList().getFriendListInRange(getShooter(), validTarget(), currentPos_, range, units,
                                                   maxTargets(), nullptr);
    }
    return true;
}

// --- A box ---

bool Projectile_DotSquare::isDone() const {
    return isOver(data().ext_DotSquare->duration);
}
float Projectile_DotSquare::interval() const {
    return data().ext_DotSquare->interval;
}

void Projectile_DotSquare::doAdvance(float deltaTime) {
    // Taken at the first step and then kept, so the box does not turn when the shooter moves on.
    // While both places are the same it stays zero, and the next frame tries again.
    if (dir_ == Vector3::zero) dir_ = target_.pos - getShooter().getPos();
    LastingArea::doAdvance(deltaTime);
}

bool Projectile_DotSquare::findInArea(bool enemies, Monsters& units) const {
    const auto& ext = *data().ext_DotSquare;
    if (ext.width <= 0 || ext.height <= 0) return false;
    // One pointer serves both searches, so their signatures have to stay the same.
    const auto find =
        enemies ? &IMonsterListHandler::getEnemyListInBox : &IMonsterListHandler::getFriendListInBox;
    (world().monsterList().*find)(getShooter(), validTarget(), currentPos_, dir_, ext.width, ext.height,
                                  units, maxTargets(), nullptr, true);
    return true;
}

void Projectile_DotSquare::sync(ISynchronizer& s) {
    LastingArea::sync(s);
    s.sync("dir", dir_);
}

// --- A storm ---

bool Projectile_GhostStorm::isDone() const {
    return elapsedTicks_ >= GameTime::secToTicks(data().ext_GhostStorm->duration);
}

} // namespace game

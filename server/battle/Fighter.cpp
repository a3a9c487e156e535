/*
 * Decides what a unit controlled by the server does next. Each think() of an idle unit looks for
 * an enemy and a usable skill, then either uses the skill or walks into its range. Without an
 * enemy the unit goes home, strolls there or follows its owner. Going home is remembered between
 * calls in returnsHome_, and all walking passes through goTo().
 */
#include "server/battle/Fighter.h"

#include <algorithm>

#include "battle/monsters/IAggro.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WalkablePath.h"
#include "battle/world/WayOut.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "core/time/GameTime.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/skills/SkillData.h"

namespace game {

void Fighter::think(float) {
    // The order matters: returnsHome() may start a walk and clear the anger, so it is asked only
    // when the unit has begun and is idle. While it goes home, it does not fight.
    if (GameTime::GetGameTick() < begins || !unit_.isIdle(false) || returnsHome()) return;
    Monster* const enemy = findEnemy();
    SkillTarget target;
    const Skill* const skill = enemy ? chooseSkill(*enemy, target) : nullptr;
    if (!skill) {
        // An enemy whom no skill can reach at present does not send it home; only having no enemy
        // does.
        returnsHome_ = home && !enemy;
        if (returnsHome_) stroll();
        return followOwner();
    }
    float missing = 0;
    int32_t combo = 0;
    if (unit_.isTargetInDist(unit_.getPos(), target, skill->getData().maxDist, missing)) {
        unit_.selectSkill(skill->getSkillType(), target, ++skillRuns_, combo);
    } else if (!unit_.isMoving()) {
        // While it is already walking, no new path is sought.
        goTo(target);
    }
}

BrainDebugInfo Fighter::GetDebugInfo() const {
    const Monster* const enemy = findEnemy();
    return {"Fighter", enemy ? "Attack" : "Wait", enemy ? enemy->ToString() : std::string()};
}

Monster* Fighter::findEnemy() const {
    Monster* const angryWith = unit_.mainTarget();
    if (angryWith && unit_.isEnemy(angryWith)) return angryWith;
    constexpr float everywhere = 1000; // heroes know where the monsters are
    // Its own sight replaces that of the race only if the race sees at all: 20 over 8 gives 20,
    // but 20 over 0 stays 0.
    const float ofRace = unit_.getSight(), own = sight > 0 && ofRace > 0 ? sight : ofRace;
    return unit_.world.monsterList().getNearestEnemy(unit_, unit_.isPlayer() ? everywhere : own, {});
}

const Skill* Fighter::chooseSkill(Monster& enemy, SkillTarget& target) const {
    int32_t skillType = 0;
    if (unit_.getAvailableActiveSkill(&enemy, true, skillType, target, nullptr)) {
        return unit_.findSkill(skillType);
    }
    // If no active skill is available, skill 0 is tried, with a target worked out anew.
    Skill* const attack = unit_.findSkill(0);
    if (!attack) return nullptr;
    target = attack->updateSkillTarget(unit_, &enemy);
    return !target.IsNone() && attack->inValidSituation(unit_, target) ? attack : nullptr;
}

bool Fighter::returnsHome() {
    if (!home) return false;
    // Always beyond the stroll range, so strolling never counts as being away: 6 metres give 7,
    // and 0 gives 2.
    const float nearEnough = std::max(home->strollRange + 1, 2.0f);
    const float way = MathHelper::CalcDist2D(unit_.getPos(), home->pos);
    const bool gaveUp = returnsHome_;
    // With a pursuit range of 20 and a stroll range of 3, it gives up past 20 metres and keeps
    // going until it is within 4. In between, only a new main target stops it.
    if (way > home->pursuitRange) {
        returnsHome_ = true;
        unit_.aggro().Clear(unit_);
    } else if (way < nearEnough || unit_.mainTarget()) {
        returnsHome_ = false;
    }
    // A walk home under way is not started again in every call.
    if (returnsHome_ && !(gaveUp && unit_.isMoving())) goTo(SkillTarget(home->pos));
    return returnsHome_;
}

// Has a unit without an enemy walk a few steps now and then.
void Fighter::stroll() {
    const int64_t now = GameTime::GetGameTick();
    if (home->strollRange <= 0 || now < nextStroll_ || unit_.isMoving()) return;
    MersenneTwister& random = MersenneTwister::instance;
    // The first call only sets the time, so that units made together do not all set out at once.
    const bool isFirst = nextStroll_ == 0;
    nextStroll_ = now + GameTime::secToTicks(random.Next(10.0f, 20.0f));
    const Vector3 aside(random.Next(-1.0f, 1.0f), 0, random.Next(-1.0f, 1.0f));
    const SkillTarget place(home->pos + aside.GetNormalized() * random.Next(0.0f, home->strollRange));
    // If the spot is blocked, it waits for the next turn, whose time is already set.
    if (!isFirst && unit_.world.isMovable(place.pos)) goTo(place);
}

// Follows the owner, as pets do when there is nothing else to do.
void Fighter::followOwner() const {
    constexpr float nearEnough = 4;
    Monster* const owner = unit_.owner();
    if (!owner || unit_.isMoving()) return;
    if (MathHelper::CalcDist2D(unit_.getPos(), owner->getPos()) > nearEnough) goTo(SkillTarget(*owner));
}

void Fighter::goTo(const SkillTarget& target) const {
    const BattleWorld& world = unit_.world;
    if (!world.isMovable(unit_.getPos()))
        unit_.stopMove(wayOut(world, unit_.getPos())); // no way begins there
    constexpr float samePlace = 0.5f;                  // metres
    // Read after the correction above, which may have moved the unit. The goal is shifted out of
    // walls likewise.
    const Vector3 from = unit_.getPos(), to = wayOut(world, target.getPos(world));
    if (MathHelper::CalcDist2D(from, to) < samePlace)
        return; // who stands in a wall has nobody nearer than that
    const NavPath path = walkablePath(world, from, to);
    if (path.isNull()) return;
    const float rideFrom = Data::LoadedTable<BattleParameter>().autoVehicleDist;
    // It mounts only when a path exists, and by the straight distance, not the path's length.
    if (!vehicle.empty() && MathHelper::CalcDist2D(from, to) > rideFrom) unit_.rideOn(vehicle);
    unit_.selectMoveToTarget(target, 1, &path);
}

} // namespace game

/*
 * Picks a target for a skill that was given none, keeps a target up to date, and tells whether a
 * use would reach anyone. findSkillTarget tries the fixed targets first, then the caster's main
 * target, then a search by distance and direction, and last a bare place ahead. The checks on the
 * situation work on the outcome: they run the area search of getSkillTargetMobs with that first
 * target and judge the units it finds. A SkillTarget may be a unit, a place or None, and the
 * checks treat these three differently.
 */
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/Relation.h"
#include "data/skills/SkillData.h"

// Whom a skill aims at when nobody says so, and whether it is worth its use.
namespace game {

namespace {

// Aims at a unit, or at a place beside it when the row has an offset.
SkillTarget aimAt(Monster& unit, const Maybe<Vec3>& pivot, float rot) {
    if (pivot.absent()) return SkillTarget(unit);
    return SkillTarget(unit.getPos() + MathHelper::RotateVector(pivot->ToVector3(), rot));
}

} // namespace

SkillTarget Skill::findSkillTarget(Monster& caster, float maxdist, const Vector3& dir) {
    const SkillData& row = *skillData_;
    if (row.targetType == MonsterSkillTargetType::Owner) {
        Monster* const owner = caster.owner();
        return owner ? aimAt(*owner, row.targetPivotPos, owner->getRot()) : SkillTarget::None;
    }
    if (row.targetType == MonsterSkillTargetType::Self) {
        return aimAt(caster, row.targetPivotPos, caster.getRot());
    }
    if (!row.oper0) return SkillTarget::None;

    const bool atEnemies = row.applyType == MonsterSkillApplyType::Enemy;
    Monster* const mainTarget = caster.mainTarget();
    // Any applyType other than Enemy asks for a friend here. A main target of the wanted relation
    // wins before the search, so dir and maxdist matter only further down.
    if (mainTarget && caster.getRelation(mainTarget) == (atEnemies ? Relation::Enemy : Relation::Friend)) {
        return SkillTarget(mainTarget);
    }
    const Vector3 ahead = dir.sqrMagnitude() == 0 ? caster.getDirection() : dir;
    const auto isValid = [this](Monster& unit) { return isValidTarget(unit); };
    Monster* const found =
        world().monsterList().getMonsterByDistDir(caster, ahead, isValid, maxdist, atEnemies);
    if (found) return aimAt(*found, row.targetPivotPos, -caster.getRot());
    if (row.rangeType == MonsterSkillRangeType::MultiTargetInBox ||
        row.rangeType == MonsterSkillRangeType::Arc) {
        // One unit ahead is enough, since the area search takes its direction from caster to
        // target: a squared distance of 1 lies above the 0.01 below which it would use the facing
        // instead.
        return SkillTarget(caster.getPos() + ahead.GetNormalized());
    }
    return SkillTarget::None;
}

SkillTarget Skill::updateSkillTarget(Monster& caster, Monster* mainTarget) {
    const SkillData& row = *skillData_;
    if (row.targetType == MonsterSkillTargetType::Self) return SkillTarget(caster);
    if (row.targetType == MonsterSkillTargetType::Owner) return SkillTarget(caster.owner());

    const bool isEnemy = body_.isEnemy(mainTarget);
    if (row.applyType == MonsterSkillApplyType::Enemy && !isEnemy) return SkillTarget::None;
    // A friendly skill falls back on the caster when the main target is an enemy, whereas a
    // hostile skill without an enemy gets None.
    if (row.applyType == MonsterSkillApplyType::Friend && isEnemy) return SkillTarget(caster);
    return mainTarget && isValidTarget(*mainTarget) ? SkillTarget(mainTarget) : SkillTarget::None;
}

// --- Checks ---

bool Skill::isValidTarget(const Monster& unit) const {
    return !unit.isInvalidTarget() && checkFilter(skillData_->filter, unit);
}

bool Skill::isValidTarget(BattleWorld& world, const SkillTarget& aim) const {
    if (aim.IsNone()) return false;
    // A place has no unit to filter, so the skill itself decides whether it accepts one.
    if (!aim.hasMonster()) return targetable();
    const Monster* const unit = aim.getMonster(world);
    return unit && isValidTarget(*unit);
}

// Rows name a sex, but no unit is left out for it.
bool Skill::checkFilter(MonsterSkillTargetFilterType, const Monster&) {
    return true;
}

bool Skill::inValidSituation(Monster& caster, const SkillTarget& firstTarget) {
    const SkillData& row = *skillData_;
    const bool isHeal = row.IsHeal();
    if (isHeal || row.targetType == MonsterSkillTargetType::Self) {
        Targets& units = allocTmpTargetList();
        getSkillTargetMobs(caster, firstTarget, false, 0, units);
        if (units.empty()) return false;
        const auto isHurt = [](const Monster* unit) { return unit->getCurHpRatio() < 1; };
        // A heal needs one wounded unit in its area: HP ratios of 1 and 0.6 pass, 1 and 1 do not.
        if (isHeal && std::ranges::none_of(units, isHurt)) return false;
    }
    return row.triggerType != MonsterSkillTriggerType::OnCC || caster.hasBadState();
}

bool Skill::hasEnemyInRangeNow(Monster& caster, const SkillTarget& firstTarget) {
    const SkillData& row = *skillData_;
    // For a row that is not targetable the area search adds its one unit without measuring any
    // distance, so the reach has to be tested here first.
    if (!row.IsTargetable() &&
        !MathHelper::IsNear2d(caster.getPos(), firstTarget.getPos(world()), row.maxDist)) {
        return false;
    }
    Targets& units = allocTmpTargetList();
    getSkillTargetMobs(caster, firstTarget, false, 0, units);
    return !units.empty();
}

} // namespace game

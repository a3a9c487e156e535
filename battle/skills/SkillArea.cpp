/*
 * Turns a skill's first target into the list of units it affects. The getSkillTargetMobs overloads
 * fill in what the caller leaves out, namely the row, the limit and the pivot, and end in
 * doGetSkillTargetMobs. That one either takes a single unit directly or asks the world's monster
 * list for units in a circle, box or arc around the pivot. The caller owns the list, and its
 * former content is lost with each call.
 */
#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "data/skills/SkillData.h"

// Where the area of a skill lies, and who is in it.
namespace game {

Vector3 Skill::getRangePivotPos(int32_t timingNum, const Vector3& firstTargetPos) const {
    const Vector3 own = body_.getPos();
    const bool atTarget = skillData_->rangePivot == MonsterWarpTargetType::Target;
    // The offset is turned so that its forward points from the pivot to the other party. With the
    // target 10 units away and an offset of 2 forward, a pivot at the target gives a point 8 units
    // from the unit, and a pivot at the unit itself a point 2 units away.
    const Vector3 dir = atTarget ? own - firstTargetPos : firstTargetPos - own;
    const float angle = MathHelper::CalcAngle2D(Vector3::forward, dir.GetNormalized());
    return (atTarget ? firstTargetPos : own) +
           MathHelper::RotateVector(skillData_->getRangePivotPos(timingNum), angle);
}

void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, const Vector3& pivot,
                               bool includeDisappear, Targets& list) {
    const SkillData& row = *skillData_;
    doGetSkillTargetMobs(caster, firstTarget, includeDisappear, row, row.GetMaxTargetNum(), list, pivot);
}

void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               int32_t timingNum, Targets& list) {
    getSkillTargetMobs(caster, firstTarget, includeDisappear, timingNum, skillData_->GetMaxTargetNum(), list);
}

void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               int32_t timingNum, int32_t maxTargets, Targets& list) {
    getSkillTargetMobs(caster, firstTarget, includeDisappear, *skillData_, timingNum, maxTargets, list);
}

void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               const SkillData& row, int32_t timingNum, int32_t maxTargets, Targets& list) {
    const Vector3 pivot = getRangePivotPos(timingNum, firstTarget.getPos(world()));
    doGetSkillTargetMobs(caster, firstTarget, includeDisappear, row, maxTargets, list, pivot);
}

void Skill::doGetSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                                 const SkillData& row, int32_t maxTargets, Targets& list,
                                 const Vector3& pivot) {
    constexpr float samePlace = 0.01f; // squared
    // Cleared before the early returns, so that a search without result leaves an empty list and
    // not the units of the call before.
    list.clear();
    Monster* const first = firstTarget.getMonster(world());
    if (!row.IsTargetable()) {
        // Such a row yields one unit at most. Pivot, area and limit play no part, and the skill's
        // own filter is not asked, only whether the unit can be a target at present.
        Monster* const unit = row.targetType == MonsterSkillTargetType::Owner  ? caster.owner()
                              : row.targetType == MonsterSkillTargetType::Self ? &caster
                                                                               : first;
        if (unit && !unit->isInvalidTarget(includeDisappear)) list.push_back(unit);
        return;
    }
    if (firstTarget.IsNone()) return;

    // Both are true for an applyType that is neither Enemy nor Friend.
    const bool friends = row.applyType != MonsterSkillApplyType::Enemy;
    const bool enemies = row.applyType != MonsterSkillApplyType::Friend;
    const float width = row.applyAreaWidth, height = row.applyAreaHeight;
    const IMonsterListHandler::Checker isValid = [this](Monster& unit) { return isValidTarget(unit); };
    IMonsterListHandler& units = world().monsterList();
    Vector3 dir = firstTarget.getPos(world()) - caster.getPos();
    // Closer than 0.1 units, the way to the target gives no usable direction for a box or an arc,
    // so the caster's facing takes its place. That is the usual case when the skill is aimed at
    // the caster.
    if (dir.sqrMagnitude() < samePlace) dir = caster.getDirection();
    // Friends are sought first and enemies get what room is left. With a limit of 5, five friends
    // end the search, while after three the enemies are still looked for in the same list.
    const auto isFull = [&] { return std::ssize(list) >= maxTargets; }; // of friends

    switch (row.rangeType) {
        case MonsterSkillRangeType::MultiTargetInCircle:
            if (friends) units.getFriendListInRange(caster, isValid, pivot, width, list, maxTargets, first);
            if (enemies && !isFull()) {
                units.getEnemyListInRange(caster, isValid, pivot, width, list, maxTargets, first);
            }
            break;
        case MonsterSkillRangeType::MultiTargetInBox:
            if (friends) {
                units.getFriendListInBox(caster, isValid, pivot, dir, width, height, list, maxTargets, first,
                                         false);
            }
            if (enemies && !isFull()) {
                units.getEnemyListInBox(caster, isValid, pivot, dir, width, height, list, maxTargets, first,
                                        false);
            }
            break;
        case MonsterSkillRangeType::Arc:
            units.getListInArc(enemies, caster, isValid, pivot, dir, width, height, list, maxTargets, first);
            break;
        // Nothing is searched for a targetable row of this kind, and the list stays empty.
        case MonsterSkillRangeType::SingleTarget:
            break;
    }
    // The host's search may know less of the units.
    std::erase_if(list, [&](Monster* unit) { return !unit || unit->isInvalidTarget(includeDisappear); });
}

} // namespace game

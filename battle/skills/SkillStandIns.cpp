// What skills do not do yet. Their own definitions take the place of these; this file then goes.
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "core/generic/Exception.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"

namespace game {

// A weak definition gives way to a normal one at link time without a duplicate symbol error. As
// long as it is the one linked, each call throws; the same holds for the next two.
[[gnu::weak]] SkillTarget Skill::updateSkillTarget(Monster&, Monster*) {
    throw NotImplementedException();
}
[[gnu::weak]] bool Skill::inValidSituation(Monster&, const SkillTarget&) {
    throw NotImplementedException();
}
[[gnu::weak]] void SkillManager::executeSkill(Skill&, const SkillTarget&, int32_t) {
    throw NotImplementedException();
}

// Remove these when the real ones come: the linker names them.

bool Skill::isValidTarget(const Monster& unit) const {
    // Only the state of the unit counts, not its relation to the caster.
    return !unit.isInvalidTarget();
}
Vector3 Skill::getRangePivotPos(int32_t, const Vector3& firstTargetPos) const {
    return firstTargetPos;
}
// Yields the aimed unit or nothing. Clearing first keeps units of an earlier call out of a reused
// list.
void Skill::getSkillTargetMobs(Monster&, const SkillTarget& firstTarget, const Vector3&, bool,
                               Targets& list) {
    list.clear();
    // An aim made from a place has no link and a uid of 0, so the list stays empty.
    if (Monster* const unit = firstTarget.getMonster(world())) list.push_back(unit);
}
void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               int32_t, Targets& list) {
    // The zero vector has no effect, because the overload called ignores its pivot.
    getSkillTargetMobs(caster, firstTarget, Vector3(), includeDisappear, list);
}
void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               int32_t timingNum, int32_t, Targets& list) {
    getSkillTargetMobs(caster, firstTarget, includeDisappear, timingNum, list);
}

} // namespace game

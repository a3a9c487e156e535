// What skills do not do yet. Their own definitions take the place of these; this file then goes.
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/triggers/TriggerFactory.h"
#include "core/generic/Exception.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"

namespace game {

[[gnu::weak]] SkillTarget Skill::updateSkillTarget(Monster&, Monster*) {
    throw NotImplementedException();
}
[[gnu::weak]] bool Skill::inValidSituation(Monster&, const SkillTarget&) {
    throw NotImplementedException();
}
[[gnu::weak]] void SkillManager::executeSkill(Skill&, const SkillTarget&, int32_t) {
    throw NotImplementedException();
}

[[gnu::weak]] void SkillManager::addAttackTrigger(std::shared_ptr<IAttackTrigger>) {}
[[gnu::weak]] void SkillManager::onPreExecuteOperation(Skill&, const SkillOperation&) {}
[[gnu::weak]] void SkillManager::onExecuteOperation(Skill&, const SkillOperation&, const Skill::Targets&) {}
[[gnu::weak]] void SkillManager::onDoExecuteOperation(OperationExecution&, Skill&,
                                                      std::shared_ptr<OperationResult>&) {}
[[gnu::weak]] void SkillManager::onPostExecuteOperation(Skill&, const SkillOperation&) {}
[[gnu::weak]] SkillManager::Projectiles SkillManager::createProjectile(Skill&, const SkillProjectileFireData&,
                                                                       const SkillTarget&, int32_t, int32_t) {
    return {};
}
[[gnu::weak]] void SkillManager::fireProjectile(Skill&, const SkillProjectileFireData&, const SkillTarget&,
                                                int32_t, int32_t) {}
[[gnu::weak]] void SkillManager::destroyProjectilesUnfired(const Skill&, int32_t) {}

// Remove these when the real ones come: the linker names them.

std::shared_ptr<ITrigger> TriggerFactory::createTriger(Monster&, Skill&) {
    return nullptr;
}
Vector3 Skill::getRangePivotPos(int32_t, const Vector3& firstTargetPos) const {
    return firstTargetPos;
}
void Skill::getSkillTargetMobs(Monster&, const SkillTarget& firstTarget, const Vector3&, bool,
                               Targets& list) {
    list.clear();
    if (Monster* const unit = firstTarget.getMonster(world())) list.push_back(unit);
}
void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               int32_t, Targets& list) {
    getSkillTargetMobs(caster, firstTarget, Vector3(), includeDisappear, list);
}
void Monster::executeOperationResult(Monster* skillExecuter, OperationResult* result, bool byServer) {
    if (result->selfDmg) takeDamage(skillExecuter, *result->selfDmg, false, byServer);
    if (result->dmgInfo && !result->dmgInfo->miss)
        takeDamage(skillExecuter, *result->dmgInfo, true, byServer);
    if (result->healAmount > 0) Heal(result->healAmount);
}

} // namespace game

/*
 * Gives fixed answers for triggers, projectiles and states, and short working versions of the
 * target search, the attack power and the applying of a result. A skill gets no trigger from here,
 * so its constructor registers none and its updateTrigger returns at once. Damage and healing do
 * reach a unit, through executeOperationResult.
 */
#include "battle/monsters/Monster.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/triggers/TriggerFactory.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"

// What skills need of others that is not written yet. Each goes when the real one comes.
namespace game {

std::shared_ptr<ITrigger> TriggerFactory::createTriger(Monster&, Skill&) {
    return nullptr;
}

void SkillManager::addAttackTrigger(std::shared_ptr<IAttackTrigger>) {}
void SkillManager::onPreExecuteOperation(Skill&, const SkillOperation&) {}
void SkillManager::onExecuteOperation(Skill&, const SkillOperation&, const Skill::Targets&) {}
// The result comes as a reference to the pointer, so a body here could replace it. This one leaves
// it as it is.
void SkillManager::onDoExecuteOperation(OperationExecution&, Skill&, std::shared_ptr<OperationResult>&) {}
void SkillManager::onPostExecuteOperation(Skill&, const SkillOperation&) {}

SkillManager::Projectiles SkillManager::createProjectile(Skill&, const SkillProjectileFireData&,
                                                         const SkillTarget&, int32_t, int32_t) {
    return {};
}
void SkillManager::fireProjectile(Skill&, const SkillProjectileFireData&, const SkillTarget&, int32_t,
                                  int32_t) {}
void SkillManager::destroyProjectilesUnfired(const Skill&, int32_t) {}

bool StateManager::canAddState(MonsterStateType) const {
    return true;
}
bool StateManager::hasBadState() const {
    return false;
}
// Writes to none of its three references, so a caller sees the values it passed in.
void StateManager::hasState(uint8_t&, uint8_t&, bool&) const {}
bool StateManager::addSkillState(const AbnormalStateInfo&) {
    return false;
}
// Hands back the uid it was given, without a new one.
uint64_t StateManager::addItemSkillState(uint64_t uid, const ItemSkillData&, float) {
    return uid;
}
void StateManager::removeLegacyStates(MonsterStateType) {}
bool MonsterState::stopAttack() const {
    return false;
}
bool MonsterState::stopSkill() const {
    return false;
}

void MonsterAbilityContext::addMutableBuffDebuff(const IMutableBuffDebuff&) {}
void MonsterAbilityContext::removeMutableBuffDebuff(std::string_view, int32_t, const IMutableBuffDebuff&) {}
float MonsterAbilityContext::getAdaptedAttackPower() const {
    // An attack of 80 and a magical one of 120 give 120.
    return std::max(getAbility(MonsterAbilityType::PhysicalAttack),
                    getAbility(MonsterAbilityType::MagicalAttack));
}

Vector3 Skill::getRangePivotPos(int32_t, const Vector3& firstTargetPos) const {
    return firstTargetPos;
}
void Skill::getSkillTargetMobs(Monster&, const SkillTarget& firstTarget, const Vector3&, bool,
                               Targets& list) {
    // Callers may pass a list that is still full from another search. After this it holds the
    // first target's unit, or nothing if that has none.
    list.clear();
    if (Monster* const unit = firstTarget.getMonster(world())) list.push_back(unit);
}
void Skill::getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                               int32_t, Targets& list) {
    // The zero pivot has no effect, since the overload above does not read it.
    getSkillTargetMobs(caster, firstTarget, Vector3(), includeDisappear, list);
}

// Applies to this unit, in order, the self damage, the hit unless it missed, and the heal. The
// result must not be null, whereas its two damage infos may be. Only the hit passes true as the
// third argument of takeDamage.
void Monster::executeOperationResult(Monster* skillExecuter, OperationResult* result, bool byServer) {
    if (result->selfDmg) takeDamage(skillExecuter, *result->selfDmg, false, byServer);
    if (result->dmgInfo && !result->dmgInfo->miss)
        takeDamage(skillExecuter, *result->dmgInfo, true, byServer);
    if (result->healAmount > 0) Heal(result->healAmount);
}

} // namespace game

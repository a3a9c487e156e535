#include "battle/skills/SkillManager.h"

#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/triggers/IAttackTrigger.h"
#include "core/generic/Exception.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/units/MonsterInfo.h"

// The skills of units, as far as they have them yet.
namespace game {

SkillManager::SkillManager(Monster& body) : body_(body) {}
SkillManager::~SkillManager() = default;

void SkillManager::resetInfo(const List<Maybe<MonsterSkillInfo>>& skillInfos) {
    onDamage = {};
    skills_.clear();
    reactionSkills_.clear();
    activeSkills_.clear();
    defaultSkills_.clear();
    attackTriggers_.clear();
    const ChrData* const race = body_.getInfo()->data();
    if (!race) return;
    for (const Maybe<MonsterSkillInfo>& info : skillInfos) {
        if (info.absent() || findSkill(info->skillType)) continue;
        const SkillData* const row = Data::LoadedTable<SkillTable>().GetSkillByLevel(
            race->GetSkillId(), info->skillType, info->skillLevel);
        if (!row) continue;
        const auto skill = std::make_shared<Skill>(body_, SkillData::hold(row));
        skills_[info->skillType] = skill;
        (row->isDefault ? defaultSkills_ : skill->trigger ? reactionSkills_ : activeSkills_).push_back(skill);
    }
}

Skill* SkillManager::findSkill(int32_t skillType) const {
    const auto* const skill = skills_.find(skillType);
    return skill ? skill->get() : nullptr;
}

void SkillManager::update(float deltaTimeOri, float deltaTime) {
    for (const auto& skill : reactionSkills_) skill->updateTrigger(deltaTimeOri, deltaTime);
    for (std::size_t i = 0; i < runningSkills_.size(); ++i) {
        const std::shared_ptr<Skill> skill = runningSkills_[i];
        skill->update(deltaTimeOri, deltaTime);
    }
    std::erase_if(runningSkills_, [](const auto& skill) { return !skill->isActivated(); });
    advanceProjectiles(deltaTimeOri);
}

void SkillManager::executeStaticPassiveSkill() {}
void SkillManager::deactivateStaticPassiveSkill() {}
void SkillManager::StopAll() {}

void SkillManager::addAttackTrigger(std::shared_ptr<IAttackTrigger> trigger) {
    attackTriggers_.push_back(std::move(trigger));
}

void SkillManager::onPreExecuteOperation(Skill& skill, const SkillOperation& operation) {
    body_.abilities.addMutableBuffDebuff(operation);
    for (const auto& trigger : attackTriggers_) trigger->onPreExecuteOperation(body_, skill, operation);
}

void SkillManager::onExecuteOperation(Skill& skill, const SkillOperation& operation,
                                      const Skill::Targets& targets) {
    for (const auto& trigger : attackTriggers_) {
        trigger->onExecuteOperation(body_, skill, operation, targets);
    }
}

void SkillManager::onDoExecuteOperation(OperationExecution& execution, Skill& skill,
                                        std::shared_ptr<OperationResult>& result) {
    for (const auto& trigger : attackTriggers_) trigger->onDoExecuteOperation(execution, skill, result);
}

void SkillManager::onPostExecuteOperation(Skill& skill, const SkillOperation& operation) {
    body_.abilities.removeMutableBuffDebuff("onPostExecuteOperation", skill.getSkillType(), operation);
    for (const auto& trigger : attackTriggers_) trigger->onPostExecuteOperation(body_, skill, operation);
}

bool SkillManager::selectAndExecuteReactionSkill(MonsterSkillTriggerType, Monster*, AttributeType) {
    return false;
}

} // namespace game

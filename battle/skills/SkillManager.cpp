#include "battle/skills/SkillManager.h"

// Units have no skills yet.
namespace game {

SkillManager::SkillManager(Monster& body) : body_(body) {}
SkillManager::~SkillManager() = default;

void SkillManager::resetInfo(const List<Maybe<MonsterSkillInfo>>& skillInfos) {
    if (!skillInfos.empty()) throw NotImplementedException();
}

Skill* SkillManager::findSkill(int32_t) const {
    return nullptr;
}

void SkillManager::update(float, float) {}
void SkillManager::executeStaticPassiveSkill() {}
void SkillManager::deactivateStaticPassiveSkill() {}
void SkillManager::StopAll() {}
void SkillManager::DestroyAllProjectiles() {}

bool SkillManager::selectAndExecuteReactionSkill(MonsterSkillTriggerType, Monster*, AttributeType) {
    return false;
}

void SkillManager::sync(ISynchronizer&) {
    throw NotImplementedException();
}

} // namespace game

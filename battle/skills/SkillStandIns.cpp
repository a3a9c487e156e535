// What skills do not do yet. Their own definitions take the place of these; this file then goes.
#include "battle/skills/SkillManager.h"
#include "core/generic/Exception.h"

namespace game {

[[gnu::weak]] int32_t Skill::getSkillType() const {
    throw NotImplementedException();
}
[[gnu::weak]] bool Skill::isDefault() const {
    throw NotImplementedException();
}
[[gnu::weak]] bool Skill::IsActionEnded() const {
    throw NotImplementedException();
}
[[gnu::weak]] int32_t Skill::isReady() const {
    throw NotImplementedException();
}
[[gnu::weak]] SkillTarget Skill::updateSkillTarget(Monster&, Monster*) {
    throw NotImplementedException();
}
[[gnu::weak]] bool Skill::inValidSituation(Monster&, const SkillTarget&) {
    throw NotImplementedException();
}
[[gnu::weak]] void SkillManager::executeSkill(Skill&, const SkillTarget&, int32_t) {
    throw NotImplementedException();
}

} // namespace game

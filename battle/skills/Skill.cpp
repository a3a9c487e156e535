#include "battle/skills/Skill.h"

#include "battle/triggers/ITrigger.h"
#include "data/skills/SkillData.h"

namespace game {

Skill::Skill(Monster& body, std::shared_ptr<const SkillData> skillData)
    : body_(body), skillData_(std::move(skillData)) {}

Skill::~Skill() = default;

} // namespace game

/*
 * Gives the triggers access to their skill: its readiness, the numbers in its row and its
 * announcement.
 */
#include "battle/triggers/SkillTrigger.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "data/skills/SkillData.h"

namespace game {

bool SkillTrigger::isReady() const {
    // Of the skill's own results, 0 alone counts as ready.
    return skill_.isReady() == 0;
}

float SkillTrigger::subInfo(std::size_t idx, float defaultValue) const {
    const auto& values = skill_.getData().triggerSubInfo;
    return idx < values.size() ? values[idx] : defaultValue;
}

void SkillTrigger::announce(Monster* invoker, bool on) const {
    skill_.announce(SkillTarget(invoker), invoker, on);
}

} // namespace game

/*
 * Keeps a unit busy for one run of a skill. start() notes the run and executes the skill;
 * OnUpdate() looks the skill up by its type each time, so the action ends when the unit no longer
 * has it.
 */
#include "battle/actions/SkillAction.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "core/log/Logger.h"
#include "sync/ISynchronizer.h"

namespace game {

void SkillAction::start(Skill& skill, const SkillTarget& target, int32_t skillRunId) {
    skillRunId_ = skillRunId;
    selectedSkill_ = skill.getSkillType();
    skillTarget_ = target;
    body_.executeSkill(skill, target, skillRunId);
    DoStart();
}

bool SkillAction::isDefault() const {
    const Skill* const skill = body_.findSkill(selectedSkill_);
    return skill && skill->isDefault();
}

int32_t SkillAction::getNextComboSkill() const {
    // With three default skills, type 0 leads to 1 and 1 to 2; after 2 comes 3, which is out of
    // range, so the combo begins again at 0.
    const int32_t next = selectedSkill_ + 1;
    return next < body_.getDefaultSkillNum() ? next : 0;
}

bool SkillAction::OnUpdate(float) {
    const Skill* const skill = body_.findSkill(selectedSkill_);
    if (!skill) return false;
    if (skillTarget_.IsNone()) {
        Logger::Error("target is none");
        return false;
    }
    // The run id ends this action when the same skill has been started again, though that skill is
    // still active.
    return skill->skillRunId == skillRunId_ && !skill->IsActionEnded();
}

void SkillAction::doSync(ISynchronizer& s) {
    s.sync("skillRunId", skillRunId_);
    s.sync("selectedSkill", selectedSkill_);
    s.sync("skillTarget", skillTarget_);
}

} // namespace game

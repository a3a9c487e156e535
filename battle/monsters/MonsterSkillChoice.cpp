/*
 * Checks whether a unit may use a skill, proposes one with a target, and picks the step of the
 * plain attack combo to start. getAvailableActiveSkill only proposes; selectSkill checks again
 * unless forced, and doSelectSkill starts the skill. They share comboNum_, which executeSkill sets
 * to the step last used, and comboRemainTicks_, the time in which the next step can follow.
 */
#include "battle/monsters/Monster.h"
#include "battle/skills/ISkillAutoChecker.h"
#include "battle/skills/SkillManager.h"
#include "core/math/MathHelper.h"
#include "core/time/GameTime.h"
#include "data/skills/SkillData.h"

// Which skill a unit uses.
namespace game {

namespace {
constexpr float comboTime = 1; // seconds after a plain attack in which its next step can follow
}

bool Monster::attackable() const {
    return !getActiveSkills().empty() || getDefaultSkillNum() > 0;
}

bool Monster::canSelectSkill(const Skill& skill) const {
    if (IsDead() || skill.isReady() != 0) return false;
    // Skills triggered by OnCC can be used in spite of both stops. For the others, stopAttack_
    // blocks every skill, while stopSkill_ spares the plain attack.
    if (skill.getData().triggerType != MonsterSkillTriggerType::OnCC) {
        if (stopAttack_ || (stopSkill_ && !skill.isDefault())) return false;
    }
    return skill.canSelect();
}

// Takes the first skill that fits, in the order of getActiveSkills. Both outputs are overwritten
// on the way, even by skills that are then refused, so they are reset if none fits.
bool Monster::getAvailableActiveSkill(Monster* mainTarget, bool attackSkill, int32_t& skillType,
                                      SkillTarget& target, ISkillAutoChecker* checker) {
    for (const auto& skill : getActiveSkills()) {
        if (!attackSkill && !skill->getData().IsHeal()) continue;
        if (!canSelectSkill(*skill)) continue;
        target = skill->updateSkillTarget(*this, mainTarget);
        if (target.IsNone() || !skill->inValidSituation(*this, target)) continue;
        skillType = skill->getSkillType();
        if (!checker || checker->Check(*this, skillType)) return true;
    }
    skillType = -1;
    target = SkillTarget::None;
    return false;
}

// force skips the check of the skill, but a dead unit or an unknown skill is still refused.
bool Monster::selectSkill(int32_t skillType, const SkillTarget& target, int32_t skillRunId,
                          int32_t& usedCombo, bool force, bool dontUseCombo, int32_t forceComboNum) {
    usedCombo = 0;
    if (IsDead()) return false;
    Skill* const skill = findSkill(skillType);
    if (!skill || (!force && !canSelectSkill(*skill))) return false;
    doSelectSkill(*skill, target, skillRunId, usedCombo, dontUseCombo, forceComboNum);
    return true;
}

void Monster::doSelectSkill(Skill& chosen, const SkillTarget& target, int32_t skillRunId, int32_t& usedCombo,
                            bool dontUseCombo, int32_t forceComboNum) {
    usedCombo = -1;
    Skill* skill = &chosen;
    // A step is found as the skill whose type is the step number. If there is none, the chosen
    // skill stays and usedCombo remains -1.
    const auto useStep = [&](int32_t step) {
        Skill* const found = findSkill(step);
        if (!found || !found->isDefault()) return;
        usedCombo = step;
        skill = found;
    };
    if (!dontUseCombo) {
        skipComboTimeCheck_ = forceComboNum != -1;
        if (skipComboTimeCheck_) {
            useStep(GetProperComboNum(forceComboNum));
        } else {
            if (chosen.isDefault()) {
                if (comboRemainTicks_ <= 0) {
                    usedCombo = 0;
                } else {
                    // With three steps, 0 is followed by 1, 1 by 2, and 2 by 0 again.
                    useStep(comboNum_ + 1 < getDefaultSkillNum() ? comboNum_ + 1 : 0);
                }
            }
            // Goes by the skill that is really started. A postActionDelay of 0.5 leaves 1.5
            // seconds for the next step; a skill that is no plain attack ends the combo.
            comboRemainTicks_ =
                skill->isDefault() ? GameTime::secToTicks(skill->getData().postActionDelay + comboTime) : 0;
        }
    }
    prevTarget_ = mainTarget_;
    startSkill(*skill, target, skillRunId);
}

// Accepts only the step that is due. With three steps and comboNum_ at 1, a forced 2 is taken, and
// so is 7, which is clamped to 2; a forced 1 starts over at 0.
int32_t Monster::GetProperComboNum(int32_t forceComboNum) const {
    const int32_t step = MathHelper::Clamp(forceComboNum, 0, getDefaultSkillNum() - 1);
    return step == comboNum_ + 1 ? step : 0;
}

void Monster::executeSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId) {
    const int32_t step = skill.isDefault() ? skill.getSkillType() : 0;
    skillMgr->executeSkill(skill, target, skillRunId);
    if (isRiding()) rideOn({});
    comboNum_ = step;
}

} // namespace game

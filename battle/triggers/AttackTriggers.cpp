/*
 * Reacts to the operations that a unit's skills execute. One trigger announces its skill when a
 * damaging operation has enough targets. The other lends its skill's first operation to a chosen
 * operation: the buffs are added before it, the effects are merged into its result, and the buffs
 * end after it. All three steps ask lentTo, so they have to be called with the same skill and
 * operation for the buffs to be withdrawn again.
 */
#include "battle/triggers/AttackTriggers.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/OperationExecution.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillManager.h"
#include "core/math/ToInteger.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"

namespace game {

void MultiHitTrigger::onExecuteOperation(Monster& caster, Skill&, const SkillOperation& operation,
                                         const std::vector<Monster*>& targets) {
    // Without triggerSubInfo there is no number of targets to compare with, so the trigger stays
    // silent.
    if (operation.damageOp.absent() || skill().getData().triggerSubInfo.empty() || !isReady()) return;
    if (std::ssize(targets) >= toInteger<int32_t>(subInfo(0, 0))) announce(&caster);
}

OtherSkillTrigger::OtherSkillTrigger(Skill& skill)
    : AttackTrigger(skill),
      triggerSkillType_(toInteger<int32_t>(subInfo(0, 0))),
      triggerSkillOperNum_(toInteger<int32_t>(subInfo(1, 0))) {}

const SkillOperation* OtherSkillTrigger::lentTo(const Skill& executedSkill,
                                                const SkillOperation& operation) const {
    const SkillData& row = executedSkill.getData();
    const bool wanted =
        row.skillType == triggerSkillType_ && row.getOperNum(&operation) == triggerSkillOperNum_;
    return wanted ? skill().getFirstOperation() : nullptr;
}

void OtherSkillTrigger::onPreExecuteOperation(Monster& caster, Skill& executedSkill,
                                              const SkillOperation& operation) {
    if (const SkillOperation* const own = lentTo(executedSkill, operation)) {
        caster.abilities.addMutableBuffDebuff(*own);
    }
}

void OtherSkillTrigger::onDoExecuteOperation(OperationExecution& e, Skill& executedSkill,
                                             std::shared_ptr<OperationResult>& result) {
    const SkillOperation* const own = atWork_ ? nullptr : lentTo(executedSkill, e.operation);
    if (!own || !result) return;
    // Clears the flag on every way out, also on the early return when nothing was lent.
    struct Work {
        explicit Work(bool& flag) : flag(flag) { flag = true; }
        ~Work() { flag = false; }
        bool& flag;
    } const work(atWork_);

    OperationExecution execution{OperationExecuteFlag::CalcOper,
                                 e.skillRunId,
                                 e.randomIdx,
                                 e.firstTarget,
                                 e.invoker,
                                 e.caster,
                                 *own,
                                 e.timingIdx,
                                 e.target};
    const auto lent = skill().DoExecuteOperation(execution);
    if (!lent) return;
    // Only effects that the lent operation really has are carried over. Its abnormal state gets a
    // place of its own beside that of the result, while the other three replace what the result
    // had.
    if (lent->abnormalState) result->abnormalState2 = lent->abnormalState;
    if (lent->dot) result->dot = lent->dot;
    if (lent->warpInfo) result->warpInfo = lent->warpInfo;
    if (lent->specialEffect) result->specialEffect = lent->specialEffect;
}

void OtherSkillTrigger::onPostExecuteOperation(Monster& caster, Skill& executedSkill,
                                               const SkillOperation& operation) {
    if (const SkillOperation* const own = lentTo(executedSkill, operation)) {
        caster.skillMgr->endBuffs("OtherSkillTrigger.onPostExecuteOperation", skill().getSkillType(), *own);
    }
}

} // namespace game

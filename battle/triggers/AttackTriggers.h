#pragma once

#include "battle/triggers/IAttackTrigger.h"
#include "battle/triggers/SkillTrigger.h"

// Triggers that watch the operations which the unit's skills execute.
namespace game {

class AttackTrigger : public SkillTrigger, public IAttackTrigger {
public:
    using SkillTrigger::SkillTrigger;
    void onExecuteOperation(Monster&, Skill&, const SkillOperation&, const std::vector<Monster*>&) override {}
    void onDoExecuteOperation(OperationExecution&, Skill&, std::shared_ptr<OperationResult>&) override {}
    void onPreExecuteOperation(Monster&, Skill&, const SkillOperation&) override {}
    void onPostExecuteOperation(Monster&, Skill&, const SkillOperation&) override {}
};

// When an attack reaches many at once.
class MultiHitTrigger : public AttackTrigger {
public:
    using AttackTrigger::AttackTrigger;
    void onExecuteOperation(Monster& caster, Skill& executedSkill, const SkillOperation& operation,
                            const std::vector<Monster*>& targets) override;
};

// Announces nothing, but lends the first operation of its skill to an operation of another one: its buffs
// count meanwhile, and its effects go with those of the other to each target.
class OtherSkillTrigger : public AttackTrigger {
public:
    explicit OtherSkillTrigger(Skill& skill);
    void onDoExecuteOperation(OperationExecution& execution, Skill& executedSkill,
                              std::shared_ptr<OperationResult>& result) override;
    void onPreExecuteOperation(Monster& caster, Skill& executedSkill,
                               const SkillOperation& operation) override;
    void onPostExecuteOperation(Monster& caster, Skill& executedSkill,
                                const SkillOperation& operation) override;

private:
    // What it lends to that operation, or null.
    const SkillOperation* lentTo(const Skill& executedSkill, const SkillOperation& operation) const;

    const int32_t triggerSkillType_;
    const int32_t triggerSkillOperNum_;
    bool atWork_ = false; // skills that lend to each other would never end
};

} // namespace game

#pragma once

#include <memory>
#include <vector>

namespace game {

class Monster;
class OperationResult;
class Skill;
class SkillOperation;
struct OperationExecution;

// Hears of every operation that any skill of its unit executes: before it, with its targets, for each of
// them, and after it.
class IAttackTrigger {
public:
    virtual ~IAttackTrigger() = default;

    virtual void onExecuteOperation(Monster& caster, Skill& executedSkill, const SkillOperation& operation,
                                    const std::vector<Monster*>& targets) = 0;
    // May change the result, or put another one or none in its place.
    virtual void onDoExecuteOperation(OperationExecution& execution, Skill& executedSkill,
                                      std::shared_ptr<OperationResult>& result) = 0;
    virtual void onPreExecuteOperation(Monster& caster, Skill& executedSkill,
                                       const SkillOperation& operation) = 0;
    virtual void onPostExecuteOperation(Monster& caster, Skill& executedSkill,
                                        const SkillOperation& operation) = 0;
};

} // namespace game

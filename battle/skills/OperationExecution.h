#pragma once

#include <cstdint>

namespace game {

class Monster;
class SkillOperation;
class SkillTarget;
enum class OperationExecuteFlag : int32_t;

// One operation of a skill on one target: who does what to whom, and as a part of what.
struct OperationExecution {
    OperationExecuteFlag flag; // what to do: see there
    int32_t skillRunId;
    int32_t randomIdx; // counts the draws of this target, beginning with its place among the targets
    const SkillTarget& firstTarget;
    Monster* invoker; // who caused a reaction; null otherwise
    Monster& caster;
    const SkillOperation& operation;
    int32_t timingIdx; // the operation's timing that has come
    Monster& target;
};

} // namespace game

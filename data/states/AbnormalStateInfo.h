#pragma once

#include <cstdint>
#include <memory>

namespace game {

class ISynchronizer;
class MonsterShield;
class SkillData;
class SkillOperation;

// A state that an operation puts on a unit.
class AbnormalStateInfo {
public:
    uint64_t uid = 0; // of the state
    // The skill at the caster's level, with the operation of it. The state outlives its caster, whose copy of
    // the row this may be. Reading a skill that the tables lack gives null and SkillOperation::Null.
    std::shared_ptr<const SkillData> skillData;
    const SkillOperation* skillOperation = nullptr;
    float keepTime = 0; // seconds, below 0 without end
    std::shared_ptr<MonsterShield> shield;
    uint64_t caster = 0;

    void sync(ISynchronizer& s);
    // The two rows alone.
    static void syncOperation(ISynchronizer& s, std::shared_ptr<const SkillData>& skillData,
                              const SkillOperation*& oper);
};

} // namespace game

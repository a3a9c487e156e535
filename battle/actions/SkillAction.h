#pragma once

#include <cstdint>

#include "battle/actions/ActionState.h"
#include "battle/skills/SkillTarget.h"

namespace game {

class Skill;

// A unit is busy with a skill, until the skill's action has ended or another run of it has begun.
class SkillAction final : public ActionState {
public:
    using ActionState::ActionState;
    const char* Name() const override { return "SkillAction"; }

    void start(Skill& skill, const SkillTarget& target, int32_t skillRunId);
    void stop() { DoStop(); }

    bool isDefault() const;            // a step of the plain attack
    int32_t getNextComboSkill() const; // the step after it, 0 after the last
    const SkillTarget& getTarget() const { return skillTarget_; }

private:
    bool OnUpdate(float deltaTime) override;
    void doSync(ISynchronizer& s) override;

    int32_t skillRunId_ = 0;
    int32_t selectedSkill_ = 0; // its type
    SkillTarget skillTarget_;
};

} // namespace game

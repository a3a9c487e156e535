#pragma once

#include "battle/triggers/SkillTrigger.h"

// Triggers that watch which part of its hit points the unit has, from 0 to 1.
namespace game {

// Offers the skill in each frame in which the unit's health lies between two limits.
class HpTrigger : public SkillTrigger {
public:
    using SkillTrigger::SkillTrigger;
    void update(Monster& unit, float deltaTime) override;

protected:
    bool isInside(const Monster& unit) const;

private:
    const float minCondition_ = subInfo(0, 0);
    const float maxCondition_ = subInfo(1, 1);
};

// The skill is to run as long as the unit's health lies between the two conditions.
class HpTriggerOnOff : public HpTrigger {
public:
    using HpTrigger::HpTrigger;
    void update(Monster& unit, float deltaTime) override;
};

// Offers the skill in each frame in which the unit's health is below a limit. The unit's death offers it too,
// without this.
class LowHpOrDeadTrigger : public SkillTrigger {
public:
    using SkillTrigger::SkillTrigger;
    void update(Monster& unit, float deltaTime) override;

private:
    const float hpRateLimit_ = subInfo(0, 0);
};

} // namespace game

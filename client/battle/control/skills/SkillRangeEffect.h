#pragma once

#include "client/battle/control/skills/SkillTargetingEffect.h"

namespace game {

// How far a skill reaches: a ring on the ground whose edge goes to and fro between two colours.
class SkillRangeEffect : public SkillTargetingEffect {
public:
    void init(float dist); // metres; another one may follow
    COMPONENT
};

} // namespace game

#pragma once

#include <cstdint>

namespace game {

class SkillData;

// A skill of one unit in a battle.
class Skill {
public:
    explicit Skill(const SkillData* skillData) : skillData(skillData) {}

    const SkillData* const skillData; // at the level that the unit has
    int32_t randomIdx = 0;            // how many chances were drawn

    // A chance of 0 or less draws nothing and fails.
    bool checkChance(float chance);
};

} // namespace game

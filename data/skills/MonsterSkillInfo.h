#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// A skill that a fighting unit has, with its level.
class MonsterSkillInfo {
public:
    int32_t skillType = 0; // the number of the skill within its race
    uint8_t skillLevel = 0;
    JSON_MEMBERS(skillType, skillLevel)

    void sync(ISynchronizer& s);

    bool operator==(const MonsterSkillInfo&) const = default;
};

} // namespace game

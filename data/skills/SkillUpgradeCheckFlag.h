#pragma once

#include "core/generic/Enum.h"

namespace game {

// What may forbid to raise a skill by one level. They can be joined.
GAME_ENUM(SkillUpgradeCheckFlag, None, MaxLevel = 1, SkillPoint = 2, ReqSkill = 4, ReqLevel = 8,
          InvalidSkill = 16, All = 65535)

constexpr SkillUpgradeCheckFlag operator|(SkillUpgradeCheckFlag a, SkillUpgradeCheckFlag b) {
    return SkillUpgradeCheckFlag{static_cast<int32_t>(a) | static_cast<int32_t>(b)};
}
constexpr SkillUpgradeCheckFlag operator&(SkillUpgradeCheckFlag a, SkillUpgradeCheckFlag b) {
    return SkillUpgradeCheckFlag{static_cast<int32_t>(a) & static_cast<int32_t>(b)};
}

} // namespace game

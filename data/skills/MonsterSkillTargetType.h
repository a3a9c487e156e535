#pragma once

#include "core/generic/Enum.h"

namespace game {

// Whom a skill takes as its first target. All but Self and Owner mean the same: the unit that the caster
// fights or, without one, the nearest before it.
GAME_ENUM(MonsterSkillTargetType, Self, Nearest, LowHP, HighHP, HighBattlePower, Owner, CC)

} // namespace game

#pragma once

#include "core/generic/Enum.h"

namespace game {

// Whom a skill takes as its first target. All but Self and Owner mean the same: the caster's main target, if
// the skill is for such a unit, or else the nearest one before it that it is for.
GAME_ENUM(MonsterSkillTargetType, Self, Nearest, LowHP, HighHP, HighBattlePower, Owner, CC)

} // namespace game

#pragma once

#include "core/generic/Enum.h"

namespace game {

// Whom a skill takes as its first target.
GAME_ENUM(MonsterSkillTargetType, Self, Nearest, LowHP, HighHP, HighBattlePower, Owner, CC)

} // namespace game

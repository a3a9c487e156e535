#pragma once

#include "core/generic/Enum.h"

namespace game {

// The side on which a skill or an operation has its targets, as seen by the caster.
GAME_ENUM(MonsterSkillApplyType, Enemy, Friend, All)

} // namespace game

#pragma once

#include "core/generic/Enum.h"

namespace game {

// Where an area lies or a forced movement leads: at the caster or at a target.
GAME_ENUM(MonsterWarpTargetType, Self, Target, TargetFromFirst)

} // namespace game

#pragma once

#include "core/generic/Enum.h"

namespace game {

// Whom a forced movement moves: the caster, seen from the first target, or each target, seen from the caster
// or from the first one. And where an area lies: around the caster, or else around the target.
GAME_ENUM(MonsterWarpTargetType, Self, Target, TargetFromFirst)

} // namespace game

#pragma once

#include "core/generic/Enum.h"

namespace game {

// How a forced movement moves a unit.
GAME_ENUM(MonsterWarpType, None, Teleport, Push, Pull, Dash, BackDash)

} // namespace game

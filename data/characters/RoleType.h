#pragma once

#include "core/generic/Enum.h"

namespace game {

// The part that a monster plays in a fight.
GAME_ENUM(RoleType, None = -1)

} // namespace game

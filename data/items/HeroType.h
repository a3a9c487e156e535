#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kind of body that a playable character class has.
GAME_ENUM(HeroType, None, E_M, E_W, H_M, H_W, D_M, D_W)

} // namespace game

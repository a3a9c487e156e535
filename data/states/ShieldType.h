#pragma once

#include "core/generic/Enum.h"

namespace game {

// The damage that a shield absorbs.
GAME_ENUM(ShieldType, All, Physical, Magic)

} // namespace game

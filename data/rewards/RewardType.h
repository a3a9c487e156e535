#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kinds of points that a character can have, gain and pay.
GAME_ENUM(RewardType, None = -1, Exp, Gold, Crystal, Mileage, Topaz, WarpPoint, ArenaPoint, SkyLight,
          Cash = 900, Material, Level = 1000)

} // namespace game

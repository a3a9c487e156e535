#pragma once

#include "core/generic/Enum.h"

namespace game {

// How a movement bends on its way: In begins slowly, Out ends slowly, InOut does both.
GAME_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
          InBounce, OutBounce, InOutBounce)

// How far it has come when such a part of its time, 0 to 1, has passed.
float eased(Ease ease, float progress);

} // namespace game

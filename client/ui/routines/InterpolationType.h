#pragma once

#include "core/generic/Enum.h"

namespace game {

// How a timed routine eases its progress. The two random ones draw anew at each step; RandomConstrained never
// falls behind the progress itself.
GAME_ENUM(InterpolationType, Linear, SmoothStep, SmootherStep, Sinerp, Coserp, Square, Quadratic, Cubic,
          CircularStart, CircularEnd, Random, RandomConstrained)

// The eased value for a progress from 0 to 1.
float interpolate(InterpolationType type, float progress);

} // namespace game

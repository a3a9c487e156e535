#pragma once

#include "core/generic/Enum.h"
#include "core/math/MathHelper.h"

namespace game::EaseValue {

GAME_ENUM(Method, Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut)

// What a tween does at its end. The tweens themselves apply it.
GAME_ENUM(Style, Once, Loop, PingPong, Clamp)

using MathHelper::BounceLogic;

// The eased progress for a plain one, which is first clamped to 0..1. Steeper curves bend more; the bounces
// and the straight line have none.
float GetEaseVal(float factor, Method method, bool steeperCurves = false);

} // namespace game::EaseValue

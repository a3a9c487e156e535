#pragma once

#include <cmath>

#include "core/math/EaseValue.h"

// What the animations of interface objects have in common: how often they run.
namespace game::Repeat {

// Whether a run that does not repeat is past its end. Times are seconds since its beginning.
inline bool isOver(EaseValue::Style style, float time, float duration) {
    return style == EaseValue::Style::Once && time > duration;
}

// Which part of the way it has come, 0 to 1; below 0 before it begins, above 1 after the end of a single run.
// PingPong goes back the same way, Loop and Clamp begin again. Without a duration it is at its end at once.
inline float progress(EaseValue::Style style, float time, float duration) {
    if (duration <= 0) return time < 0 ? 0 : 1;
    switch (style) {
        case EaseValue::Style::Once:
            return time / duration;
        case EaseValue::Style::PingPong: {
            const float part = std::fmod(time, 2 * duration) / duration;
            return part > 1 ? 2 - part : part;
        }
        default:
            return std::fmod(time, duration) / duration;
    }
}

} // namespace game::Repeat

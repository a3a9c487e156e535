#pragma once

#include <algorithm>

#include "core/math/Vector2.h"

namespace game {

// The offset of a map in the middle of its frame, so that no edge of it comes into sight. One that is smaller
// than the frame lies in a corner.
inline Vector2 keepInFrame(Vector2 offset, Vector2 map, Vector2 frame) {
    const Vector2 hidden = (map - frame) / 2;
    const auto clamped = [](float at, float most) { return std::min(std::max(at, -most), most); };
    return {clamped(offset.x, hidden.x), clamped(offset.y, hidden.y)};
}

} // namespace game

#pragma once

#include <vector>

#include "core/generic/Enum.h"
#include "core/math/Vector3.h"

namespace game {

// Through which points a path leads, and how.
GAME_ENUM(PathType, Linear, // straight from point to point
          CatmullRom,       // in a smooth line through all of them
          CubicBezier)      // after the first one always two that bend the line, then the next that it meets

// A line in space that is walked at an even speed.
class Path {
public:
    // A closed one leads back to its first point.
    Path(const std::vector<Vector3>& points, PathType type, bool closed = false);

    float length() const { return ways_.back(); }
    // The place after such a part of the way, 0 to 1.
    Vector3 at(float part) const;

private:
    void add(const Vector3& point);

    std::vector<Vector3> points_; // close together
    std::vector<float> ways_;     // from the beginning to each of them
};

} // namespace game

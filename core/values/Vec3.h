#pragma once

namespace game {

// A triple of floats that rows and messages carry as one field: a position, a scale or Euler angles.
struct Vec3 {
    float x = 0;
    float y = 0;
    float z = 0;

    bool operator==(const Vec3&) const = default;
};

} // namespace game

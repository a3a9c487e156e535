#pragma once

#include <string>
#include <string_view>

#include "core/containers/Maybe.h"

namespace game {

class ISynchronizer;
struct Quaternion;
struct Vector3;

// A triple of floats that rows and messages carry as one field: a position, a scale or Euler angles in
// degrees. Where it may be absent, Maybe<Vec3>.
struct Vec3 {
    float x = 0;
    float y = 0;
    float z = 0;

    static const Vec3 zero;
    static const Vec3 one;

    // From "1;2;3". A text with any other number of parts gives the default.
    static Maybe<Vec3> Parse(std::string_view text, const Maybe<Vec3>& defaultValue);

    Vector3 ToVector3() const;
    // The rotation with these Euler angles.
    Quaternion ToQuat() const;

    // "(1,2,3)"
    std::string ToString() const;

    void sync(ISynchronizer& s);

    bool operator==(const Vec3&) const = default;
};

inline constexpr Vec3 Vec3::zero{0, 0, 0};
inline constexpr Vec3 Vec3::one{1, 1, 1};

} // namespace game

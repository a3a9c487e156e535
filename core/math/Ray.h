#pragma once

#include "core/math/Vector3.h"

namespace game {

// A half-line. Its direction always has length 1, or 0 when it was given none.
class Ray {
public:
    Vector3 origin;

    Ray(const Vector3& origin, const Vector3& direction)
        : origin(origin), direction_(direction.GetNormalized()) {}

    const Vector3& direction() const { return direction_; }
    void setDirection(const Vector3& direction) { direction_ = direction.GetNormalized(); }

    Vector3 GetPoint(float distance) const { return origin + direction_ * distance; }

    // "Origin: (0.0, 0.0, 0.0), Dir: (0.0, 0.0, 1.0)", or each component in the given number format.
    std::string ToString() const { return ToString("F1"); }
    std::string ToString(std::string_view numberFormat) const;

private:
    Vector3 direction_;
};

} // namespace game

/*
 * Turns the box's direction into a sine and a cosine once, so that contains() only has to rotate a
 * point into the box's axes and compare.
 */
#include "core/math/OrientedBox.h"

#include <cmath>

namespace game {

OrientedBox::OrientedBox(const Vector3& dir, const Vector3& center, float width, float height,
                         bool pivotIsCenter)
    : center_(center),
      width_(width),
      nearEnd_(pivotIsCenter ? -height * 0.5f : 0),
      farEnd_(pivotIsCenter ? height * 0.5f : height) {
    const Vector3 flat = Vector3::Normalize({dir.x, 0, dir.z});
    // acos loses the side, so z gives the sign.
    const double angle = flat.z > 0 ? -std::acos(double{flat.x}) : std::acos(double{flat.x});
    cosine_ = std::cos(angle);
    sine_ = std::sin(angle);
}

} // namespace game

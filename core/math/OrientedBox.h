#pragma once

#include "core/math/Vector3.h"

namespace game {

// A box on the ground, height long in the direction dir and width wide. The center is its middle, or else the
// middle of its near end. Without a direction on the ground it lies towards back.
class OrientedBox {
public:
    OrientedBox(const Vector3& dir, const Vector3& center, float width, float height, bool pivotIsCenter);

    // Whether the point is inside when the box is wider by the margin on all sides.
    bool contains(const Vector3& point, float margin) const {
        const float dx = point.x - center_.x, dz = point.z - center_.z;
        const double along = cosine_ * dx - sine_ * dz;
        const double across = sine_ * dx + cosine_ * dz;
        const float side = width_ * 0.5f + margin;
        return along > nearEnd_ - margin && along < farEnd_ + margin && across > -side && across < side;
    }

private:
    Vector3 center_;
    float width_, nearEnd_, farEnd_;
    double cosine_, sine_;
};

} // namespace game

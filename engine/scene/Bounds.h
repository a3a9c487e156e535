#pragma once

#include <optional>
#include <span>

#include "core/math/Ray.h"
#include "core/math/Vector3.h"

namespace game {

// A box along the axes.
struct Bounds {
    Vector3 center;
    Vector3 extents; // half of its size

    static Bounds of(std::span<const Vector3> points); // size 0 without points
    Vector3 min() const { return center - extents; }
    Vector3 max() const { return center + extents; }
    // The smallest box that holds both.
    Bounds with(const Bounds& other) const;
    std::array<Vector3, 8> corners() const;

    // Where a ray enters it, in multiples of its direction; 0 from within.
    std::optional<float> hit(const Vector3& origin, const Vector3& direction) const;
    std::optional<float> hit(const Ray& ray) const { return hit(ray.origin, ray.direction()); }
};

} // namespace game

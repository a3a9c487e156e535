/*
 * Builds boxes around points and finds where rays meet them. A box is kept as its center and half
 * its size, while merging and hit tests work from its two ends. Merging treats the ends of both
 * boxes as points to enclose.
 */
#include "engine/scene/Bounds.h"

#include <algorithm>
#include <array>
#include <limits>

namespace game {

Bounds Bounds::of(std::span<const Vector3> points) {
    if (points.empty()) return {};
    Vector3 least = points[0], most = points[0];
    for (const Vector3& each : points) {
        least = Vector3::Min(least, each);
        most = Vector3::Max(most, each);
    }
    return {(least + most) / 2, (most - least) / 2};
}

Bounds Bounds::with(const Bounds& other) const {
    const Vector3 ends[] = {min(), max(), other.min(), other.max()};
    return of(ends);
}

std::array<Vector3, 8> Bounds::corners() const {
    std::array<Vector3, 8> all;
    for (int i = 0; i < 8; ++i) {
        // Each bit of i picks the side on one axis: 5 is 101 in binary, so high in x, low in y,
        // high in z.
        const Vector3 side{i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : -1.0f};
        all[i] = center + Vector3::Scale(extents, side);
    }
    return all;
}

std::optional<float> Bounds::hit(const Vector3& origin, const Vector3& direction) const {
    // Starting at 0 gives 0 from within and rules out boxes behind the origin, whose leaves turns
    // negative.
    float enters = 0, leaves = std::numeric_limits<float>::infinity();
    const Vector3 least = min(), most = max();
    for (float Vector3::*const axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        const float from = origin.*axis, way = direction.*axis;
        // Along this axis the ray never moves, so it must start between the sides; dividing by 0
        // could give NaN.
        if (way == 0) {
            if (from < least.*axis || from > most.*axis) return std::nullopt;
            continue;
        }
        // With sides at -1 and 1, from -5 and way 1 these are 4 and 6; a way of 2 halves both.
        const float a = (least.*axis - from) / way, b = (most.*axis - from) / way;
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
        if (enters > leaves) return std::nullopt;
    }
    return enters;
}

} // namespace game

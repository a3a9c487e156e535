/*
 * Turns a path into a chain of points with the distance walked up to each, so that at() can find a
 * place by distance and not by curve parameter. Bent lines are cut into short straight pieces
 * first.
 */
#include "engine/animation/Path.h"

#include <algorithm>

#include "core/generic/Exception.h"

namespace game {

// An open smooth path through 5 points stores 1 + 4 * 10 = 41 points.
constexpr int stepsPerPoint = 10; // of the bent lines

Path::Path(const std::vector<Vector3>& points, PathType type, bool closed) {
    if (points.empty()) throw ArgumentException("A path needs a point");
    const int count = static_cast<int>(points.size());
    add(points[0]);
    const auto addBent = [this](const auto& at) {
        for (int step = 1; step <= stepsPerPoint; ++step) add(at(static_cast<float>(step) / stepsPerPoint));
    };
    if (type == PathType::Linear) {
        for (int i = 1; i < count; ++i) add(points[i]);
        if (closed) add(points[0]);
    } else if (type == PathType::CatmullRom) {
        const auto point = [&](int i) {
            // The line needs a neighbour on both sides: a closed path wraps round, an open one
            // repeats its end points.
            return points[closed ? (i + count) % count : std::clamp(i, 0, count - 1)];
        };
        for (int i = 0; i < (closed ? count : count - 1); ++i) {
            const Vector3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
            addBent([&](float t) {
                return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
            });
        }
    } else {
        // Each curve begins where the last one ended: 7 points give two, from 0 and from 3. Points
        // that do not fill another curve are left out.
        for (int i = 0; i + 3 < count; i += 3) {
            const Vector3 a = points[i], b = points[i + 1], c = points[i + 2], d = points[i + 3];
            addBent([&](float t) {
                const float back = 1 - t;
                return back * back * (back * a + 3 * t * b) + t * t * (3 * back * c + t * d);
            });
        }
        if (closed) add(points[0]);
    }
}

void Path::add(const Vector3& point) {
    ways_.push_back(points_.empty() ? 0 : ways_.back() + Vector3::Distance(points_.back(), point));
    points_.push_back(point);
}

Vector3 Path::at(float part) const {
    const float way = part * length();
    // With distances 0, 3 and 10 the part 0.5 means 5, which is 2/7 between the last two points.
    // The distance found is greater than the one before it, so doubled points cause no division by
    // 0.
    const std::size_t next = std::ranges::upper_bound(ways_, way) - ways_.begin();
    if (next == 0) return points_.front();
    if (next == ways_.size()) return points_.back();
    const float from = ways_[next - 1];
    return Vector3::Lerp(points_[next - 1], points_[next], (way - from) / (ways_[next] - from));
}

} // namespace game

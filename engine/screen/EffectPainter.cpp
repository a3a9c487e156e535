/*
 * Turns particles and lines into quads whose corners are worked out in view space, so that they
 * face the camera. draw must set view_ and projection_ before drawParticles and drawLine read
 * them. All quads go through one batch, which is flushed after the last effect.
 */
#include "engine/screen/EffectPainter.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathHelper.h"
#include "engine/screen/Poses.h"
#include "engine/screen/Sparks.h"

namespace game {

void EffectPainter::draw(std::vector<const Renderer*> effects, const Matrix4& view,
                         const Matrix4& projection) {
    view_ = view;
    projection_ = projection;
    std::vector<std::pair<float, const Renderer*>> ordered;
    for (const Renderer* each : effects) {
        ordered.emplace_back(view.move(each->object()->position()).z, each);
    }
    // sortingOrder goes before distance: order 0 at depths 3 and 9 and order 1 at 20 are drawn as
    // 9, 3, 20. Equal ones keep the order they came in.
    std::ranges::stable_sort(ordered, [](const auto& a, const auto& b) {
        if (a.second->sortingOrder != b.second->sortingOrder) {
            return a.second->sortingOrder < b.second->sortingOrder;
        }
        return a.first > b.first;
    });
    for (const auto& [distance, effect] : ordered) {
        if (const auto* line = dynamic_cast<const Line*>(effect)) drawLine(*line);
        if (const auto* particles = dynamic_cast<const Particles*>(effect)) drawParticles(*particles);
    }
    batch_.flush();
}

void EffectPainter::drawParticles(const Particles& particles) {
    const QuadBatch::Look look = Sparks::lookOf(particles, textures_);
    const Matrix4 toView = view_ * Poses::world(*particles.object());
    const Vector2 size = Sparks::sizeOf(particles) * 0.5f;
    for (const Spark& each : Sparks::of(particles, particles.object()->scale())) {
        const Vector3 at = toView.move(each.place);
        // The offsets are added after the move into view space, so the object's turn and scale do
        // not act on them.
        const std::array<Vector3, 4> corners{
            at + Vector3(-size.x, -size.y, 0), at + Vector3(-size.x, size.y, 0),
            at + Vector3(size.x, size.y, 0), at + Vector3(size.x, -size.y, 0)};
        batch_.add(look, projection_, corners, QuadBatch::box({0, 0}, {1, 1}), each.color, each.color);
    }
}

// --- Lines ---

void EffectPainter::drawLine(const Line& line) {
    // Besides having no segment, an empty line would make size() - 1 below wrap round.
    if (line.points.size() < 2) return;
    const Matrix4 toView = line.inWorld ? view_ : view_ * Poses::world(*line.object());
    std::vector<Vector3> points;
    for (const Vector3& each : line.points) points.push_back(toView.move(each));
    const QuadBatch::Look look = Sparks::lookOf(line, textures_);
    const auto last = points.size() - 1;
    // Across the line and the way to the camera; at a corner between its two parts.
    const auto edge = [&](std::size_t i, float place) {
        // From the point before to the point after, cut off at the ends: of four points, the first
        // takes 0 to 1, the second 0 to 2.
        const Vector3 along = points[std::min(i + 1, last)] - points[i > 0 ? i - 1 : 0];
        const float width = MathHelper::Lerp(line.startWidth, line.endWidth, place);
        // The camera is the origin of view space, so the point itself is the way to it. Segments
        // that meet get the same edge there, which leaves no gap.
        return Vector3::Normalize(Vector3::Cross(along, points[i])) * (width / 2);
    };
    for (std::size_t i = 0; i < last; ++i) {
        // Goes by the number of points, not by length: of five points, the second segment covers
        // 0.25 to 0.5 of width, picture and colours.
        const float from = static_cast<float>(i) / static_cast<float>(last);
        const float to = static_cast<float>(i + 1) / static_cast<float>(last);
        const Vector3 begin = edge(i, from), end = edge(i + 1, to);
        const std::array<Vector3, 4> corners{points[i] - begin, points[i] + begin, points[i + 1] + end,
                                             points[i + 1] - end};
        batch_.add(look, projection_, corners, QuadBatch::box({from, 0}, {to, 1}), line.colors.at(from),
                   line.colors.at(to));
    }
}

} // namespace game

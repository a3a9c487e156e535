/*
 * Gives pictures their native and preferred sizes, sets the look of bare ones, and tests whether a
 * point hits a line. Sizes come from the texture; without one the size setters leave the rectangle
 * alone. Polyline::isHit walks its segments and asks distance for each.
 */
#include "engine/ui/Graphic.h"

#include <algorithm>

#include "engine/look/Look.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Graphic, Component, color, material, catchesPointer, caption)
AUTHORED(Image, Graphic, picture, style, sign, fill)
AUTHORED(RawImage, Graphic, texture, from, to)
AUTHORED(Polyline, Graphic, points, width, closed)

// --- Pictures ---

void Image::setNativeSize() {
    if (picture) Rect::of(*object()).setSize(Vector2(picture->width(), picture->height()));
}

LayoutSize Image::layoutWidth() {
    return {-1, picture ? static_cast<float>(picture->width()) : -1, -1};
}
LayoutSize Image::layoutHeight() {
    return {-1, picture ? static_cast<float>(picture->height()) : -1, -1};
}

void Image::bare() {
    Rect::of(*object()).setSizeDelta({48, 48});
    style = "slot";
    sign = Look::signOf(object()->name);
}

void RawImage::setNativeSize() {
    if (texture) Rect::of(*object()).setSize((to - from) * Vector2(texture->width(), texture->height()));
}

void RawImage::bare() {
    Rect::of(*object()).setSizeDelta({64, 64});
    color = {1, 1, 1, 0.3f};
}

// --- Lines ---

static float distance(Vector2 point, Vector2 from, Vector2 to) {
    const Vector2 way = to - from;
    const float length = Vector2::Dot(way, way);
    // The share of the way nearest the point, clamped to the segment's ends: from (0, 0) to (10,
    // 0), point (15, 3) gives 150 / 100, so 1. Two equal points would divide by zero.
    const float at = length > 0 ? std::clamp(Vector2::Dot(point - from, way) / length, 0.0f, 1.0f) : 0;
    return Vector2::Distance(point, from + way * at);
}

bool Polyline::isHit(Vector2 point) const {
    // Three points make two segments, or three when closed, the last wrapping to point 0. Without
    // points the loop never runs, so the modulo is safe from zero.
    for (std::size_t i = 0; i + 1 < points.size() + (closed ? 1 : 0); ++i) {
        if (distance(point, points[i], points[(i + 1) % points.size()]) <= width / 2) return true;
    }
    return false;
}

} // namespace game

/*
 * Converts between points of the screen and places on a canvas, and scales the canvas to the
 * screen. Only in World mode does a camera take part; otherwise both count in the same pixels.
 * Scaling starts in onEnable and is repeated whenever the screen changes its size.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Canvas, Component, mode, optional(camera), sortingOrder, reference)

Canvas* Canvas::of(const SceneObject& element) {
    return element.getInParents<Canvas>();
}

// Goes on to the top after a hit, so the last canvas found is the outermost.
Canvas* Canvas::rootOf(const SceneObject& element) {
    Canvas* root = nullptr;
    for (const SceneObject* at = &element; at; at = at->parent()) {
        if (auto* canvas = at->get<Canvas>()) root = canvas;
    }
    return root;
}

// --- On the screen ---

Camera* Canvas::seenBy() const {
    return camera ? camera.get() : Camera::current();
}

Vector2 Canvas::toScreen(const Vector3& place) const {
    const auto* eye = mode == Mode::World ? seenBy() : nullptr;
    return eye ? eye->toScreen(place) : place;
}

std::optional<Vector3> Canvas::fromScreen(Vector2 point, const SceneObject& plane) const {
    if (mode != Mode::World) return Vector3(point);
    const auto* eye = seenBy();
    if (!eye) return std::nullopt;
    const Ray ray = eye->ray(point);
    const Vector3 normal = plane.forward();
    // The ray meets the plane at distance / approach. With the plane 10 ahead and the ray along
    // its normal that is 10 / 1. An approach near 0 means a parallel ray, a negative quotient a
    // plane behind the camera; both give none.
    const float approach = Vector3::Dot(ray.direction(), normal);
    const float distance = Vector3::Dot(plane.position() - ray.origin, normal);
    if (std::abs(approach) < 1e-6f || distance / approach < 0) return std::nullopt;
    return ray.GetPoint(distance / approach);
}

std::optional<Vector2> Canvas::toLocal(Vector2 point, const SceneObject& element) {
    const Canvas* canvas = of(element);
    // Without a canvas the point itself is taken as the place.
    const std::optional<Vector3> place = canvas ? canvas->fromScreen(point, element) : Vector3(point);
    if (!place) return std::nullopt;
    return Vector2(element.toLocal(*place));
}

// --- Its size ---

void Canvas::onEnable() {
    if (reference.x <= 0 || reference.y <= 0 || mode == Mode::World) return;
    fit();
    listen(Screen::resized, [this] { fit(); });
}

void Canvas::fit() {
    const Vector2 screen(static_cast<float>(Screen::width()), static_cast<float>(Screen::height()));
    // A reference of 1280 x 720 on a screen of 1080 x 2400 is turned to 720 x 1280. The scale is
    // the smaller of 1.5 and 1.875, so the whole reference fits and height is left over.
    const bool turned = (screen.x > screen.y) != (reference.x > reference.y);
    const Vector2 made = turned ? Vector2(reference.y, reference.x) : reference;
    const float scale = std::min(screen.x / made.x, screen.y / made.y);
    object()->setLocalScale({scale, scale, 1});
    object()->touch(true);
}

void Canvas::bare() {
    Rect::of(*object()).place("left 0 right 0 top 0 bottom 0");
}

} // namespace game

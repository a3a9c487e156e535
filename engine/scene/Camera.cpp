/*
 * Keeps the list of active cameras and converts points between the world, the viewport and the
 * screen. View and projection carry a world point to the picture, and toWorld goes back through
 * the inverse of the projection and the object's own rotation and position. Screen conversions add
 * the viewport's place and the size in pixels on top of that. Enabling and disabling maintain the
 * list from which the current camera is chosen.
 */
#include "engine/scene/Camera.h"

#include <algorithm>
#include <numbers>

#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

std::function<Picture(Camera& camera, int32_t width, int32_t height)> Camera::photographer;
// With constinit both events are ready before any dynamic initializer runs, so static objects
// elsewhere can already use them.
constinit Event<Camera&> Camera::beforeDrawing;
constinit Event<Camera&> Camera::afterDrawing;

AUTHORED(Camera, Component, main, fieldOfView, orthographic, orthographicSize, nearPlane, farPlane, viewport,
         layers, order, clear, background, target, effects)
AUTHORED_RECORD(Camera::Viewport, x, y, width, height)
AUTHORED_RECORD(PostEffects, bloom, blur, depthOfField, focusDistance, aperture, focalLength, kernelSize)

// --- Which ones there are ---

static std::vector<Camera*> cameras; // that are active, in the order in which they became so

void Camera::onEnable() {
    cameras.push_back(this);
}
void Camera::onDisable() {
    std::erase(cameras, this);
}

std::vector<Camera*> Camera::all() {
    std::vector<Camera*> all = cameras;
    // Sorts a copy, so the list itself keeps the order of activation. Being stable, the sort
    // leaves cameras of equal order in that sequence.
    std::ranges::stable_sort(all, {}, &Camera::order);
    return all;
}

Camera* Camera::current() {
    const std::vector<Camera*> all = Camera::all();
    // The search runs in drawing order: of two marked cameras the one with the lower order wins.
    const auto marked = std::ranges::find(all, true, &Camera::main);
    if (marked != all.end()) return *marked;
    return all.empty() ? nullptr : all[0];
}

// --- How it sees ---

Vector2 Camera::pixels() const {
    const int32_t width = target ? target->width() : Screen::width();
    const int32_t height = target ? target->height() : Screen::height();
    return {static_cast<float>(width), static_cast<float>(height)};
}

float Camera::aspect() const {
    const Vector2 size = pixels();
    // Half the width of a 1920 by 1080 screen gives 960 / 1080, about 0.89.
    return size.x * viewport.width / (size.y * viewport.height);
}

Matrix4 Camera::projection() const {
    // An own projection is used as it is: field of view, planes and aspect no longer shape it.
    if (ownProjection_) return *ownProjection_;
    const float depth = farPlane - nearPlane;
    if (orthographic) {
        // With a size of 5 this is 0.2, so a point 5 above the middle lands at 1, the upper edge.
        const float up = 1 / orthographicSize;
        return {{{{up / aspect(), 0, 0, 0},
                  {0, up, 0, 0},
                  {0, 0, 2 / depth, -(farPlane + nearPlane) / depth},
                  {0, 0, 0, 1}}}};
    }
    // Dividing by 360 turns the full angle in degrees into half of it in radians: 60 gives tan
    // 30°, about 0.577, and up is about 1.73. The last row copies z into w, so dividing by it
    // shrinks what is far away; the third row sends the near plane to -1 and the far one to 1.
    const float up = 1 / std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    return {{{{up / aspect(), 0, 0, 0},
              {0, up, 0, 0},
              {0, 0, (farPlane + nearPlane) / depth, -2 * farPlane * nearPlane / depth},
              {0, 0, 1, 0}}}};
}

Matrix4 Camera::view() const {
    // The inverse of the object's pose, from rotation and position alone. Its scale stays out, and
    // toWorld leaves it out as well, so the two match.
    const Quaternion back = Quaternion::Inverse(object()->rotation());
    const Vector3 x = back * Vector3::right, y = back * Vector3::up, z = back * Vector3::forward;
    const Vector3 from = back * -object()->position();
    return {{{{x.x, y.x, z.x, from.x}, {x.y, y.y, z.y, from.y}, {x.z, y.z, z.z, from.z}, {0, 0, 0, 1}}}};
}

// --- Points ---

Vector3 Camera::toViewport(const Vector3& point) const {
    const Vector3 seen = view().move(point);
    const Vector3 drawn = projection().project(seen);
    // z is taken before projecting, since it has to be the distance ahead, not the depth between
    // the planes.
    return {(drawn.x + 1) / 2, (drawn.y + 1) / 2, seen.z};
}

Vector3 Camera::toWorld(const Vector3& at) const {
    // The way through the point, from plane to plane; its place on it follows from the distance.
    const Matrix4 back = projection().inverse();
    const Vector3 nearby = back.project({at.x * 2 - 1, at.y * 2 - 1, -1});
    const Vector3 away = back.project({at.x * 2 - 1, at.y * 2 - 1, 1});
    // Both points are in the camera's space, where z grows evenly along the way. With planes at
    // 0.3 and 1000, a distance of 0.3 gives 0 and 1000 gives 1; distances outside the planes fall
    // outside 0 to 1, hence the unclamped step.
    const float part = (at.z - nearby.z) / (away.z - nearby.z);
    return object()->position() + object()->rotation() * Vector3::LerpUnclamped(nearby, away, part);
}

Vector3 Camera::toScreen(const Vector3& point) const {
    const Vector3 at = toViewport(point);
    const Vector2 size = pixels();
    // With a viewport x and width of 0.5 on 800 pixels, the middle lies at (0.5 + 0.25) * 800 =
    // 600. screenToViewport undoes just this.
    return {(viewport.x + at.x * viewport.width) * size.x, (viewport.y + at.y * viewport.height) * size.y,
            at.z};
}
Vector3 Camera::screenToViewport(const Vector3& point) const {
    const Vector2 size = pixels();
    return {(point.x / size.x - viewport.x) / viewport.width,
            (point.y / size.y - viewport.y) / viewport.height, point.z};
}
Vector3 Camera::screenToWorld(const Vector3& point) const {
    return toWorld(screenToViewport(point));
}

Ray Camera::ray(const Vector2& point) const {
    // Begins on the near plane, and a second point one unit further ahead gives the direction
    // through the pixel.
    const Vector3 from = screenToWorld({point.x, point.y, nearPlane});
    return {from, screenToWorld({point.x, point.y, nearPlane + 1}) - from};
}

} // namespace game

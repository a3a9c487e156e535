#pragma once

#include "engine/scene/Camera.h"

// The part of the screen that a camera fills.
namespace game::CameraHelper {

constexpr Camera::Viewport DEFAULT_VIEWPORT{0, 0, 1, 1}; // all of it

inline void ResetViewportRect(Camera& camera) {
    camera.viewport = DEFAULT_VIEWPORT;
}
inline void SetViewportRect(Camera& camera, float x, float y, float w, float h) {
    camera.viewport = {x, y, w, h};
}

// The largest part with these proportions, in the middle of the screen.
Camera::Viewport RetainAspectRatio(float widthRatio, float heightRatio);
inline void RetainAspectRatio(Camera& camera, float widthRatio, float heightRatio) {
    camera.viewport = RetainAspectRatio(widthRatio, heightRatio);
}

} // namespace game::CameraHelper

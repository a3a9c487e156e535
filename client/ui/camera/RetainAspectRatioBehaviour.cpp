/*
 * Fits the camera's viewport to the proportions at start. The viewport is saved first, because
 * without replace the result is worked out from the saved one, and repeated calls would otherwise
 * shrink it further.
 */
#include "client/ui/camera/RetainAspectRatioBehaviour.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RetainAspectRatioBehaviour, Component, optional(camera), widthRatio, heightRatio, replace, leftScale)

void RetainAspectRatioBehaviour::DoReset() {
    SaveCameraViewport();
    RetainAspectRatio();
}

void RetainAspectRatioBehaviour::SaveCameraViewport() {
    if (camera) saved_ = camera->viewport;
}

void RetainAspectRatioBehaviour::RetainAspectRatio() {
    if (!camera) {
        camera = object()->get<Camera>();
        // DoReset() had no camera to save from, so it is done now, before the viewport changes.
        SaveCameraViewport();
    }
    if (!camera || IsRenderTargetTexture()) return;

    const Camera::Viewport whole = CameraHelper::RetainAspectRatio(widthRatio, heightRatio);
    if (replace) {
        camera->viewport = whole;
        return;
    }
    const float width = whole.width * saved_.width;
    // Scenes are made for just these places.
    float x = 2 * whole.x + whole.width * saved_.x;
    // With whole at x 0.1, width 0.8 and a full saved viewport, x is 0.2 and the picture ends at
    // the right edge; taking off 0.2 moves it to 0.
    if (leftScale && width < 1) x -= 1 - width;
    const float y = whole.height * saved_.y + whole.y / 2;
    camera->viewport = {x, y, width, whole.height * saved_.height};
}

} // namespace game

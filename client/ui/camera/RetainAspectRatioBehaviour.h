#pragma once

#include "client/ui/camera/CameraHelper.h"

namespace game {

// Keeps a camera's picture in fixed proportions. One that draws into a texture stays as it is.
class RetainAspectRatioBehaviour : public Component {
public:
    Ref<Camera> camera; // none for that of its object
    float widthRatio = 16;
    float heightRatio = 9;
    bool replace = true;    // takes the whole screen, else what the camera had when this began
    bool leftScale = false; // then the picture keeps to the left side of that, else to the right

    void onStart() override { DoReset(); }
    void DoReset();
    void SaveCameraViewport();
    void RetainAspectRatio();
    bool IsRenderTargetTexture() const { return camera && camera->target; }
    COMPONENT

private:
    Camera::Viewport saved_ = CameraHelper::DEFAULT_VIEWPORT;
};

} // namespace game

#pragma once

#include <vector>

#include "engine/scene/Camera.h"
#include "engine/scene/RenderTexture.h"
#include "engine/ui/Graphic.h"

namespace game {

// What some cameras see lies over the screen and fades away, so that one view turns into the next.
class CameraBlendingTransition : public Component {
public:
    // Mixes the pictures for so many seconds of game time. The cameras do not draw on the screen meanwhile:
    // their picture moves on with keepRenderingToRT, else it is a still one, and they are back after a frame.
    static void Show(const std::vector<Camera*>& cameras, float blendingDuation, bool keepRenderingToRT);

    void onDestroy() override { restore(); }
    COMPONENT

private:
    void redirect();
    void restore();
    void showPicture();
    Routine fade(float duration, bool keepRendering);

    std::vector<Ref<Camera>> cameras_;
    RenderTexture tex_{1024, 1024};
    Ref<RawImage> image_;
};

} // namespace game

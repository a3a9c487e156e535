/*
 * Works out the centred part of the screen that has the wanted proportions, as shares of the
 * screen.
 */
#include "client/ui/camera/CameraHelper.h"

#include "engine/device/Screen.h"

namespace game::CameraHelper {

Camera::Viewport RetainAspectRatio(float widthRatio, float heightRatio) {
    const float screen = static_cast<float>(Screen::width()) / static_cast<float>(Screen::height());
    // 2400 x 1080 for 16:9 gives 2.222 / 1.778 = 1.25: width 0.8, x 0.1, full height.
    const float wider = screen / (widthRatio / heightRatio);
    if (wider >= 1) return {(1 - 1 / wider) / 2, 0, 1 / wider, 1};
    return {0, (1 - wider) / 2, 1, wider};
}

} // namespace game::CameraHelper

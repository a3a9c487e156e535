/*
 * Looks twice a second at how the device is held and turns the screen to match, where the flags in
 * Screen allow it. Changes go through SetCurrentOrientation, which sets the screen and the
 * module's own record together and then raises the event. ForceOrientation stops or resumes the
 * looking by way of AutoRotateScreen.
 */
#include "client/platform/DeviceOrientationModule.h"

#include "engine/device/Device.h"
#include "engine/loop/FrameLoop.h"

namespace game {

constinit Event<ScreenOrientation> DeviceOrientationModule::OnScreenOrientationChanged;

static constexpr double ORIENTATION_CHECK_INTERVAL = 0.5; // seconds

static bool isAllowed(ScreenOrientation orientation) {
    switch (orientation) {
        case ScreenOrientation::Portrait:
            return Screen::rotatesToPortrait;
        case ScreenOrientation::PortraitUpsideDown:
            return Screen::rotatesToPortraitUpsideDown;
        case ScreenOrientation::LandscapeLeft:
            return Screen::rotatesToLandscapeLeft;
        case ScreenOrientation::LandscapeRight:
            return Screen::rotatesToLandscapeRight;
        // Any other value, such as Unknown, is refused, which leaves the screen as it was.
        default:
            return false;
    }
}

Routine DeviceOrientationModule::DoInit(TaskToken) {
    currentOrientation_ = Screen::orientation;
    nextOrientationCheckTime_ = FrameLoop::realTime() + 1;
    co_return;
}

void DeviceOrientationModule::onFrame() {
    if (!AutoRotateScreen || FrameLoop::realTime() < nextOrientationCheckTime_) return;
    if (isAllowed(Device::orientation)) SetCurrentOrientation(Device::orientation);
    nextOrientationCheckTime_ = FrameLoop::realTime() + ORIENTATION_CHECK_INTERVAL;
}

void DeviceOrientationModule::SetCurrentOrientation(ScreenOrientation orientation) {
    if (orientation == currentOrientation_) return;
    // Both are written before the event, so a listener that asks CurrentOrientation() gets the new
    // value.
    currentOrientation_ = Screen::orientation = orientation;
    OnScreenOrientationChanged(orientation);
}

void DeviceOrientationModule::ForceOrientation(ScreenOrientation orientation) {
    if (orientation == ScreenOrientation::Unknown) return;
    AutoRotateScreen = orientation == ScreenOrientation::AutoRotation;
    // AutoRotation itself is never set as an orientation: the next check in onFrame finds the real
    // one.
    if (!AutoRotateScreen) SetCurrentOrientation(orientation);
}

} // namespace game

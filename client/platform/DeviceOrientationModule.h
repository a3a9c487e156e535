#pragma once

#include "client/app/modules/ModuleBase.h"
#include "engine/device/Screen.h"

namespace game {

// Turns the screen as the device is held, as far as the program allows it.
class DeviceOrientationModule : public ModuleBase<DeviceOrientationModule> {
public:
    inline static bool AutoRotateScreen = true; // else it stays as it is

    static ScreenOrientation CurrentOrientation() { return currentOrientation_; }
    static void SetCurrentOrientation(ScreenOrientation orientation);
    // Keeps the screen so until AutoRotation is forced, which follows the device again.
    static void ForceOrientation(ScreenOrientation orientation);
    static Event<ScreenOrientation> OnScreenOrientationChanged;

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void onFrame() override;

private:
    inline static ScreenOrientation currentOrientation_ = ScreenOrientation::Unknown;
    double nextOrientationCheckTime_ = 0; // real time
};

} // namespace game

#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// The time of day, and how the player's device is: its battery and its way to the servers. A new minute
// refreshes it.
class DeviceStatusWidget : public Component {
public:
    Ref<Label> timelog;
    Ref<SceneObject> mobileNetwork, mobileBattery; // hidden where that makes no sense
    Ref<SceneObject> netLTE, netWIFI;
    Ref<Image> batteryBG, batteryBar; // red when it is nearly empty
    Ref<Image> batteryCharging;

    void onEnable() override;
    COMPONENT

private:
    Routine showEachMinute();
    void show();
};

} // namespace game

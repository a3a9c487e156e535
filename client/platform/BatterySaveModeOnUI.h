#pragma once

#include <vector>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// What is shown while the battery is saved: the time, the battery, the network, and a slider that leads back
// to the game.
class BatterySaveModeOnUI : public Component {
public:
    Ref<Label> timelog;
    Ref<SceneObject> netLTE, netWIFI;
    Ref<SceneObject> batteryRed, batteryNormal, batteryCharging;
    std::vector<Ref<SceneObject>> batteryBars; // in batteryNormal
    Ref<SceneObject> starParent;               // the way of the slider
    Ref<SceneObject> starObj;                  // its knob
    Ref<Graphic> brightControl;                // covers all that it darkens

    float getStarMoveDistance() const; // pixels of the screen that a finger has to go
    void setStarRate(float rate);      // how far it has come, up to 1
    void setBrightRate(float rate);    // 1 for full brightness

    void onFrame() override;
    COMPONENT

private:
    void showBattery() const;

    float frameCheck_ = 0; // seconds until it looks again
};

} // namespace game

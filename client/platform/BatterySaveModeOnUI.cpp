/*
 * Drives the battery saving screen: once a second it refreshes clock, network signs and battery,
 * while separate setters place the star and set the brightness.
 */
#include "client/platform/BatterySaveModeOnUI.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "engine/device/Device.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(BatterySaveModeOnUI, Component, timelog, netLTE, netWIFI, batteryRed, batteryNormal, batteryCharging,
         batteryBars, starParent, starObj, brightControl)

float BatterySaveModeOnUI::getStarMoveDistance() const {
    // A width of 1280 gives a scale of 1 and 640 gives 0.5, below which it does not fall.
    const float scale = std::max(0.5f, static_cast<float>(Screen::width()) / 1280);
    return scale * Rect::of(*starParent).size().x;
}

void BatterySaveModeOnUI::setStarRate(float rate) {
    Vector3 place = starObj->localPosition();
    // Rates 0, 0.5 and 1 give minus half the parent's width, 0 and plus half of it.
    place.x = (rate - 0.5f) * Rect::of(*starParent).size().x;
    starObj->setLocalPosition(place);
}

void BatterySaveModeOnUI::setBrightRate(float rate) {
    brightControl->color.a = std::clamp(1 - rate, 0.0f, 1.0f);
}

void BatterySaveModeOnUI::onFrame() {
    frameCheck_ -= FrameLoop::deltaTime();
    if (frameCheck_ >= 0) return;
    // Adds to the remainder instead of resetting it, so late frames do not make the clock drift:
    // -0.02 becomes 0.98.
    frameCheck_ += 1;
    timelog->setText(TimeUtil::Now().toLocal().text("HH : mm"));
    netLTE->setActive(Device::network == NetworkReach::ByCarrier);
    netWIFI->setActive(Device::network == NetworkReach::Locally);
    showBattery();
}

void BatterySaveModeOnUI::showBattery() const {
    const float level = Device::batteryLevel;
    batteryRed->setActive(level < 0.2f);
    batteryNormal->setActive(level >= 0.2f);
    // At a level of 0.5 the first two bars are lit; below 0.2 the bars are left as they were.
    for (std::size_t i = 0; i < batteryBars.size() && level >= 0.2f; ++i) {
        batteryBars[i]->setActive(level >= 0.2f * static_cast<float>(i + 1));
    }
    batteryCharging->setActive(Device::batteryStatus == BatteryStatus::Charging ||
                               Device::batteryStatus == BatteryStatus::Full);
}

} // namespace game

/*
 * Shows the clock, battery and kind of network, and refreshes them together from one endless
 * routine started when the widget is enabled.
 */
#include "client/hud/menu/DeviceStatusWidget.h"

#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Device.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DeviceStatusWidget, Component, timelog, mobileNetwork, mobileBattery, netLTE, netWIFI, batteryBG,
         batteryBar, batteryCharging)

void DeviceStatusWidget::onEnable() {
    // Only the network and battery groups depend on the build; the clock stays either way.
    const bool isMobile = !BuildSetting::currentSetting().HideUIsByPC;
    mobileNetwork->setActive(isMobile);
    mobileBattery->setActive(isMobile);
    start(showEachMinute());
}

Routine DeviceStatusWidget::showEachMinute() {
    for (;;) {
        show();
        // Waits for the rest of the minute: 10 seconds at 12:34:50, a full 60 at 12:35:00. A fixed
        // 60 seconds would keep the starting offset and show each minute late.
        co_await realSeconds(60 - TimeUtil::Now().toLocal().second());
    }
}

void DeviceStatusWidget::show() {
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    timelog->setText(format("{0:00} : {1:00}", now.hour(), now.minute()));
    // The limit is exclusive: 0.19 is red, 0.2 is not yet.
    const bool isLow = Device::batteryLevel < 0.2f;
    batteryBar->fill = Device::batteryLevel;
    batteryBG->color = batteryBar->color = isLow ? Color(1, 0, 0, 1) : Color(0.8f, 1, 0.2f, 1);
    batteryCharging->setEnabled(Device::batteryStatus == BatteryStatus::Charging ||
                                Device::batteryStatus == BatteryStatus::Full);
    // With neither kind of network both signs are hidden.
    netLTE->setActive(Device::network == NetworkReach::ByCarrier);
    netWIFI->setActive(Device::network == NetworkReach::Locally);
}

} // namespace game

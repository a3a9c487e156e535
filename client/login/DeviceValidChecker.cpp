/*
 * Warns once when the device lacks support for ASTC textures, then stores a mark in Preferences so
 * that later starts skip the check.
 */
#include "client/login/DeviceValidChecker.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/platform/services/FirebaseModule.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"

namespace game {

static Routine CheckASTC(Ref<LoginMessageWindow> messageWnd) {
    if (Device::supportsASTC) co_return;
    messageWnd->ShowErrorMsg(LocalStringMgr::GetBuiltInMsg("supportastcfail"));
    co_await until([=] { return !messageWnd || !messageWnd->object()->activeSelf(); });
    FirebaseModule::SetCrashCollectionEnabled(false); // all would be about this
}

Routine DeviceValidChecker::CheckDeviceValid(Ref<LoginMessageWindow> messageWnd) {
    constexpr const char* checked = "checkastcvalue";
    if (Preferences::number(checked) != 0) co_return;
    co_await CheckASTC(messageWnd);
    // Set only after the message is closed, so a player who quits while it is open sees it again.
    // Devices with ASTC get the mark too.
    Preferences::set(checked, int64_t{1});
    Preferences::save();
}

} // namespace game

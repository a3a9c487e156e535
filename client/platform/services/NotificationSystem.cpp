#include "client/platform/services/NotificationSystem.h"

#include "client/app/options/OptionManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalData.h"
#include "client/net/session/Session.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/FirebaseModule.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/device/ServiceKits.h"

namespace game {

using ClientSaveData::NotificationFCMRefreshVer;
using ClientSaveData::NotificationForcedFCMRecovery;
using ClientSaveData::NotificationRegFCMState;

namespace {

// When an update raises it, all devices join their topics anew.
constexpr int32_t refreshVersion = 240410;

bool isDue() {
    return !NotificationRegFCMState.get() || NotificationForcedFCMRecovery.get() ||
           NotificationFCMRefreshVer.get() != refreshVersion;
}

std::string baseTopic() {
    return VersionCheckModule::serverstatus().ServerInfo.getFCMTopic();
}
std::string topicOf(LanguageType language) {
    return baseTopic() + "_" + toText(language);
}
std::vector<std::string> getCurTopics() {
    return {baseTopic(), topicOf(LocalData::CurLanguage())};
}
std::vector<std::string> getLangAllTopics() {
    std::vector<std::string> topics;
    for (const LanguageType each : BuildSetting::currentSetting().GetSupportLanguages(Session::IsManager())) {
        topics.push_back(topicOf(each));
    }
    return topics;
}

} // namespace

std::string NotificationSystem::getPushToken() {
    return Instance ? Instance->curPushToken_ : "";
}
void NotificationSystem::optionControl(bool useNotification) {
    if (Instance) Instance->SetOption(useNotification);
}

Routine NotificationSystem::DoInit(TaskToken) {
    FirebaseModule::DebugLog("NotificationSystem DoInit");
    prevOption_ = OptionManager::options.notification.get() == 1;
    prevLang_ = LocalData::CurLanguage();
    listen(LocalData::onNationChanged, [this](LanguageType language) { ChangeLang(language); });
    FirebaseModule::AddTokenReceived([self = Ref(this)](const std::string& token) {
        FirebaseModule::DebugLog("NotificationSystem OnTokenReceived = "); // never the token itself
        if (self) self->OnTokenReceived(token);
    });
    FirebaseModule::AddMessageReceived(
        [](const auto&) { FirebaseModule::DebugLog("NotificationSystem OnMessageReceived"); });
    begin();
    co_return;
}
// The player is back at the title screen.
Routine NotificationSystem::ReInit() {
    FirebaseModule::DebugLog("NotificationSystem ReInit");
    if (isDue()) begin();
    co_return;
}

// Has the device forgotten by the service. As long as that fails, as when it is offline, messages would still
// come: each start tries it again. All else that is due waits until the player wants messages.
static Routine processDeleteToken() {
    FirebaseModule::DebugLog("NotificationSystem processDeleteToken");
    return FirebaseModule::DeleteTokenAsync([] {
        NotificationForcedFCMRecovery.set(false);
        NotificationFCMRefreshVer.set(0); // it is in no topic any more
    });
}

void NotificationSystem::begin() {
    work_.stop();
    if (!prevOption_) {
        if (NotificationForcedFCMRecovery.get()) work_ = startForLife(processDeleteToken());
        return;
    }
    startForLife(FirebaseModule::RequestPermissionAsync());
    work_ = startForLife(isDue() ? ChangeTopics() : processGetToken());
}

void NotificationSystem::SetOption(bool useNotification) {
    if (useNotification == prevOption_) return;
    prevOption_ = useNotification;
    NotificationForcedFCMRecovery.set(true);
    curPushToken_.clear();
    begin();
}

void NotificationSystem::ChangeLang(LanguageType language) {
    if (language == prevLang_) return;
    prevLang_ = language;
    if (!prevOption_) return; // he joins all anew once he wants to
    NotificationForcedFCMRecovery.set(true);
    begin();
}

// Gets a new token, with which the device has left all old topics, and joins the present ones. Without a
// token, as when it is offline, this is tried again later.
Routine NotificationSystem::ChangeTopics() {
    FirebaseModule::DebugLog("NotificationSystem ChangeTopics start");
    curPushToken_.clear();
    co_await FirebaseModule::DeleteTokenAsync();
    co_await processGetToken();
    if (curPushToken_.empty()) co_return;
    co_await FirebaseModule::UnsubscribeAsync(getLangAllTopics());
    co_await FirebaseModule::SubscribeAsync(getCurTopics());
    NotificationForcedFCMRecovery.set(false);
    NotificationFCMRefreshVer.set(refreshVersion);
}

Routine NotificationSystem::processGetToken() {
    FirebaseModule::DebugLog("NotificationSystem processGetToken");
    OnTokenReceived(co_await FirebaseModule::GetTokenAsync());
}

void NotificationSystem::OnTokenReceived(const std::string& token) {
    if (token.empty() || !prevOption_) return;
    curPushToken_ = token;
    if (NotificationRegFCMState.get()) return;
    NotificationRegFCMState.set(true);
    AdModuleMgr::eventOpenPushNotification();
    AdModuleMgr::eventLinkUninstallCheck_And(token);
}

} // namespace game

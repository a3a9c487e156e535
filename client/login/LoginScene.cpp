/*
 * Takes the app from its start to the character scenes. onCreate prepares the widgets and starts
 * modules without waiting; DoStart then awaits those it needs and calls Initialize, which checks
 * the version, starts the services, patches the files and at last shows the sign-in. Meanwhile the
 * scene listens to ModuleManager and passes progress to the patch window and errors to the message
 * window. Whether music is heard depends on a saved choice and a temporary mute, which RefreshBgm
 * combines.
 */
#include "client/login/LoginScene.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/options/OptionManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/sound/Soundtrack.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/data/DataModule.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/DeviceValidChecker.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/platform/AppHelper.h"
#include "client/platform/AppReviewMgr.h"
#include "client/platform/DeviceOrientationModule.h"
#include "client/platform/InputBridgeManager.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/PostEffectCtrl.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/FirebaseModule.h"
#include "client/platform/services/NotificationSystem.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/InAppMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "client/widgets/links/DeepLinkModule.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/BuildStage.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Desktop.h"
#include "engine/device/Screen.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginScene, UnifiedSceneBase, clientVersionObj, clientVersionText, messageWnd, patchWindow,
         Btn_TestChangeServer, tmp_serverStack, bgm2, patchBgmPre, patchBgmLoop)

LoginScene* LoginScene::instance() {
    return Scenes::find<LoginScene>();
}

void LoginScene::onCreate() {
    Screen::staysOn = true; // heroes also fight while nobody touches it
    ModuleManager::ClearError();
    AssetBundleModule::ForgetOutdated();
    messageWnd->object()->setActive(false);
    bgm2->setSelected(ClientSaveData::LoginBgm.get());
    // The callback flips the tab itself and saves the new state: pressed while off, it turns on
    // and SetBGM(true) runs.
    bgm2->callback = [this](TabMenu& pressed) {
        pressed.setSelected(!pressed.selected());
        SetBGM(pressed.selected());
    };
    GUIHelper::AddButtonHandler(clientVersionObj, [this] { deviceIDShow(); });
    clientVersionText->setText(VersionCheckModule::appVersion());
    GUIHelper::AddButtonHandler(Btn_TestChangeServer, [this] {
        if (testChangeServerClick_.click()) startForLife(ChangeServerStack());
    });
    InvalidateServerStack();
    // Nothing here waits for these modules. DoStart adds SoundPlayer and LoginModule again and
    // awaits them, as the steps after that rely on them.
    startForLife(ModuleManager::AddModule<DeviceOrientationModule>());
    startForLife(ModuleManager::AddModule<AudioListenerManager>());
    startForLife(ModuleManager::AddModule<DeepLinkModule>());
    startForLife(ModuleManager::AddModule<SoundPlayer>());
    startForLife(ModuleManager::AddModule<OptionManager>());
    startForLife(ModuleManager::AddModule<PostEffectCtrlManager>());
    startForLife(ModuleManager::AddModule<WithdrawalManager>());
    startForLife(ModuleManager::AddModule<WebPlatformClient>());
    startForLife(ModuleManager::AddModule<LoginModule>());
    startForLife(ModuleManager::AddModule<AdModuleMgr>());
    startForLife(ModuleManager::AddModule<AppReviewMgr>());
    startForLife(ModuleManager::AddModule<InputBridgeManager>());
    startForLife(ModuleManager::AddModule<PelandroMgr>());
}

// --- The start ---

Routine LoginScene::DoStart() {
    ModuleManager::ClearError();
    // Set before the modules below are added, so that their progress and errors reach this scene.
    ModuleManager::SetModuleEventHandler(this);
    ModuleManager::ReleaseModule<VersionCheckModule>(); // the operators may have changed something
    Screen::frameRate = 30;
    // The texts come first, since CheckDeviceValid takes its message from LocalStringMgr.
    co_await ModuleManager::AddModule<LocalStringMgr>();
    bgm2->object()->setActive(true); // its texts are there
    co_await DeviceValidChecker::CheckDeviceValid(messageWnd);
    co_await ModuleManager::AddModule<SoundPlayer>();
    co_await ModuleManager::AddModule<LoginModule>();
    // Has to follow SoundPlayer, without which RefreshBgm does not mute or unmute anything.
    RefreshBgm();
    co_await nextFrame();
    setSceneLoaded();
    AdModuleMgr::eventInstallDone();
    co_await Initialize();
}

Routine LoginScene::Initialize() {
    ModuleManager::ReleaseModule<DataModule>(); // the patch may bring other tables
    patchWindow->object()->setActive(true);
    co_await nextFrame();
    ModuleManager::ClearError();
    co_await ModuleManager::AddModule<VersionCheckModule>();
    clientVersionText->setText(VersionCheckModule::appVersion());
    // Without a finished version check neither the services nor the patch are started, and the
    // sign-in does not appear.
    if (!VersionCheckModule::Instance || !VersionCheckModule::Instance->Initialized()) {
        Logger::Log("!VersionCheckModule.Instance.Initialized. Stopping");
        co_return;
    }
    co_await ModuleManager::AddModule<FirebaseModule>();
    // Goes on at once where there is no module or the platform is not supported; else the
    // messaging service has to be ready first.
    co_await until([] {
        const FirebaseModule* const services = FirebaseModule::Instance;
        return !services || !FirebaseModule::SupportedPlatform() || services->isFCMInited();
    });
    co_await ModuleManager::AddModule<InAppMgr>();
    co_await ModuleManager::AddModule<ErrorReportModule>();
    const bool downloads = VersionCheckModule::datastatus(); // else all files are here
    if (downloads) co_await ModuleManager::AddModule<AssetBundleModule>();
    co_await ModuleManager::AddModule<NotificationSystem>();
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::AssetCheck);
    // If StartPatch yields false, the sign-in is not shown and the patch window is not destroyed
    // here.
    if (!co_await patchWindow->StartPatch({})) co_return;
    AdModuleMgr::eventPatchDone();
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::AssetDownloadDone);
    if (InAppMgr::Instance) InAppMgr::Instance->initStartIAP(); // the patch may sell other things
    showLogin();
}

// An edition may have a look of its own.
void LoginScene::showLogin() {
    patchWindow->object()->destroy();
    // The path of an own look is the common path, "_" and the text of the build stage. If no such
    // template is found, the common one is loaded.
    const std::string common = "Ui/LoginSceneUI", own = common + "_" + toText(BuildSetting::runtimeStage());
    loginSceneUI_ = LoadUI<LoginSceneUI>(Templates::find(own) ? own : common, object());
    startForLife(loginSceneUI_->Show());
}

Routine LoginScene::MoveToNextScene() {
    co_await nextFrame();
    // DoStart has set 30 frames per second for this scene; the option for the refresh rate takes
    // over now.
    OptionManager::options.refreshRate.Apply();
    // Undoes a mute by RefreshBgm, so that music switched off for the sign-in does not stay off in
    // the next scene.
    SoundPlayer::Instance->MuteMusic(false);
    SoundPlayer::Instance->MuteSoundVoice(false);
    loginSceneUI_->object()->setActive(false);
    const auto characters = LoginModule::Instance->teamList();
    // A missing list counts like an empty one: both lead to the creation of a character.
    const bool isNew = !characters || characters->Count() == 0;
    SceneLoader::Load(isNew ? SceneType::CreateScene : SceneType::SelectScene);
}

// --- Music ---

void LoginScene::SetBGM(bool val) {
    ClientSaveData::LoginBgm.set(val);
    RefreshBgm();
    SoundPlayer* const sounds = SoundPlayer::Instance;
    // Lifting the mute is not enough when no track is running, so the sound track is resumed.
    if (sounds && val && !sounds->IsPlayingMusic()) sounds->continueSoundTrack();
}
void LoginScene::SetMuteBGM(bool val) {
    // Not saved, unlike LoginBgm. With LoginBgm on, SetMuteBGM(true) silences the music and
    // SetMuteBGM(false) brings it back; with LoginBgm off, both leave it silent.
    bgmMuted_ = val;
    RefreshBgm();
}
void LoginScene::RefreshBgm() const {
    const bool mute = !ClientSaveData::LoginBgm.get() || bgmMuted_;
    if (!SoundPlayer::Instance) return;
    SoundPlayer::Instance->MuteMusic(mute);
    SoundPlayer::Instance->MuteSoundVoice(mute);
}

void LoginScene::resetPlayBgmTrack() {
    // The clips are given in order, the lead-in before the loop, since lastClipLoop is about the
    // last one.
    Soundtrack::PlaySoundTrack("Intro", Soundtrack::Clips{patchBgmPre, patchBgmLoop}, false).lastClipLoop =
        true;
}

// --- What the modules tell ---

void LoginScene::OnPreload(ModuleBase<>& module) {
    // showLogin destroys the patch window, while modules may still report after that.
    if (patchWindow) patchWindow->OnPreload(module);
}
void LoginScene::OnPostload(ModuleBase<>& module) {
    if (patchWindow) patchWindow->OnPostload(module);
}
void LoginScene::OnLog(const std::string& log) {
    if (patchWindow) patchWindow->OnLog(log);
}

static void carryOut(ErrorNextAction action) {
    switch (action) {
        case ErrorNextAction::ReloadLoginScene:
            return SceneLoader::Load(SceneType::LoginScene);
        case ErrorNextAction::GotoAppMarket:
            PlatformUtil::OpenUpdatePage();
            return SceneLoader::Load(SceneType::LoginScene); // who comes back without it may try again
        case ErrorNextAction::QuitApp:
            return AppHelper::Quit();
        case ErrorNextAction::None:
            return;
    }
}

void LoginScene::OnError(const std::string& errorType, const std::string& error, ErrorNextAction nextAction) {
    // The flag that the message window passes is ignored: the action is the same for both values.
    const auto next = [nextAction](bool) { carryOut(nextAction); };
    // For "OperationMsg" the error goes to ShowErrorMsg, which CheckASTC also gives finished text;
    // other types go to ShowError.
    if (errorType == "OperationMsg") {
        messageWnd->ShowErrorMsg(error, next);
    } else {
        messageWnd->ShowError(error, next);
    }
}

// --- For testers and the support ---

void LoginScene::deviceIDShow() {
    constexpr uint32_t patience = 6; // seconds from the first tap on
    constexpr int32_t taps = 10;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // Zero means that no count is running. With the first tap at 100, a tenth at 105 still copies
    // the id, while a tap at 106 only resets the count and is not counted itself.
    if (deviceCheckStartUsec_ != 0 && now - deviceCheckStartUsec_ >= patience) {
        deviceCheckStartUsec_ = 0;
        deviceCheckCount_ = 0;
        return;
    }
    if (deviceCheckCount_ == 0) deviceCheckStartUsec_ = now;
    if (++deviceCheckCount_ < taps) return;
    deviceCheckStartUsec_ = 0;
    deviceCheckCount_ = 0;
    Clipboard::get().setText(PlatformUtil::deviceId());
    Toast::ShowMsg(Toast::Key("clipboardcopied"));
}

void LoginScene::InvalidateServerStack() {
    // Relies on the order of BuildStage: the button is hidden for a stage that comes after BREK.
    const bool isForTests = BuildSetting::runtimeStage() <= BuildStage::BREK;
    Btn_TestChangeServer->object()->setActive(isForTests);
    const std::string group = VersionCheckModule::serverGroup_Test();
    tmp_serverStack->setText(group.empty() ? "ChangeServerGroup" : group);
}

Routine LoginScene::ChangeServerStack() {
    const Ref<VersionCheckModule> versions = VersionCheckModule::Instance;
    if (!versions) co_return;
    co_await versions->ShowServerListAll({});
    co_await versions->LoadServerStatus({});
    // The label is read again, since the group may have changed in between.
    InvalidateServerStack();
}

} // namespace game

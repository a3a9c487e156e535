/*
 * Takes a developer from a field's scene through the start of the client and a guest sign-in to a
 * battle in that field. DoStart runs the stages in order: modules, sign-in, character, and last
 * the way to the field. Meanwhile LoginModule and the module manager report back to this object,
 * which shows the progress or an error. Much of it waits over many frames, so callbacks hold a Ref
 * and check that the object still exists. The way ends in InitTest, or in Release where another
 * scene takes over.
 */
#include "client/tools/start/TestConnectWindow.h"

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/app/options/OptionManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/data/DataModule.h"
#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/ReconnectWindow.h"
#include "client/net/login/LogInProcess_SelectTeam.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/platform/AppReviewMgr.h"
#include "client/platform/InputBridgeManager.h"
#include "client/platform/PostEffectCtrl.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/FirebaseModule.h"
#include "client/platform/services/NotificationSystem.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/InAppMgr.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/TestSelectWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WidgetWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

TestConnectWindow* TestConnectWindow::Show(BattleStage* battleStage) {
    const BattleSceneParam* const battle = battleStage ? battleStage->sceneParam() : nullptr;
    if (LogInWindow::instance || (battle && battle->battleType() == BattleType::Test)) return nullptr;
    SceneObject* const object = SceneObject::create("TestConnectWindow");
    // The routines belong to this object and go on while scenes change, so it must outlive the one
    // it was made in.
    object->keepAcrossScenes();
    inst = object->add<TestConnectWindow>();
    if (battleStage) inst->fieldId_ = battleStage->fieldId; // the stage goes with its scene
    return inst;
}

bool TestConnectWindow::CheckReconnectable() {
    // The order matters: the module is tested before its team is read.
    return Session::teamId() != 0 && LoginModule::Instance && LoginModule::Instance->selectedTeamInfo();
}

Routine TestConnectWindow::DoStart() {
    const TaskToken taskToken{.isCanceled = [self = Ref(this)] { return !self; }};
    // Set before the first module is added, so that errors from any of them arrive here.
    ModuleManager::SetModuleEventHandler(this);
    co_await InitializeModules(taskToken);
    // Without an initialised version check the start ends here, before any sign-in.
    if (!VersionCheckModule::Instance || !VersionCheckModule::Instance->Initialized()) co_return;
    // What follows uses LoginModule::Instance without a check, so the modules have to be ready
    // first.
    co_await until(ModuleManager::Initialized);
    CreateLogInWindow();
    if (InAppMgr::Instance) InAppMgr::Instance->initStartIAP();
    LoginModule::Instance->RegisterEventHandler(this);
    loginFlow_ = std::make_shared<LoginFlow>(*LoginModule::Instance);
    loginFlow_->OnException<std::exception>([self = Ref(this)](const std::exception& e) {
        if (self) self->OnException(e);
    });
    loginFlow_->SelectLogin(AccountType::Guest);
    loginFlow_->SetContinueLoginProcess();
    // A sign-in that gives false ends the routine; no character is looked for.
    if (co_await loginFlow_->StartLogin()) co_await SelectTeam(taskToken);
}

// --- The client ---

template <class... Modules>
static Routine add(TaskToken taskToken) {
    using Add = Routine (*)(TaskToken);
    // Each module is awaited before the next is begun, so the order of the names is the order of
    // the start.
    for (const Add each : {Add(ModuleManager::AddModule<Modules>)...}) co_await each(taskToken);
}

Routine TestConnectWindow::InitializeModules(TaskToken taskToken) {
    // These come first, as the version check decides whether files must be downloaded at all, and
    // so whether the bundle module is needed.
    co_await add<VersionCheckModule, ErrorReportModule>(taskToken);
    const bool downloads = VersionCheckModule::datastatus(); // else all files are here
    if (downloads) co_await add<AssetBundleModule>(taskToken);
    co_await add<LocalStringMgr, LocalData, FirebaseModule, SoundPlayer, OptionManager, PostEffectCtrlManager,
                 WithdrawalManager, LoginModule, InAppMgr, WebPlatformClient, AdModuleMgr, AppReviewMgr,
                 InputBridgeManager, DataModule, PelandroMgr>(taskToken);
    // The essential files are awaited before the default modules are added.
    if (downloads && AssetBundleModule::Instance)
        co_await AssetBundleModule::Instance->DownloadAssetBundles(AssetDownloadOption::Essencial, taskToken);
    co_await ModuleManager::AddDefaultModules(taskToken);
    co_await add<NotificationSystem>(taskToken);
}

void TestConnectWindow::OnError(const std::string&, const std::string& error, ErrorNextAction) {
    fail(error);
}
void TestConnectWindow::OnException(const std::exception& e) {
    fail(e.what());
}
void TestConnectWindow::fail(const std::string& error) {
    closeLoginWindow();
    // After a refusal OnProcessError has already shown its own message, so no second one is
    // opened.
    if (!isRefused_) MessageWindow::ShowOk("errormsgs", error);
}

// --- How far it is ---

// Shows the window of a lost connection, without what seeks the connection again.
void TestConnectWindow::CreateLogInWindow() {
    auto* const layout = LoadUI<ReconnectWindow>("Ui/ReconnectWindow");
    if (!layout) return;
    layout->setEnabled(false);
    layout->outputText->label()->setText("Guest");
    // It sits on the same object as the layout, so destroying that object closes both.
    loginWindow_ = layout->object()->get<LogInWindow>();
    loginWindow_->Show();
}
void TestConnectWindow::closeLoginWindow() {
    // Both fail and letGo come here, so the window may be gone already.
    if (loginWindow_) loginWindow_->object()->destroy();
}
void TestConnectWindow::OnProcessStatus(const std::string& status) {
    if (loginWindow_) loginWindow_->tmp_msg->setText(status);
}

// --- The sign-in ---

void TestConnectWindow::OnProcessResultSet(const LoginStep& step) {
    // This test also proves the type that the cast below relies on.
    if (step.Idx() != LoginStep::StepIdx::User) return;
    const auto& servers = *static_cast<const LoginStep::User&>(step).gameServerList;
    const int32_t last = LoginStep::User::selectedGameServerIdx();
    // Compares the servers' own numbers, not their places in the list. If the last was 3 and the
    // list holds 1 and 3, 3 is taken without asking; with 1 and 2 the developer has to choose.
    const bool isThere =
        std::ranges::any_of(servers, [=](const auto& server) { return server && server->idx == last; });
    if (isThere) {
        loginFlow_->SelectGameServer(last);
    } else {
        // This callback cannot wait, so the question runs as a routine of its own. It takes the
        // list by value, as the step may be gone before an answer comes.
        startForLife(ShowSelectGameServerWindow(servers));
    }
}

Routine TestConnectWindow::ShowSelectGameServerWindow(Servers userGameServerList) {
    std::vector<TestSelectWindow::Option<int32_t>> options;
    for (const auto& server : userGameServerList) {
        if (server) options.push_back({toText(server->idx), server->idx});
    }
    // Shared, because the callback writes the choice and this routine reads it after the window.
    const auto chosen = std::make_shared<int32_t>(-1);
    co_await TestSelectWindow::Show<int32_t>("", options, [=](const int32_t& idx) { *chosen = idx; });
    if (options.empty()) {
        loginFlow_->Destory(); // nobody could ever choose
        co_return fail("server.none");
    }
    // Remembered, so that the next sign-in finds this server by itself if it is on the list.
    LoginStep::User::setSelectedGameServerIdx(*chosen);
    loginFlow_->SelectGameServer(*chosen);
}

// Whoever is still registered would answer the next sign-in, too.
bool TestConnectWindow::OnProcessError(const ErrorInfo& error) {
    // Set before the message is shown, so that fail stays silent from here on.
    isRefused_ = true;
    // Runs only when the message is answered. This object may be gone by then, but the title is
    // loaded all the same.
    const auto leave = [self = Ref(this)](auto) {
        if (self) self->Release();
        SceneLoader::Load(SceneType::LoginScene);
    };
    MessageWindow::ShowOk("errormsgs", error.err, leave, {error.errArg});
    return true;
}

// --- The character ---

Routine TestConnectWindow::SelectTeam(TaskToken taskToken) {
    LoginModule& login = *LoginModule::Instance;
    if (loginWindow_) loginWindow_->Show();
    if (InAppMgr::purchases.HasVoidedPurchase()) {
        if (loginWindow_) loginWindow_->Hide();
        co_await ShowPurchaseInfoWindow();
    }
    // The list may be missing, or hold nobody who has played. Both lead to the creation of a
    // character, and the test ends there.
    const auto last = login.teamList() ? login.teamList()->lastLoggedInTeam() : nullptr;
    if (!last) {
        Release();
        co_return SceneLoader::Load(SceneType::CreateScene);
    }
    const auto selection = std::make_shared<LogInProcess_SelectTeam>(last->teamId);
    selection->onCompleted = &LoginStep::SelectedTeamInfo::play; // before more comes for him
    co_await login.Process2(selection, taskToken);
    co_await InitTest();
}

// Money was taken back: first the player sees for what. A field alone has no windows yet.
Routine TestConnectWindow::ShowPurchaseInfoWindow() {
    if (!WindowManager::instance()) Templates::make<WindowManager>("Ui/WindowManager", nullptr);
    const Ref<WidgetWindow> window = leadTo({"PurchaseInfoWindow"}, false);
    // Also goes on at once if no window could be opened; otherwise it waits until the window is
    // closed or hidden.
    co_await until([=] { return !window || !window->isActive(); });
    WindowManager::Destroy(); // the game brings its own
}

// The client follows the server by itself, first to where the character was last. From there each kind of
// battle has a way of its own.
Routine TestConnectWindow::InitTest() {
    constexpr double patience = 30; // seconds, as a dungeon may need other players
    // The handlers go first, but the object stays, since it carries the waiting below.
    letGo();
    co_await until([] { return CurrentBattle::hero() != nullptr; });
    const FieldData* const field = Data::FieldTable()->Get(fieldId_);
    // Stays null if the field is unknown or the character is already there; then nothing is left
    // to do but destroy this object.
    BattleSceneParam* const battle = field && CurrentBattle::getFieldId() != fieldId_
                                         ? BattleController::createSceneParam(field->type)
                                         : nullptr;
    if (battle) {
        battle->object()->setParent(object());
        const Running way = startForLife(battle->initTest(fieldId_));
        const double end = FrameLoop::time() + patience;
        // Ends when the way is done or the time is up. A way that still runs afterwards therefore
        // means that the time ran out, and that is what the warning tells.
        co_await until([=] { return !way || FrameLoop::time() > end; });
        if (way) Logger::Warning("There is no way to " + fieldId_);
    }
    object()->destroy();
}

// Unlike Release it keeps the object, which InitTest still needs for its waiting.
void TestConnectWindow::letGo() {
    ModuleManager::SetEventHandler(nullptr);
    if (LoginModule::Instance) LoginModule::Instance->UnregisterEventHandler(this);
    closeLoginWindow();
}
void TestConnectWindow::Release() {
    letGo();
    object()->destroy();
}

} // namespace game

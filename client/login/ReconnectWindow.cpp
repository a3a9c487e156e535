#include "client/login/ReconnectWindow.h"

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/app/modules/ModuleException.h"
#include "client/battle/scenes/KnownResult.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/LoginScene.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/modes/WaitAgain.h"
#include "client/net/login/LogInProcess_SelectTeam.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/MailStock.h"
#include "client/platform/BatterySaver.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ReconnectWindow, Component, outputText)

[[maybe_unused]] static const int listening = GameClient::connectionLost.add([] {
    if (LoginModule::Instance) ReconnectWindow::Show();
});

// --- Whether there is somebody to bring back ---

bool ReconnectWindow::CheckReconnectable() {
    const Session* const session = Session::instance();
    return session && !session->KickFromServer && Session::teamId() != 0 && LoginModule::Instance &&
           LoginModule::Instance->selectedTeamInfo();
}

// Tells the reason at the title screen, in a window: a toast would be over before he looks.
static Routine tellWhy(const char* reason) {
    co_await until([] { return LoginScene::instance() && Scenes::find<LoginSceneUI>(); });
    LoginScene::instance()->messageWnd->ShowError(reason, {});
}

static void endAtTitle() {
    SceneLoader::Load(SceneType::LoginScene);
    Session* const session = Session::instance();
    const bool isElsewhere = session && std::exchange(session->KickFromServer, false);
    if (LoginModule* const login = LoginModule::Instance)
        login->startForLife(tellWhy(isElsewhere ? "disconnectbyduplicated" : "disconnected"));
}

bool ReconnectWindow::Show() {
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    if (LogInWindow::instance) return false;
    if (!CheckReconnectable()) {
        endAtTitle();
        return false;
    }
    auto* const window = LoadUI<ReconnectWindow>("Ui/ReconnectWindow");
    if (!window) return false;
    const auto account = LoginModule::Instance->platformSvr_AuthAccount();
    window->Init({account->accountType_start, account->userNid, LoginStep::User::selectedGameServerIdx()});
    return true;
}

// Stops a battle that is still loading. It would connect by itself and disturb the sign-in.
static void giveUpLoading() {
    if (auto* const screen = Scenes::find<LoadingUI>()) screen->giveUpBattle();
    BattleScene* const battle = BattleScene::instance(); // on the same map it loads without that screen
    if (battle && !WorldProxy::instance()) battle->destroy(true);
    BattleStageSelector::stop(); // it would begin the one that was named in the same moment
    BattleStageSelector::fieldId.clear();
}

// Where the player is or, while he loads, is on his way to. Null for nowhere.
static const FieldData* whereabouts() {
    if (const FieldData* const present = CurrentBattle::getFieldData()) return present;
    if (!BattleStageSelector::fieldId.empty()) return Data::FieldTable()->Get(BattleStageSelector::fieldId);
    return Scenes::find<LoadingUI>() ? LoadingUI::LoadingFieldData : nullptr; // the server lets him in next
}

// Tells the player, once he is back in a field, that his battle has gone on without him.
static void tellLostBattle() {
    const FieldData* const lost = whereabouts();
    if (!lost || lost->isField() || KnownResult::isThere) return;
    if (!CurrentBattle::getFieldData() && isAnythingDoneWhenBack()) return; // as he waits for one again
    doWhenBack([] {
        if (CurrentBattle::isInField()) Toast::ShowMsg(hint("reconnect.battlelost"));
    });
}

void ReconnectWindow::Init(const Lost& lost) {
    lost_ = lost;
    tellLostBattle();
    giveUpLoading();
    object()->keepAcrossScenes();
    listen(SceneLoader::asked, [this](SceneType scene) { // there the player signs in himself
        if (scene == SceneType::LoginScene) object()->destroy();
    });
    loginWindow_ = object()->get<LogInWindow>();
    loginWindow_->Show();
    startForLife(StartReconnect(initialDelay));
}

// What comes after it, the way into the field, is not its own: to stop that would leave him outside.
void ReconnectWindow::endSignIn() {
    if (!std::exchange(signsIn_, false)) return;
    if (loginFlow_) loginFlow_->Destory();
    if (!LoginModule::Instance) return;
    LoginModule::Instance->UnregisterEventHandler(this);
    LoginModule::Instance->ClearCancelProcess();
}

// --- An attempt ---

Routine ReconnectWindow::StartReconnect(float delay) {
    if (!std::exchange(signsIn_, true)) LoginModule::Instance->RegisterEventHandler(this);
    LoginModule::Instance->CloseConnections();
    co_await realSeconds(delay); // the lost battle may have stopped the game's time
    loginFlow_ = std::make_shared<LoginFlow>(*LoginModule::Instance);
    registerHandlers();
    loginFlow_->SelectLogin(lost_.accountType);
    loginFlow_->SelectPGSUserNid(toText(lost_.userNid));
    loginFlow_->SetContinueLoginProcess();
    if (co_await loginFlow_->StartLogin()) co_await SelectCharacter();
}

void ReconnectWindow::registerHandlers() {
    LoginFlow& flow = *loginFlow_;
    flow.OnException<OperationCanceledException>([this](const auto&) { GoToLoginScene(); });
    // Another attempt would find no account, and begin a new one: a guest's key has gone.
    flow.OnException<LoginWithdrawalException>([this](const auto& e) {
        if (WithdrawalManager::Instance) WithdrawalManager::Instance->setWithdrawalInfo(e.withdrawalInfo);
        GoToLoginScene();
    });
    flow.OnException<LoginPlatformException>(
        [this](const auto& e) { processPlatformLoginFail(e.errorType, e.errDetail, e.errorArg); });
    flow.OnException<LoginFatalException>([this](const auto&) { GoToLoginScene(); });
    flow.OnException<ModuleException>([this](const auto&) { GoToLoginScene(); });
    flow.OnException<std::exception>(
        [this](const auto& e) { processPlatformLoginFail(LoginErrorType::Unknown, e.what(), ""); });
}

void ReconnectWindow::OnProcessResultSet(const LoginStep& step) {
    if (step.Idx() == LoginStep::StepIdx::User) SelectGameServer(static_cast<const LoginStep::User&>(step));
}

void ReconnectWindow::SelectGameServer(const LoginStep::User& user) {
    const bool isFree = std::ranges::any_of(*user.gameServerList, [this](const auto& server) {
        return server && server->idx == lost_.gameServerIdx && server->IsAvailableFreely();
    });
    if (!isFree) return GoToLoginScene();
    loginFlow_->SelectGameServer(lost_.gameServerIdx);
}

// Gives the player his character again. Only then the server says in which field it is.
static void comeBack(const LoginStep::SelectedTeamInfo& chosen) {
    Toast::SkipToast(); // which asks whether his line is slow, and would hide what he reads once he is back
    chosen.play();
    MailStock::ClearMails(); // he may have emptied them, and only the answer was lost
    WindowManager::Invalidate();
}

Routine ReconnectWindow::SelectCharacter() {
    try {
        const auto last = LoginModule::Instance->teamList()->lastLoggedInTeam();
        if (!last) throw Exception("character.notfound");
        const auto selection = std::make_shared<LogInProcess_SelectTeam>(last->teamId);
        selection->onCompleted = comeBack;
        co_await LoginModule::Instance->Process2(selection, TaskToken());
        endSignIn();
        object()->destroy();
    } catch (const LoginPlatformException& e) {
        processPlatformLoginFail(e.errorType, e.errDetail, e.errorArg);
    } catch (const std::exception& e) {
        processPlatformLoginFail(LoginErrorType::Unknown, e.what(), "");
    }
}

// --- What goes wrong ---

// Whether the sign-in was refused until the player has been at the title screen: only there he can update a
// game that is too old, and only from there pay again for what was refunded.
static bool needsTitle(const std::string& key) {
    return key == "signin.otherdata" || key == "signin.otherversion" || key == "has_voided_purchase";
}

void ReconnectWindow::processPlatformLoginFail(LoginErrorType errType, const std::string& key,
                                               const std::string& arg) {
    if (!CheckReconnectable()) return endAtTitle(); // meanwhile he has signed in elsewhere
    const bool isFinal =
        errType == LoginErrorType::OperationMsg || errType == LoginErrorType::Inspect || needsTitle(key);
    if (!isFinal && retryRemainCount_-- > 0) {
        startForLife(StartReconnect(retryInterval));
    } else {
        startForLife(giveUp(errType, key, arg));
    }
}

// Ends the reconnection with a message. From now on the player has to sign in himself.
Routine ReconnectWindow::giveUp(LoginErrorType errType, std::string key, std::string arg) {
    LoginSceneUI::forgetAccount();
    loginWindow_->Hide();
    const bool isClosed = errType == LoginErrorType::OperationMsg || errType == LoginErrorType::Inspect;
    if (isClosed && !key.empty()) {
        MessageWindow::ShowOkMsg(key);
    } else {
        const std::string usual = isClosed ? "signin.closed" : toText(errType);
        MessageWindow::ShowOk("errormsgs", key.empty() ? usual : key, {}, {arg});
    }
    co_await until([] { return !MessageWindow::isMessageWindowActive(); }); // however he closes it
    GoToLoginScene();
}

void ReconnectWindow::GoToLoginScene() {
    SceneLoader::Load(SceneType::LoginScene);
}

// --- What the player reads ---

void ReconnectWindow::OnProcessStatus(const std::string& status) {
    loginWindow_->tmp_msg->setText(status);
}

void ReconnectWindow::onFrame() {
    retrycheckTime_ -= FrameLoop::deltaTime();
    if (retrycheckTime_ > 0) return;
    retrycheckTime_ += 1;
    const int32_t attempt = std::min(retryCount, retryCount - retryRemainCount_ + 1);
    outputText->setDefault();
    outputText->addString(format("({0}/{1}){2}", attempt, retryCount, std::string(dotNum_, '.')));
    dotNum_ = dotNum_ > 1 ? dotNum_ - 1 : 3;
}

} // namespace game

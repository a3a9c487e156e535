/*
 * Drives the login screen as a loop: onFrame opens the title or withdrawal panel once no panel is
 * open, readyToLoginFlow_ is set and no login message is showing. StartLoginFlow clears that flag
 * and runs a LoginFlow, whose steps come back through OnProcessResultSet and the OnLoginSceneWork
 * handler and open what asks the player. OnLoginFlowComplete drops the flow; after a failure the
 * flag is set again, which closes the loop, while after a success it stays clear. ClientSaveData
 * carries the chosen account from one round to the next.
 */
#include "client/login/panels/LoginSceneUI.h"

#include <algorithm>

#include "client/app/log/LogWriter.h"
#include "client/app/log/MYLOG.h"
#include "client/app/options/EulaWindow.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/LogInWindow.h"
#include "client/login/LoginScene.h"
#include "client/login/panels/LoginGuestInfoPopUp.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/session/Session.h"
#include "client/platform/AppHelper.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/platform/signin/LoginPlatformManager.h"
#include "client/ui/buttons/BackButtonHandler.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginSceneUI, Component, tmp_status, connecting, loginUI_Title, loginUI_Platform,
         loginUI_SelectGameServer, loginUI_Withdrawal, pgsListWindow, nationWindow, btnChangeLanguage,
         optional(btnChangeLanguageMiddle))

void LoginSceneUI::onCreate() {
    connecting->setActive(false);
    pgsListWindow->object()->setActive(false);
    pgsListWindow->selectPGSUserNid = [this](const std::string& userNid) {
        if (loginFlow_) loginFlow_->SelectPGSUserNid(userNid);
    };
    pgsListWindow->pgsWindowClose = [this] { closePGSListWindow(); };
    HideAllUI();
    const auto languages = BuildSetting::currentSetting().GetSupportLanguages(Session::IsManager());
    btnChangeLanguage->object()->setActive(languages.size() > 1);
    SetActiveBtnChangeLanguageMiddle(true);
    if (LoginModule::Instance) LoginModule::Instance->RegisterEventHandler(this);
}

void LoginSceneUI::onDestroy() {
    if (loginFlow_) loginFlow_->Destory();
    if (LoginModule::Instance) LoginModule::Instance->UnregisterEventHandler(this);
    ModuleManager::SetEventHandler(nullptr);
}

static bool isWithdrawing() {
    return WithdrawalManager::Instance && WithdrawalManager::Instance->isWithdrawalMode();
}

Routine LoginSceneUI::Show() {
    if (LogInWindow::instance) LogInWindow::instance->Show();
    // Holding the left shift key brings the terms up again, even when they were accepted before.
    const bool asks = Input::isHeld(Key::leftShift) || !ClientSaveData::EULA.get();
    if (asks && EulaWindow::Show()) {
        // The acceptance is saved only after the window has gone, so a player who quits while it
        // is open is asked again.
        co_await until([] { return !EulaWindow::instance(); });
        ClientSaveData::EULA.set(true);
    }
    if (WithdrawalManager::Instance && !isWithdrawing())
        WithdrawalManager::Instance->setWithdrawalApplyTime(0);
    readyToLoginFlow_ = true;
}

void LoginSceneUI::SetActiveBtnChangeLanguageMiddle(bool active) const {
    EngineHelper::setActive(btnChangeLanguageMiddle,
                            active && BuildSetting::runtimeStage() == BuildStage::HOLLY);
}

// --- The panels ---

void LoginSceneUI::HideAllUI() {
    for (LoginUI* const panel : std::initializer_list<LoginUI*>{
             loginUI_Title, loginUI_Platform, loginUI_SelectGameServer, loginUI_Withdrawal}) {
        panel->object()->setActive(false);
    }
    // onFrame takes null for "nothing is open", so this must be reset together with hiding the
    // panels, or no first panel would come back.
    _loginUI = nullptr;
}

void LoginSceneUI::onFrame() {
    const LoginScene* const scene = LoginScene::instance();
    if (!_loginUI && readyToLoginFlow_ && scene && !scene->messageWnd->object()->activeSelf()) {
        isWithdrawing() ? OpenUI(loginUI_Withdrawal).Open() : OpenUI(loginUI_Title).Open();
    }
    // The exchange uses the press up, so one press goes back one step and not again on the next
    // frame.
    if (std::exchange(BackButtonHandler::IsBackButtonPressed, false)) goBack();
}

void LoginSceneUI::onMessage(std::string_view message, const std::any&) {
    if (message == "GoBack") goBack();
}

void LoginSceneUI::goBack() {
    // The checks run from the window in front to the panel behind, and only the first match is
    // closed.
    LoginMessageWindow& message = *LoginScene::instance()->messageWnd;
    if (message.object()->activeSelf()) {
        // A message with an OK button is answered with OK, any other one with No.
        message.Btn_Ok->object()->activeSelf() ? message.OnOk() : message.OnNo();
    } else if (MessageWindow::isMessageWindowActive()) {
        MessageWindow::GetActiveMessageWindow()->OnNo(); // as its cross does
    } else if (nationWindow->isActive()) {
        nationWindow->Close();
    } else if (pgsListWindow->isActive()) {
        pgsListWindow->Close();
    } else if (_loginUI && !_loginUI->ClosePopUp()) {
        _loginUI->Close();
    }
}

void LoginSceneUI::CloseWithdrawal() {
    if (WithdrawalManager::Instance) WithdrawalManager::Instance->cancelWithdrawalAccount();
    HideAllUI();
    readyToLoginFlow_ = true;
}

// --- A sign-in ---

void LoginSceneUI::StartLoginFlow() {
    if (loginFlow_) return;
    // Without clearing readyToLoginFlow_, onFrame would open the title panel again whenever a step
    // leaves no panel open.
    restartLogin_ = readyToLoginFlow_ = false;
    LoginModule::Instance->ClearStep(); // what an earlier sign-in has found out counts no longer
    loginFlow_ = std::make_shared<LoginFlow>(*LoginModule::Instance);
    registerHandlers();
    SetActiveBtnChangeLanguageMiddle(false);
    connecting->setActive(true); // before its first step it asks whether the game is up to date
    LoginModule::Instance->startForLife(loginFlow_->StartLogin());
}

void LoginSceneUI::registerHandlers() {
    LoginFlow& flow = *loginFlow_;
    flow.OnComplete([self = Ref(this)](bool success) {
        if (self) self->OnLoginFlowComplete(success);
    });
    flow.OnException<OperationCanceledException>([](const auto&) {});
    // No message is shown here. If the stored information puts the manager into withdrawal mode,
    // onFrame opens the withdrawal panel in the next round.
    flow.OnException<LoginWithdrawalException>([](const auto& e) {
        if (WithdrawalManager::Instance) WithdrawalManager::Instance->setWithdrawalInfo(e.withdrawalInfo);
    });
    flow.OnException<LoginPlatformException>(
        [this](const auto& e) { processPlatformLoginFail(e.errorType, e.errDetail, e.errorArg); });
    flow.OnException<LoginFatalException>(
        [](const auto& e) { LoginScene::instance()->OnError("LoginFatalException", e.error, e.nextAction); });
    flow.OnException<ModuleException>(
        [](const auto& e) { LoginScene::instance()->OnError(e.ErrorType, e.Error, e.NextAction); });
    flow.OnException<std::exception>(
        [this](const auto& e) { processPlatformLoginFail(LoginErrorType::Unknown, e.what(), ""); });
    flow.OnLoginSceneWork([this](LoginStep::StepIdx step) {
        if (step == LoginStep::StepIdx::PlatformSvr_PGSList) checkOpenPGSListWindow();
    });
}

// loginFlow_ is stopped but not cleared; OnLoginFlowComplete does that, and until then
// StartLoginFlow does nothing.
void LoginSceneUI::cancelLoginFlow() {
    connecting->setActive(false);
    if (loginFlow_) loginFlow_->Stop();
    SetActiveBtnChangeLanguageMiddle(true);
}

void LoginSceneUI::restartLoginFlow() {
    // Set before Stop, because OnLoginFlowComplete reads it to tell a restart from a failure and
    // must find it even if it is called from within Stop.
    restartLogin_ = true;
    if (loginFlow_) loginFlow_->Stop();
}

// Whether the platform may still have the player signed in with an account that is not saved here, after a
// refusal or before the account was checked. It would let in the same one for ever, without asking. Play
// Games has no other account to offer.
static bool staysSignedIn(AccountType chosen) {
    // With Google chosen and Guest saved this is true. With Google both chosen and saved it is
    // false, as processLogout logs the saved type out anyway. After forgetAccount the saved type
    // is None, so a chosen Google counts again.
    return chosen != AccountType::None && chosen != AccountType::PGS &&
           chosen != AccountType{ClientSaveData::PlatformLoginType.get()};
}

void LoginSceneUI::OnLoginFlowComplete(bool success) {
    // Read first, since the flow that knows it is dropped on the next line.
    const AccountType chosen = loginFlow_->SelectedLoginAccountType();
    loginFlow_ = nullptr;
    connecting->setActive(false);
    HideAllUI();
    LoginModule& login = *LoginModule::Instance;
    if (success) {
        const auto account = login.platformSvr_AuthAccount();
        LogWriter::SetCustomKey("accountType", toText(static_cast<int32_t>(account->accountType_authed)));
        LogWriter::SetCustomKey("accountId", account->accountId);
        LogWriter::SetCustomKey("userNid", toText(account->userNid));
        return;
    }
    login.ClearCancelProcess();
    login.CloseConnections();
    login.ClearStep();
    // A restart skips the logout, so the saved account and the automatic sign-in stay as they are
    // and the next round can begin on the next frame.
    if (restartLogin_) {
        ClientSaveData::PlatformCheckReq.set(true);
        readyToLoginFlow_ = true;
    } else {
        // The two logouts never start with the same type: this one needs a chosen type that
        // differs from the saved one, and processLogout takes the saved one.
        if (staysSignedIn(chosen)) startForLife(LogOut(chosen));
        startForLife(processLogout());
    }
}

// Switches the automatic sign-in off before it waits, and allows the next round only after the
// logout has ended, so that no new sign-in runs into it.
Routine LoginSceneUI::processLogout() {
    ClientSaveData::PlatformAutoLogin.set(false);
    const auto type = AccountType{ClientSaveData::PlatformLoginType.get()};
    if (type != AccountType::None) co_await LogOut(type);
    ClientSaveData::PlatformCheckReq.set(true);
    readyToLoginFlow_ = true;
    // There is no wait from here to the end, so onFrame can't start a round between the flag above
    // and the two values below. The exchange makes the switch to a guest happen once.
    if (!std::exchange(pgsToGuestContinue_, false)) co_return;
    ClientSaveData::PlatformAutoLogin.set(true);
    ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(AccountType::Guest));
}

// Failures are shown to the player and end here, so processLogout goes on and sets
// readyToLoginFlow_ even when the platform refuses. Only a cancellation is passed on.
Routine LoginSceneUI::LogOut(AccountType accountType) {
    try {
        const Ref<ILoginPlatformSystem> system =
            co_await LoginPlatformManager::GetOrCreateSystem(accountType);
        if (system) co_await system->LogOut();
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const LoginPlatformException& e) {
        processPlatformLoginFail(e.errorType, e.errDetail, e.errorArg);
    } catch (const std::exception&) {
        processPlatformLoginFail(LoginErrorType::Unknown, "", "");
    }
}

// --- What it asks ---

void LoginSceneUI::OnProcessResultSet(const LoginStep& step) {
    switch (step.Idx()) {
        case LoginStep::StepIdx::PlatformSvr_PGSList:
            return OpenUI(loginUI_Platform).Open();
        case LoginStep::StepIdx::PlatformSvr_CheckAccount:
            return checkAccountBindingAlert(static_cast<const LoginStep::PlatformSvr_CheckAccount&>(step));
        case LoginStep::StepIdx::User:
            return OpenUI(loginUI_SelectGameServer).Open(static_cast<const LoginStep::User&>(step));
        case LoginStep::StepIdx::TeamList:
            // Runs on the scene and not on this component, as it leads away from the login screen.
            LoginScene::instance()->startForLife(LoginScene::instance()->MoveToNextScene());
            return;
        default:
            return;
    }
}

// Whether this edition warns here of what guests can lose. Some do so in another place.
static bool saysWhatGuestsLose() {
    using enum BuildStage;
    constexpr BuildStage others[] = {ASPEN, HOLLY, ASPENHUAWEI, HOLLYONESTORE, HOLLYGALAXYSTORE, HOLLYHUAWEI};
    // Both must agree: the server has the alert switched on, and the running stage isn't in the
    // list.
    return VersionCheckModule::serverstatus().BindingAlert.UseAlert &&
           std::ranges::count(others, BuildSetting::runtimeStage()) == 0;
}

void LoginSceneUI::checkAccountBindingAlert(const LoginStep::PlatformSvr_CheckAccount& check) {
    // A checked userNid of 0 means that there is no game account yet. Such a player is warned even
    // if DoNotShowBindingAlert is set; others are not.
    const bool isNew = check.checkedUserNid == 0;
    const bool asks = saysWhatGuestsLose() && !ClientSaveData::PlatformAutoLogin.get() &&
                      check.checkAccountFromSvr && (isNew || !ClientSaveData::DoNotShowBindingAlert.get());
    // The flow waits at this step, so each way through must either let it continue or cancel it.
    if (!asks) return loginFlow_->SetContinueLoginProcess();
    LoginGuestInfoPopUp::Show(isNew, [self = Ref(this)](bool goesOn) {
        if (!self) return;
        if (!goesOn) return self->cancelLoginFlow();
        // The flow may have ended while the window was open, so it is looked up again.
        if (self->loginFlow_) self->loginFlow_->SetContinueLoginProcess();
    });
}

// Which of the game accounts behind Play Games: the player chooses, unless he is signed in by himself. Then
// it is the one that was played last.
void LoginSceneUI::checkOpenPGSListWindow() {
    const auto& accounts = LoginModule::Instance->platformSvr_PGSList()->subid_list;
    const bool isAuto = ClientSaveData::PlatformAutoLogin.get();
    // Two accounts open the list, or with automatic sign-in give the one with the latest login
    // time. A single account is taken without asking. With no account, an empty id goes on, except
    // for an automatic Play Games sign-in, which is given up in favour of a guest.
    if (accounts.size() > 1 && !isAuto) {
        pgsListWindow->Show(true);
    } else if (!accounts.empty()) {
        const auto last =
            std::ranges::max_element(accounts, {}, &AccountPgsTokenSubidListData::getLastLoginTime);
        loginFlow_->SelectPGSUserNid(last->user_nid);
    } else if (loginFlow_->SelectedLoginAccountType() != AccountType::PGS || !isAuto) {
        loginFlow_->SelectPGSUserNid("");
    } else {
        // Set before the cancel, since processLogout reads it after the flow has ended and then
        // saves Guest as the type for an automatic sign-in.
        pgsToGuestContinue_ = true;
        cancelLoginFlow();
    }
}

void LoginSceneUI::closePGSListWindow() {
    // An empty id means that nothing was chosen, so closing the list gives the sign-in up. After a
    // choice, closing changes nothing.
    if (loginFlow_ && loginFlow_->getSelectedPGSUserNid().empty()) cancelLoginFlow();
}

// --- What it tells ---

void LoginSceneUI::OnProcessStateChanged(bool processing) {
    connecting->setActive(processing);
    if (_loginUI) _loginUI->OnProcessStateChanged(processing);
}

static void reload(bool) {
    SceneLoader::Load(SceneType::LoginScene);
}

bool LoginSceneUI::OnProcessError(const ErrorInfo& errorInfo) {
    // The flow is stopped before the message appears; behind it, onFrame opens no panel until the
    // message is closed.
    cancelLoginFlow();
    LoginMessageWindow& message = *LoginScene::instance()->messageWnd;
    if (errorInfo.errType == LoginErrorType::OperationMsg) {
        message.ShowErrorMsg(errorInfo.err, [](bool) { AppHelper::Quit(); });
    } else if (errorInfo.errType == LoginErrorType::Inspect) {
        message.ShowErrorMsg(errorInfo.err, reload);
    } else {
        message.ShowError(errorInfo.err, reload, {errorInfo.errArg});
    }
    return true;
}

void LoginSceneUI::forgetAccount() {
    ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(AccountType::None));
    ClientSaveData::PlatformLoginTempKey.set("");
    ClientSaveData::FirebasePreIOSUserId.set("");
}

// The account is forgotten before the flow is cancelled, so OnLoginFlowComplete compares the
// chosen type with None and logs it out of its platform as well.
void LoginSceneUI::processPlatformLoginFail(LoginErrorType errType, const std::string& errDetailType,
                                            const std::string& errmsg) {
    forgetAccount();
    MYLOG::Log("LoginSceneUI", "processPlatformLoginFail = " + errmsg);
    // These two kinds get no message from here; the rest of the clean-up is the same for them.
    if (errType != LoginErrorType::OperationMsg && errType != LoginErrorType::Inspect) {
        // A detail without a text of its own falls back to the text of the error type.
        const bool isKnown = !errDetailType.empty() && LocalStringMgr::hasString("errormsgs", errDetailType);
        LoginScene::instance()->messageWnd->ShowError(
            isKnown ? errDetailType : toText(errType),
            [](bool) {
                // Otherwise nothing needs to be done: once the message is closed, onFrame opens
                // the first panel again.
                if (AssetBundleUtil::IsOutdated) reload(true); // this screen downloads when it begins
            },
            {errmsg});
    }
    cancelLoginFlow();
}

} // namespace game

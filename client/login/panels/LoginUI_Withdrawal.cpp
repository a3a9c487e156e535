/*
 * Has the player sign in again to give up his account or to take that back; the mode in
 * withdrawalInfo_ decides which. Open reads this info and shows the matching half, and the buttons
 * of both halves lead to CancelWithdrawal, which runs one WithdrawalFlow at a time. The outcome
 * returns through OnWithdrawalFlowComplete, which drops the flow and leaves the panel, after a
 * last message if the account is gone.
 */
#include "client/login/panels/LoginUI_Withdrawal.h"

#include "client/app/log/MYLOG.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/login/panels/LoginSceneUI.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LoginUI_Withdrawal, LoginUI, btnClose,
         within(objWithdrawalProcess, Btn_PlatformGuest, Btn_PlatformGoogle, Btn_PlatformFB,
                Btn_PlatformApple, Btn_PlatformMetamask, Btn_PlatformPGS),
         within(objWithdrawalStop, Btn_WithdrawalStop))

// The buttons for the platforms whose accounts can be given up. Those of Huawei cannot.
std::vector<LoginUI_Withdrawal::Way> LoginUI_Withdrawal::ways() const {
    return {{Btn_PlatformGuest, AccountType::Guest},       {Btn_PlatformGoogle, AccountType::Google},
            {Btn_PlatformFB, AccountType::Facebook},       {Btn_PlatformApple, AccountType::Apple},
            {Btn_PlatformMetamask, AccountType::Metamask}, {Btn_PlatformPGS, AccountType::PGS}};
}

void LoginUI_Withdrawal::onCreate() {
    GUIHelper::AddButtonHandler(btnClose, [this] { Close(); });
    GUIHelper::AddButtonHandler(Btn_WithdrawalStop, [this] { CancelWithdrawal(); });
    for (const auto& [button, type] : ways()) {
        // The handler needs no type: refreshBtns shows just the button that matches
        // withdrawalInfo_, and the flow gets its type from there too.
        GUIHelper::AddButtonHandler(button, [this] { CancelWithdrawal(); });
    }
}

void LoginUI_Withdrawal::Open() {
    // Kept for the whole visit, as the flow, its outcome and the farewell all go by it. It must be
    // set before refreshBtns, which reads it.
    withdrawalInfo_ = WithdrawalManager::Instance->getWithdrawalInfo();
    objWithdrawalProcess->setActive(withdrawalInfo_->mode == WithdrawalMode::Withdrawal);
    objWithdrawalStop->setActive(withdrawalInfo_->mode == WithdrawalMode::Cancel);
    refreshBtns(true);
}

void LoginUI_Withdrawal::refreshBtns(bool interactable) {
    for (const auto& [button, type] : ways()) {
        GUIHelper::SetActiveAndInteractable(button, type == withdrawalInfo_->accountType_start, interactable);
    }
    GUIHelper::SetInteractable(Btn_WithdrawalStop, interactable);
}

// --- Giving it up, or not ---

static void log(const std::string& text) {
    MYLOG::Log("LoginUI_Withdrawal", text);
}

static void processWithdrawalError(WithdrawalErrorType errorType) {
    log("processWithdrawalError");
    // Signing in with another account is the one error the player is told about here; the rest end
    // up in the log.
    if (errorType == WithdrawalErrorType::NotMatchWithdrawalUser)
        Toast::ShowMsg(Toast::Key("withdrawalfail_otheraccount"));
}

void LoginUI_Withdrawal::CancelWithdrawal() {
    // A flow that is set is still running, so further taps are dropped.
    if (withdrawalFlow_) return;
    // The buttons are not switched on again when the flow ends: the panel is left then, and Open
    // enables them on the next visit.
    refreshBtns(false);
    withdrawalFlow_ = std::make_shared<WithdrawalFlow>(*LoginModule::Instance, withdrawalInfo_);
    withdrawalFlow_->OnComplete([self = Ref(this)](bool success) {
        if (self) self->OnWithdrawalFlowComplete(success);
    });
    withdrawalFlow_->OnException<WithdrawalException>(
        [](const auto& e) { processWithdrawalError(e.curErrorType); });
    withdrawalFlow_->OnException<OperationCanceledException>([](const auto&) { log("WithdrawlCanceled"); });
    withdrawalFlow_->OnException<std::exception>(
        [](const auto& e) { log(std::string("processPlatformFail ") + e.what()); });
    // The routine is started on LoginModule and may outlast this panel, which is why the
    // completion handler checks its reference first. The handlers are set before this so that no
    // outcome is missed.
    LoginModule::Instance->startForLife(withdrawalFlow_->StartWithdrawal());
}

void LoginUI_Withdrawal::OnWithdrawalFlowComplete(bool success) {
    log("OnWithdralwalFlowComplete = " + toText(success));
    // Dropped first, so that Close from now on leaves the panel instead of stopping a flow that
    // has ended.
    withdrawalFlow_ = nullptr;
    // Success in the other mode means that the withdrawal was taken back, which gets a toast. A
    // failure leaves the panel without one.
    const bool isGone = success && withdrawalInfo_->mode == WithdrawalMode::Withdrawal;
    if (isGone) {
        startForLife(sayGoodbye());
        return;
    }
    if (success) Toast::ShowMsg(Toast::Key("withdrawalstopsuccess"));
    loginSceneUI().CloseWithdrawal();
}

// The next sign-in begins with another account.
Routine LoginUI_Withdrawal::sayGoodbye() {
    MessageWindow::ShowOk("withdrawprocess");
    // The panel stays until the player has closed the message; ClosePopUp can close it as well and
    // so lets this go on.
    co_await until([] { return !MessageWindow::isMessageWindowActive(); });
    // Goes by the type that was really signed in with, not the one the withdrawal began with.
    if (withdrawalInfo_->accountType_authed == AccountType::PGS) ClientSaveData::PGSSelectedUserID.set("");
    if (withdrawalInfo_->accountType_authed == AccountType::Guest) PlatformUtil::clearGuestKey();
    loginSceneUI().CloseWithdrawal();
}

// --- Leaving ---

bool LoginUI_Withdrawal::ClosePopUp() {
    const bool isOpen = MessageWindow::isMessageWindowActive();
    if (isOpen) MessageWindow::CloseWnd();
    return isOpen;
}

void LoginUI_Withdrawal::Close() {
    // A running flow is just told to stop; leaving the panel is then up to
    // OnWithdrawalFlowComplete.
    if (withdrawalFlow_) {
        withdrawalFlow_->Stop();
    } else {
        loginSceneUI().CloseWithdrawal();
    }
}

} // namespace game

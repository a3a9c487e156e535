#pragma once

#include "client/login/AccountFlow.h"
#include "client/login/FutureValue.h"
#include "client/login/processes/LogInProcess_SelectGameServer.h"
#include "client/platform/signin/PlatformLoginInfo.h"

namespace game {

// Signs a player in, from the choice of an account to the list of characters. It asks four things, and
// whoever shows the sign-in answers them, whenever he wants: with which account, with which of those behind a
// Play Games account, whether to go on after the account was checked, and on which server.
class LoginFlow : public AccountFlow {
public:
    explicit LoginFlow(LoginModule& loginModule) : AccountFlow(loginModule) {}

    Task<bool> StartLogin() { return start(); }

    void OnWaitingOrder(LogInProcess_SelectGameServer::OnWaitingState callback) {
        onWaitingState_ = std::move(callback);
    }
    // Asks for work: with PlatformSvr_PGSList for SelectPGSUserNid.
    void OnLoginSceneWork(std::function<void(LoginStep::StepIdx)> callback) {
        onLoginSceneWork_ = std::move(callback);
    }

    // --- The answers ---

    void SelectLogin(AccountType accountType) { loginAccountType_.Set(accountType); }
    AccountType SelectedLoginAccountType() const { return loginAccountType_.GetValue(); } // None until then
    // An empty one ends the sign-in.
    void SelectPGSUserNid(std::string userNid) { selectedPGSUserNid_.Set(std::move(userNid)); }
    std::string getSelectedPGSUserNid() const { return selectedPGSUserNid_.GetValue(); }
    void SetContinueLoginProcess() { continueLoginProcess_.Set(true); } // who does not want to stops it
    void SelectGameServer(int32_t gameServerIdx) { selectedGameServerIdx_.Set(gameServerIdx); }

private:
    using CheckAccount = LoginStep::PlatformSvr_CheckAccount;
    using AuthAccount = LoginStep::PlatformSvr_AuthAccount;

    Routine work() override;
    Task<std::shared_ptr<AuthAccount>> DoLoginToPlatformSvr();
    Task<PlatformLoginInfo> signIn();
    Routine processCheckAccountResult(PlatformLoginInfo account, std::shared_ptr<CheckAccount> result);
    void processAuthAccountResult(const AuthAccount& result) const;

    FutureValue<AccountType> loginAccountType_{AccountType::None};
    FutureValue<std::string> selectedPGSUserNid_{{}};
    FutureValue<bool> continueLoginProcess_{false};
    FutureValue<int32_t> selectedGameServerIdx_{0};
    LogInProcess_SelectGameServer::OnWaitingState onWaitingState_;
    std::function<void(LoginStep::StepIdx)> onLoginSceneWork_;
};

} // namespace game

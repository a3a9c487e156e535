/*
 * Runs a sign-in from the platform account to the character list as one coroutine. The steps build
 * on each other: the account is checked and authorised first, then the login server is entered
 * with it, and then the chosen game server. Where the player has to decide, the coroutine waits on
 * a FutureValue, which passes at once if the answer is already there. A failed step leaves by an
 * exception, so nothing after it runs.
 */
#include "client/login/LoginFlow.h"

#include "client/app/log/LogWriter.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/login/processes/LogInProcess_AuthAccount.h"
#include "client/login/processes/LogInProcess_CheckAccount.h"
#include "client/login/processes/LogInProcess_GetTeamList.h"
#include "client/login/processes/LogInProcess_LogInToGameServer.h"
#include "client/login/processes/LogInProcess_LogInToLoginServer.h"
#include "client/login/processes/LogInProcess_PGSList.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/net/session/Session.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/platform/signin/LoginPlatformManager.h"
#include "client/platform/signin/PGSSystem.h"

namespace game {

using GroupResult = VersionCheckModule::LoadServerGroupNameResult;

Routine LoginFlow::work() {
    // Connections of an earlier attempt are dropped before the steps start anew.
    loginModule_->CloseConnections();
    loginModule_->SetStep(std::make_shared<LoginStep::LoginInitiated>());
    if (!Session::HasInstance()) Session::init();
    const GroupResult build = co_await VersionCheckModule::Instance->LoadServerGroupName(taskToken_);
    if (build == GroupResult::VersionExpired) {
        throw LoginFatalException("gotoappmarket", ErrorNextAction::GotoAppMarket);
    }
    const auto account = co_await DoLoginToPlatformSvr();
    co_await process<LogInProcess_LogInToLoginServer>(*account);
    const int32_t server = co_await selectedGameServerIdx_.Wait(taskToken_);
    co_await process<LogInProcess_SelectGameServer>(server, onWaitingState_);
    co_await process<LogInProcess_LogInToGameServer>();
    co_await process<LogInProcess_GetTeamList>();
}

// --- The account ---

Task<std::shared_ptr<LoginStep::PlatformSvr_AuthAccount>> LoginFlow::DoLoginToPlatformSvr() {
    LogWriter::SetCustomKey("platform", VersionCheckModule::platformServerAddr());
    const Ref<PGSSystem> pgs = co_await PGSSystem::find();
    PlatformLoginInfo pgsAccount;
    if (pgs) pgsAccount = co_await pgs->StartLogin(taskToken_);
    // This also runs without Play Games; pgsAccount then keeps its default values.
    co_await process<LogInProcess_PGSList>(pgsAccount);

    PlatformLoginInfo account = co_await signIn();
    // A check that the module already holds is not repeated, and then neither the wait for the
    // player nor the saving in processCheckAccountResult takes place.
    if (!loginModule_->platformSvr_CheckAccount()) {
        const auto check = co_await process<LogInProcess_CheckAccount>(account);
        co_await processCheckAccountResult(account, check);
    }
    // The code is fetched after the check, so only the authorisation below gets it. A failure here
    // ends the sign-in.
    if (pgs && pgs->isAblePGS()) {
        const PlatformLoginPGSInfo info = co_await pgs->getPGSInfo(taskToken_);
        if (!info.isSucessPGSAuth()) throw LoginPlatformException(LoginErrorType::GooglePGSFailed);
        account.authCode = info.pgsAuthCode;
    }
    const auto result = co_await process<LogInProcess_AuthAccount>(account);
    processAuthAccountResult(*result);
    co_return result;
}

Task<PlatformLoginInfo> LoginFlow::signIn() {
    const AccountType type = co_await loginAccountType_.Wait(taskToken_);
    loginModule_->SetStep(std::make_shared<LoginStep::PlatformSvr_Initiated>());
    const Ref<ILoginPlatformSystem> system = co_await LoginPlatformManager::GetOrCreateSystem(type);
    if (!system) throw LoginPlatformException(LoginErrorType::PlatformLoginFailed);
    PlatformLoginInfo account = co_await system->StartLogin(taskToken_);
    if (!account.success) throw LoginPlatformException(account.eErrorType);
    // One Play Games sign-in can stand for several accounts, so the player has to pick one. An
    // answer given earlier counts, and an empty one ends the sign-in like a cancellation.
    if (account.accountType_authed == AccountType::PGS) {
        if (onLoginSceneWork_) onLoginSceneWork_(LoginStep::StepIdx::PlatformSvr_PGSList);
        account.pgsUserNid = co_await selectedPGSUserNid_.Wait(taskToken_);
        if (account.pgsUserNid.empty()) throw OperationCanceledException();
    }
    co_return account;
}

static void noteWithdrawal(int32_t applyTime, const std::shared_ptr<const WithdrawalInfo>& info) {
    // The time is stored before the throw, which would otherwise skip it.
    if (WithdrawalManager::Instance) WithdrawalManager::Instance->setWithdrawalApplyTime(applyTime);
    if (info) throw LoginWithdrawalException(info);
}

// Both parameters are taken by value, as the coroutine still needs them after it has been
// suspended.
Routine LoginFlow::processCheckAccountResult(PlatformLoginInfo account,
                                             std::shared_ptr<CheckAccount> result) {
    if (result->checkAccountFromSvr) co_await continueLoginProcess_.Wait(taskToken_);
    // Comes before the saving, so an account in withdrawal is not stored for automatic sign-in.
    noteWithdrawal(result->withdrawalApplyTime, result->withdrawalInfo);
    ClientSaveData::PlatformAutoLogin.set(true);
    ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(account.accountType_start));
    ClientSaveData::PlatformLoginTempKey.set(account.loginTempKey);
    ClientSaveData::PlatformIdToken.set(account.idToken);
}

void LoginFlow::processAuthAccountResult(const AuthAccount& result) const {
    noteWithdrawal(result.withdrawalApplyTime, result.withdrawalInfo);
    const AccountType type = result.accountType_authed;
    const bool isOwnAccount =
        type != AccountType::PGS && type != AccountType::Guest && result.userNid != 0; // else it is nobody's
    if (isOwnAccount && ClientSaveData::PlatformCheckReq.get()) {
        const auto check = loginModule_->platformSvr_CheckAccount();
        // Three cases, with 42 as result.userNid: known 0 clears the guest key, reports the first
        // login and resets PlatformCheckReq; known 42 only resets PlatformCheckReq; known 57
        // changes nothing, so PlatformCheckReq stays set.
        const uint64_t known = check->checkedUserNid;
        if (known == 0) {
            PlatformUtil::clearGuestKey(); // the new account has taken over that of the guest
            check->useGuestKey = false;    // and takes no other one when the player is reconnected
            AdModuleMgr::eventPlatformFirstLogin(type);
        }
        if (known == 0 || known == result.userNid) ClientSaveData::PlatformCheckReq.set(false);
    }
    if (type == AccountType::PGS) ClientSaveData::PGSSelectedUserID.set(toText(result.userNid));
}

} // namespace game

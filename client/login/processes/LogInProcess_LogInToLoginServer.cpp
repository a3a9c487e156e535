/*
 * Sends the platform's userNid and otp to the login server and sorts the answer in onAnswer. A
 * given-up account leaves by an exception that carries what is needed to take it back; locks,
 * other refusals and a missing userNid become errors; what remains becomes the LoginStep::User
 * that later steps read through LoginModule.
 */
#include "client/login/processes/LogInProcess_LogInToLoginServer.h"

#include "client/app/status/ClientVersion.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/login/processes/PlatformProcess.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/FirebaseModule.h"
#include "client/platform/signin/LoginExceptions.h"
#include "core/time/TimeUtil.h"

namespace game {

LogInProcess_LogInToLoginServer::LogInProcess_LogInToLoginServer(
    const LoginStep::PlatformSvr_AuthAccount& account)
    : accountType_(account.accountType_authed), userNid_(account.userNid), platformOtp_(account.platformOtp) {
    FirebaseModule::SetUserId(toText(userNid_));
}

Routine LogInProcess_LogInToLoginServer::doProcess(Ref<GameClient> client) {
    NetMsg::Auth auth;
    tellClientVersion(auth);
    auth.userNid = userNid_;
    auth.platformOtp = platformOtp_;
    Request(auth, *client, [this](const NetMsg::Auth::Result& reply) { onAnswer(reply); });
    co_return;
}

// What players read when their account is locked: why and, unless that is for ever, until when.
static std::string lockText(const NetMsg::Auth::Result& reply) {
    // Reason 3, for example, looks up "loginlockreason.3". If there is no text for it, the player
    // reads the server's own result.
    const Text reason =
        LocalStringMgr::getString("errormsgs", format("loginlockreason.{0}", reply.loginLockReason), true);
    if (reason.empty()) return reply.result;
    std::string text = reason;
    // The end date is in microseconds and shown in local time on a line above the reason; 0 stands
    // for a lock without an end.
    if (reply.loginLockEndDate != 0) {
        text = TimeUtil::FromUSecToLocal(reply.loginLockEndDate).text("yyyy-MM-dd HH:mm:ss") + "\n" + text;
    }
    return LocalStringMgr::getFormat("errormsgs", "loginLockMsg", {text});
}

// Where no platform server knows the accounts, this one tells that the player has given up his. As there, the
// device forgets a guest's key, and he gets a new account unless he takes that one back.
static std::shared_ptr<const WithdrawalInfo> wayBack() {
    const auto account = LoginModule::Instance->platformSvr_AuthAccount();
    const bool isGuest = account->accountType_authed == AccountType::Guest;
    // The guest key must be read into info before it is cleared below: afterwards this copy is
    // what the way back relies on.
    const PlatformLoginInfo info{.accountType_start = account->accountType_start,
                                 .accountType_authed = account->accountType_authed,
                                 .accountId = account->accountId,
                                 .guestKey = isGuest ? PlatformUtil::getGuestKey() : "",
                                 .idToken = account->idToken};
    if (isGuest) PlatformUtil::clearGuestKey();
    return takingBack(info, account->userNid);
}

void LogInProcess_LogInToLoginServer::onAnswer(const NetMsg::Auth::Result& reply) {
    // Comes before the other tests, since this result is not empty either and would otherwise end
    // as an ordinary error.
    if (reply.result == "signin.givenup") throw LoginWithdrawalException(wayBack());
    // A reason other than 0 marks a lock, which gets its own text. It counts only together with a
    // result that is not empty.
    if (!reply.result.empty() && reply.loginLockReason != 0) {
        setError(LoginErrorType::OperationMsg, lockText(reply));
    } else if (!reply.result.empty()) {
        // Also marks the asset bundles as outdated, besides the error that is reported for each
        // unlocked refusal.
        if (reply.result == "signin.otherdata") AssetBundleUtil::IsOutdated = true;
        setError(LoginErrorType::Unknown, reply.result);
    } else if (reply.userNid == 0) {
        setError(LoginErrorType::AuthUserNull, "login fail");
    } else {
        const auto user = std::make_shared<LoginStep::User>(reply);
        // Taken from the account of the platform step, not from the reply.
        user->accountType = static_cast<int32_t>(accountType_);
        AdModuleMgr::eventLogin();
        setResult(user);
    }
}

} // namespace game

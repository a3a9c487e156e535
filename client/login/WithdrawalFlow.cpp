/*
 * Has the player sign in once more and then asks for the account to be given up or taken back. It
 * runs as one routine in a fixed order: sign-in, comparison of users, an extra code if there is
 * one, and the request itself. A failed sign-in or a wrong user throws, so the request is not
 * reached.
 */
#include "client/login/WithdrawalFlow.h"

#include "client/login/processes/LogInProcess_AuthWithdrawal.h"
#include "client/login/processes/LogInProcess_CheckWithdrawal.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/platform/signin/LoginPlatformManager.h"
#include "client/platform/signin/PGSSystem.h"

namespace game {

Routine WithdrawalFlow::work() {
    const bool isGuest = withdrawalInfo_->accountType_authed == AccountType::Guest;
    if (isGuest && withdrawalInfo_->mode == WithdrawalMode::Cancel) {
        // The device has forgotten the guest's key when the account was given up. Nothing else leads back to
        // that.
        PlatformUtil::restoreGuestKey(withdrawalInfo_->guestKey);
    }
    const Ref<ILoginPlatformSystem> system =
        co_await LoginPlatformManager::GetOrCreateSystem(withdrawalInfo_->accountType_start);
    if (!system) throw LoginPlatformException(LoginErrorType::PlatformLoginFailed);
    PlatformLoginInfo account = co_await system->StartWithdrawal(taskToken_);
    if (!account.success) throw LoginPlatformException(account.eErrorType);
    account.pgsUserNid = toText(withdrawalInfo_->userNid);

    if (withdrawalInfo_->mode == WithdrawalMode::Withdrawal) {
        // Makes sure that the player signed in with the account to be given up. If the info names
        // user 5 and the check finds 7, the flow ends here. Taking an account back skips this
        // step.
        const auto check = co_await process<LogInProcess_CheckWithdrawal>(account, withdrawalInfo_->userNid);
        if (check->userNid != withdrawalInfo_->userNid) {
            throw WithdrawalException(WithdrawalErrorType::NotMatchWithdrawalUser);
        }
    }
    const Ref<PGSSystem> pgs = co_await PGSSystem::find();
    // The code is an extra: without a usable PGS system the request goes out with the account as
    // it is.
    if (pgs && pgs->isAblePGS()) account.authCode = (co_await pgs->getPGSInfo(taskToken_)).pgsAuthCode;
    co_await process<LogInProcess_AuthWithdrawal>(account, withdrawalInfo_->mode);
}

} // namespace game

/*
 * Finds the userNid behind the account that was signed in with, so that it can be compared with
 * the one to be given up. Guests and Play Games take the target number as it is; other types have
 * it computed locally or looked up.
 */
#include "client/login/processes/LogInProcess_CheckWithdrawal.h"

namespace game {

Routine LogInProcess_CheckWithdrawal::doProcess(Ref<GameClient>) {
    const auto record = std::make_shared<LoginStep::Withdrawal_CheckAccount>();
    record->accountType = account_.accountType_authed;
    record->accountId = account_.accountId;
    // Tested before the server address, so a guest's number is not computed here even without a
    // platform server.
    if (record->accountType == AccountType::PGS || record->accountType == AccountType::Guest) {
        record->userNid = targetUserNid_; // the platform server will see
        co_return setResult(record);
    }
    if (WebPlatform::Request::platformServerAddr.empty()) {
        record->userNid = localUserNid(account_);
        co_return setResult(record);
    }
    auto request = accountRequest(WebPlatform::Request::Url_AccountCheckValid, account_);
    request.insertParam("authCode", account_.authCode);
    const auto reply = co_await ask<PacketPlatformPrecheck>(request);
    if (!reply) co_return;
    if (reply->resultCode != 0) {
        co_return OnLoginFail(LoginErrorType::WithdrawalResultCode, "WithdrawalResultCode");
    }
    record->userNid = reply->getUserNid();
    setResult(record);
}

} // namespace game

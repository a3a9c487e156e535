/*
 * Finds the userNid for a sign-in by one of three ways: computed locally when no platform server
 * address is set, left unset for Play Games and guests, or looked up at the platform server.
 */
#include "client/login/processes/LogInProcess_CheckAccount.h"

namespace game {

Routine LogInProcess_CheckAccount::doProcess(Ref<GameClient>) {
    const auto record = std::make_shared<LoginStep::PlatformSvr_CheckAccount>();
    record->accountType = account_.accountType_authed;
    record->accountId = account_.accountId;
    // Tested before the account type, so that without a platform server guests get a number too.
    if (WebPlatform::Request::platformServerAddr.empty()) {
        record->checkedUserNid = localUserNid(account_);
        co_return setResult(record);
    }
    const AccountType type = account_.accountType_authed;
    if (type == AccountType::PGS || type == AccountType::Guest) co_return setResult(record);

    auto request = accountRequest(WebPlatform::Request::Url_AccountCheckValid, account_);
    request.insertParam("authCode", account_.authCode).insertParam("signature", account_.signature);
    const auto reply = co_await ask<PacketPlatformPrecheck>(request);
    if (!reply) co_return;
    if (reply->resultCode != 0) {
        co_return OnLoginFail(LoginErrorType::PlatformCheckFailed, "PlatformCheckFailed");
    }
    record->checkAccountFromSvr = true;
    record->checkedUserNid = reply->getUserNid();
    // Set just when the server answers without an error but has no account for this sign-in.
    record->useGuestKey = !reply->isHaveAccount();
    noteWithdrawal(*record, *reply);
    setResult(record);
}

} // namespace game

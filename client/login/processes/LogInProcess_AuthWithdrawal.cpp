/*
 * Sends the account's details with a flag to the platform server, and hands on the userNid of the
 * answer as the result of the step. The same request serves both directions: the flag is "true" to
 * give the account up and "false" to take it back.
 */
#include "client/login/processes/LogInProcess_AuthWithdrawal.h"

#include "client/platform/PlatformUtil.h"

namespace game {

Routine LogInProcess_AuthWithdrawal::doProcess(Ref<GameClient>) {
    auto request = accountRequest(WebPlatform::Request::Url_AccountWithdrawal, account_);
    request.insertParam("guestKey", account_.guestKey)
        .insertParam("flag", withdrawalflag_ ? "true" : "false")
        .insertParam("authCode", account_.authCode)
        .insertParam("userNid", account_.pgsUserNid);
    // Without an account platform the game's own server is asked, which knows accounts by their devices.
    if (WebPlatform::Request::platformServerAddr.empty())
        request.insertParam("deviceId", PlatformUtil::deviceId());
    const auto reply = co_await ask<PacketWithdrawalResult>(request);
    // Null means that ask() has already called OnLoginFail, so the step ends without a second
    // error.
    if (!reply) co_return;
    if (reply->resultCode != 0) {
        co_return OnLoginFail(LoginErrorType::WithdrawalResultCode, "WithdrawalResultCode");
    }
    const auto record = std::make_shared<LoginStep::Withdrawal>();
    record->userNid = reply->getUserNid();
    setResult(record);
}

} // namespace game

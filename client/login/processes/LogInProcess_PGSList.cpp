/*
 * Fetches the ids of the game accounts linked to a Play Games sign-in. Both the answer and the
 * case without an authCode go through finish, so the step yields a record with the player's name
 * either way, with an empty list in the second case.
 */
#include "client/login/processes/LogInProcess_PGSList.h"

namespace game {

Routine LogInProcess_PGSList::doProcess(Ref<GameClient>) {
    const auto finish = [this](const PacketPlatformPGSList& reply) {
        setResult(std::make_shared<LoginStep::PlatformSvr_PGSList>(reply.subid_list, account_.pgsUserName));
    };
    if (account_.authCode.empty()) co_return finish({}); // the player has none
    auto request = WebPlatform::Request::BuildPlatformServerRequest(WebPlatform::Request::Url_AccountPGSList);
    request.insertParam("packageName", packageNameOf(account_)).insertParam("authCode", account_.authCode);
    const auto reply = co_await ask<PacketPlatformPGSList>(request);
    if (!reply) co_return;
    // Calls setError directly, so the message key is this step's own and not the one that
    // OnLoginFail would choose.
    if (reply->resultCode != 0) co_return setError(LoginErrorType::PlatformCheckFailed, "GooglePGSFailed");
    finish(*reply);
}

} // namespace game

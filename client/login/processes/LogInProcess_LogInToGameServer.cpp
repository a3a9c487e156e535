/*
 * Sends the userNid and otp of the user whom the login server let in, and turns the answer into a
 * GameServerAuth record or an error. Purchases come in messages of their own: OnMsg gathers them
 * in purchases_ until the accepted answer passes them to InAppMgr.
 */
#include "client/login/processes/LogInProcess_LogInToGameServer.h"

#include "client/app/log/MYLOG.h"
#include "client/app/status/ClientVersion.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/store/InAppMgr.h"
#include "messages/login/AuthToGameServer.h"

namespace game {

Routine LogInProcess_LogInToGameServer::doProcess(Ref<GameClient> client) {
    MYLOG::Log("AuthToGameServer");
    const auto user = LoginModule::Instance->user();
    // Without a user there is neither userNid nor otp to send, so this is a wrong order of steps
    // and not a failed login.
    if (!user) throw InvalidOperationException("The login server has let nobody in");
    NetMsg::AuthToGameServer auth;
    tellClientVersion(auth);
    auth.accountType = user->accountType;
    auth.userNid = user->userNid;
    auth.otp = user->otp;
    auth.buildversion = VexaVersion::buildCode;
    auth.languageType = LocalStringMgr::CurLang();
    Request(auth, *client, [this, client](const NetMsg::AuthToGameServer::Result& reply) {
        MYLOG::Log("AuthToGameServer.Result");
        // An authKey of 0 is a refusal. Any other is given to the client before setResult, so it
        // is in place when the result is acted on.
        if (reply.authKey != 0) {
            client->setAuthKey(reply.authKey);
            setResult(std::make_shared<LoginStep::GameServerAuth>(reply.authKey, reply.ServerLocaleType,
                                                                  reply.ServerIdx));
            InAppMgr::SetPurchaseInfos(std::move(purchases_));
            return;
        }
        const bool isElsewhere = reply.errmsg == "eWRAP_QUERY_RESULT_FAIL_USER_DUPLICATE_LOGIN";
        setError(isElsewhere ? LoginErrorType::AuthGSDuplicated : LoginErrorType::AuthGSError, reply.errmsg);
    });
    co_return;
}

void LogInProcess_LogInToGameServer::OnMsg(const NetMsgResult& message) {
    // Null for messages of other kinds. Lists are appended, so several of them add up.
    const auto* const list = dynamic_cast<const NetMsg::AuthToGameServer::InAppList*>(&message);
    if (list) purchases_.insert(purchases_.end(), list->purchaseInfos.begin(), list->purchaseInfos.end());
}

} // namespace game

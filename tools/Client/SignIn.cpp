/*
 * Signs in over two connections, one after the other: the login server checks the account and
 * names a game server with an otp, and the game server takes that otp and gives an authKey. run
 * awaits the steps in order, and a step that fails throws, which ends the rest. userNid_ and
 * place_ keep what the login server said for the steps that follow.
 */
#include "tools/Client/SignIn.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/login/ClockSync.h"
#include "client/login/LoginModule.h"
#include "core/settings/VexaVersion.h"
#include "core/text/NumberText.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "tools/Client/Ask.h"

namespace game {

namespace {

template <class Message>
void introduce(Message& message) {
    message.clientver = VersionCheckModule::appVersion();
    message.packetver = std::string(VexaVersion::packetver());
    message.datahash = VexaVersion::DataHash();
}

} // namespace

// The address is taken by value, as the routine may go on when the caller's own string is gone.
Routine SignIn::run(std::string loginServer) {
    LoginModule& login = *LoginModule::Instance;
    const Ref<GameClient> loginClient = login.loginClient, gameClient = login.gameClient;
    onStep("Login server " + loginServer);
    co_await login.Connect(loginClient, false, loginServer);
    const auto place = co_await findGameServer(loginClient);
    loginClient->Disconnect(DisconnectType::Graceful);

    const std::string gameServer = place.gameServerAddr;
    login.SetStep(std::make_shared<LoginStep::SelectedGameServer>(gameServer));
    onStep("Game server " + gameServer);
    co_await login.Connect(gameClient, false, gameServer);
    co_await enterGameServer(gameClient, place.otp);
    if (!co_await ClockSync::run(gameClient)) throw Exception("timeout");
}

// --- The login server ---

// No account platform has let the player in: servers for development do without.
Task<NetMsg::SelectGameServer::Result> SignIn::findGameServer(Ref<GameClient> client) {
    NetMsg::Auth auth;
    introduce(auth);
    const auto account = co_await ask(client, auth);
    if (!account.result.empty()) throw Exception(account.result);
    if (account.userNid == 0) throw Exception("login fail");
    userNid_ = account.userNid;

    // Reset and subscription come before the request: the server may report a place at once, and
    // one left from an earlier attempt would look like the answer.
    place_ = {};
    client->SubscribePacket(this, &SignIn::onPlace, true);
    NetMsg::SelectGameServer select;
    select.gameServerIdx = account.recommendServerIdx;
    co_await ask(client, select);
    // A place with neither error nor address means waiting, and onPlace overwrites it with each
    // report. A lost connection also ends the wait, since no further report would come over it.
    const auto isDecided = [this, client] {
        return !place_.error.empty() || !place_.gameServerAddr.empty() || !client->IsConnected(false);
    };
    co_await until(isDecided);
    if (!place_.error.empty()) throw Exception(place_.error);
    if (place_.gameServerAddr.empty()) throw Exception("disconnected");
    co_return place_;
}

void SignIn::onPlace(const NetMsg::SelectGameServer::Result& place) {
    place_ = place;
    if (place.waitingOrder > 0) onStep("Place in the queue: " + toText(place.waitingOrder));
}

// --- The game server ---

Routine SignIn::enterGameServer(Ref<GameClient> client, int64_t otp) {
    NetMsg::AuthToGameServer auth;
    introduce(auth);
    auth.userNid = userNid_;
    auth.otp = otp;
    auth.buildversion = VexaVersion::buildCode;
    auth.languageType = LocalStringMgr::CurLang();
    const auto result = co_await ask(client, auth);
    // An authKey of 0 is a refusal, with the reason in errmsg.
    if (result.authKey == 0) throw Exception(result.errmsg);
    client->setAuthKey(result.authKey);
}

} // namespace game

#include "client/field/loading/GlobalServer.h"

#include "client/app/status/ClientVersion.h"
#include "client/assets/text/LocalData.h"
#include "client/net/login/LogInProcess_SelectTeam.h"
#include "client/net/session/Session.h"
#include "client/platform/signin/LoginExceptions.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "messages/global/AuthToGlobalServer.h"
#include "messages/login/Teams.h"

namespace game {

constexpr int32_t patienceMs = 10'000; // for each answer

// After a lost connection the player signs in again and chooses his character on his own server, so nothing
// has to be given back here.
const int GlobalServer::hearsOfLostLines_ = GameClient::connectionLost.add([] { signedIn_ = nullptr; });

static std::string textOf(const ReqError& error) {
    return error.serverError ? std::string(error.serverError->msg) : "";
}

Task<bool> GlobalServer::ProcessGlobalServerConnection(SceneType nextScene, std::string globalServerAddr) {
    const Ref<GameClient> client = GameClient::Instance;
    if (!client) co_return true; // nobody has signed in
    if (!globalServerAddr.empty()) {
        signedIn_ = nullptr;
        try {
            co_await ConnectToGlobalServer(client, globalServerAddr);
        } catch (const std::exception& e) {
            Logger::Warning(std::string("No global server: ") + e.what());
        }
        if (signedIn_ && client->IsConnected(true)) co_return true;
        co_await disconnect(client);
        co_return false;
    }
    if (signedIn_ || client->IsConnected(true)) {
        co_await disconnect(client);
        // When the player leaves the world for the title screen or the list of characters, he chooses one
        // there anyway.
        if (signedIn_ && nextScene == SceneType::Battle) co_await SelectChrAgain();
        signedIn_ = nullptr;
    }
    client->SetDisconnectingGlobalServer(false);
    co_return true;
}

// Closes the connection without telling anybody that it was lost.
Routine GlobalServer::disconnect(Ref<GameClient> client) {
    do {
        client->SetDisconnectingGlobalServer(true);
        client->DisconnectWithGlobalServer();
        co_await nextFrame();
    } while (client->IsConnected(true));
}

Routine GlobalServer::ConnectToGlobalServer(Ref<GameClient> client, std::string globalServerAddr) {
    if (client->IsConnected(true) && address_ != globalServerAddr) co_await disconnect(client);
    co_await LoginModule::Instance->Connect(client, true, globalServerAddr);
    address_ = globalServerAddr;
    client->SetDisconnectingGlobalServer(false); // requests go there from here on

    NetMsg::AuthToGlobalServer request;
    tellClientVersion(request);
    request.teamId = Session::teamId();
    request.languageType = LocalData::CurLanguage();
    if (const auto own = LoginModule::Instance->gameServerAuth()) {
        request.localeType = own->LocaleType;
        request.serverIdx = own->ServerIdx;
    }
    const Answer<bool> accepted;
    const auto failed = [accepted](const ReqError& error) {
        Toast::ShowMsg(
            Toast::KeyWithParam("failed_to_auth_globalserver", {toText(error.errType), textOf(error)}));
        accepted(false);
    };
    NetMsgExtension::Request(
        request, *client, [accepted](const NetMsg::AuthToGlobalServer::Result&) { accepted(true); }, failed,
        patienceMs);
    if (co_await accepted) signedIn_ = client;
}

// Chooses the same character again: for the player's own server it is still in the other world.
Routine GlobalServer::SelectChrAgain() {
    const uint64_t teamId = Session::teamId();
    const Answer<std::string> refusal; // empty when there is none
    NetMsgExtension::RequestWithLock(
        NetMsg::GoToSelectChr(), [refusal](const NetMsg::GoToSelectChr::Result&) { refusal(""); },
        [refusal](const ReqError& error) { refusal(error.serverError ? textOf(error) : "timeout"); },
        patienceMs);
    const std::string reason = co_await refusal;
    if (!reason.empty()) throw Exception(reason);
    const auto selection = std::make_shared<LogInProcess_SelectTeam>(teamId);
    selection->onCompleted = &LoginStep::SelectedTeamInfo::play; // before more comes for him
    try {
        co_await LoginModule::Instance->Process2(selection, TaskToken());
    } catch (const LoginPlatformException& e) {
        throw Exception(e.errDetail);
    }
}

} // namespace game

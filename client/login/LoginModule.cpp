/*
 * Creates the two clients of a sign-in and connects them, with retries under one common deadline.
 * Connect waits until each attempt is decided and throws a text key if none succeeds;
 * CloseConnections ends the connections of both clients.
 */
#include "client/login/LoginModule.h"

#include "client/app/options/FandomBoxWindow.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/NumberText.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"

namespace game {

namespace {

constexpr int maxAttempts = 3;
constexpr double patience = 10; // seconds for all of them

// An error of the socket goes before lateness: code 111 gives "socketexception.111" even after the
// deadline.
std::string whyNot(const std::error_code& error, bool isLate) {
    if (error) return "socketexception." + toText(error.value());
    return isLate ? "connect.timeout" : "connect.failed";
}

} // namespace

Routine LoginModule::DoInit(TaskToken) {
    // Goes through the addresses of the fields, so that the loop fills the fields themselves.
    for (Ref<GameClient>* client : {&loginClient, &gameClient}) {
        *client = object()->add<GameClient>();
        (*client)->Init();
    }
    if (!GameClient::Instance) GameClient::Instance = gameClient;
    co_return;
}

void LoginModule::OnLogIn(TeamInfo&) {
    if (BuildSetting::currentSetting().useFandomBox) startForLife(FandomBoxWindow::LoadFandomBoxInfo());
}

Routine LoginModule::Connect(Ref<GameClient> client, bool globalServer, std::string serverAddr) {
    // Fixed once before the loop: if two attempts fail after 4 seconds each, the third is waited
    // for 2 seconds at most.
    const double end = FrameLoop::realTime() + patience;
    const auto isLate = [end] { return FrameLoop::realTime() > end; };
    const auto isDecided = [=] { return isLate() || !client->IsConnecting(globalServer); };
    for (int attempt = 0; attempt < maxAttempts && !client->IsConnected(globalServer); ++attempt) {
        Logger::Info("connecting to Server: " + serverAddr);
        // A refused start throws at once, without using the attempts that are left.
        if (!client->Connect(globalServer, serverAddr)) throw Exception("connect.failed");
        co_await until(isDecided);
    }
    if (!client->IsConnected(globalServer)) {
        throw Exception(whyNot(client->GetLastError(globalServer), isLate()));
    }
    Logger::Info("connected to: " + serverAddr);
}

Routine LoginModule::ConnectToGlobalServer(std::string globalServerAddr) {
    co_await Connect(gameClient, true, globalServerAddr);
}

void LoginModule::CloseConnections() {
    // Either is null until DoInit has made it, hence the check.
    for (GameClient* client : {loginClient.get(), gameClient.get()}) {
        if (client) client->Disconnect(DisconnectType::Graceful);
    }
}

} // namespace game

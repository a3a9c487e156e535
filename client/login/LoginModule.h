#pragma once

#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/login/LoginStep.h"
#include "client/net/GameClient.h"

namespace game {

// Holds the connections of a sign-in. Players sign in at the login server, which names the game server where
// they play.
class LoginModule : public ModuleBase<LoginModule> {
public:
    Ref<GameClient> loginClient;
    Ref<GameClient> gameClient; // GameClient::Instance, unless a tool has made its own

    // None before the sign-in has come so far.
    std::shared_ptr<LoginStep::PlatformSvr_AuthAccount> platformSvr_AuthAccount;
    std::shared_ptr<LoginStep::User> user;
    std::shared_ptr<LoginStep::SelectedGameServer> selectedGameServer;
    std::shared_ptr<LoginStep::TeamList> teamList;

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnLogIn(TeamInfo& teamInfo) override;

    // Ends once that connection is up, which it may be already. There are three attempts, within 10 seconds
    // together. Without one that succeeds it throws an Exception with a key of "errormsgs":
    // "socketexception." and the number of errno, "connect.timeout" or "connect.failed".
    Routine Connect(Ref<GameClient> client, bool globalServer, std::string serverAddr);
    Routine ConnectToGlobalServer(std::string globalServerAddr);
    // Nobody hears that they end.
    void CloseConnections();
};

} // namespace game

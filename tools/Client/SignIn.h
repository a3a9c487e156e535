#pragma once

#include <functional>
#include <string>

#include "client/net/GameClient.h"
#include "messages/login/SelectGameServer.h"

namespace game {

// Signs a player in at the login server, which names a game server, and there. From then on the game's clock
// follows that server's. It is a part of the login module's object.
class SignIn : public Component {
public:
    std::function<void(const std::string&)> onStep; // what it does now

    // Throws an Exception with the reason why the player is not signed in: a key of "errormsgs" or what the
    // server said.
    Routine run(std::string loginServer);

private:
    Task<NetMsg::SelectGameServer::Result> findGameServer(Ref<GameClient> client);
    Routine enterGameServer(Ref<GameClient> client, int64_t otp);
    void onPlace(const NetMsg::SelectGameServer::Result& place);

    NetMsg::SelectGameServer::Result place_; // in the queue, or on a game server
    uint64_t userNid_ = 0;
};

} // namespace game

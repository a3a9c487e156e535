#pragma once

#include <cstdint>
#include <string>

#include "server/State.h"
#include "server/WebServer.h"

namespace game {

// Hears from clients, by HTTP, what they have paid in a simulated store, and lets the game server hand it
// out. A receipt counts when that store has signed it, and once, however often it comes:
//
//     platformServer.of(server).open(server, store.key());
class PlatformServer {
public:
    // At a free port.
    void open(GameServer& server, std::string storeKey);
    std::string address() const { return web_.address() + "/"; } // as WebPlatform::Request has it

private:
    WebServer::Reply answer(const WebServer::Request& request) const;

    GameServer* server_ = nullptr;
    std::string storeKey_; // see SimulatedStore
    WebServer web_;
};
inline const SharedState<PlatformServer> platformServer("platformserver");

} // namespace game

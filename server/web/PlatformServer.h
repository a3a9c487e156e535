#pragma once

#include <cstdint>
#include <string>

#include "server/State.h"
#include "server/web/WebServer.h"

namespace game {

// Hears from clients, by HTTP, that they give up their account or take it back, their coupons and what they
// have paid in a simulated store, and lets the game server hand it out. A receipt counts when that store has
// signed it, and once, however often it comes:
//
//     platformServer.of(server).open(server, store.key());
class PlatformServer {
public:
    // Where clients look for it whose server for several players has that port, 15002 beside 7700. Each has
    // its own: who gives up his account at one keeps that at another.
    static constexpr uint16_t portBeside(uint16_t gamePort) { return static_cast<uint16_t>(gamePort + 7302); }

    // At a free port unless one is given. Without a key there is no store, and no receipt counts.
    void open(GameServer& server, std::string storeKey, uint16_t port = 0);
    std::string address() const { return web_.address() + "/"; } // as WebPlatform::Request has it

private:
    WebServer::Reply answer(const WebServer::Request& request) const;

    GameServer* server_ = nullptr;
    std::string storeKey_; // see SimulatedStore
    WebServer web_;
};
inline const SharedState<PlatformServer> platformServer("platformserver");

} // namespace game

#pragma once

#include <cstdint>
#include <unordered_map>

#include "server/GameServer.h"
#include "server/Player.h"

namespace game {

// All who play at this moment, by their characters. For who looks for many of them in each frame:
// GameServer::findPlayer asks all players each time, and a crowd would hold up the server.
class Playing {
public:
    explicit Playing(const GameServer& server) {
        for (const auto& [connection, player] : server.players) {
            if (player->team) all_.emplace(player->team->Id(), player.get());
        }
    }
    Player* find(uint64_t teamId) const { // null for none
        const auto found = all_.find(teamId);
        return found == all_.end() ? nullptr : found->second;
    }

private:
    std::unordered_map<uint64_t, Player*> all_;
};

} // namespace game

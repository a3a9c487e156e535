#pragma once

#include <cstdint>
#include <deque>

#include "messages/login/SelectGameServer.h"

namespace game {

class Player;

// Who waits at the login server until there is room for him, the next one first. Those who have played go
// before newcomers, and the last tenth of the places is theirs.
class Queue {
public:
    int32_t room = 1000; // for players at once

    // Lets him in, or gives him a place behind the others of his kind. He hears whenever that changes.
    void join(Player& player, const NetMsg::SelectGameServer& request,
              NetMsg::SelectGameServer::Result& reply);
    void leave(const Player& player);
    void update(); // once a frame

private:
    struct Waiting {
        Player* player;
        NetMsg::SelectGameServer request;
        int32_t place; // that he knows
    };
    bool isFull(const Player& forWhom) const;
    static void letIn(Player& player, NetMsg::SelectGameServer::Result& reply);

    std::deque<Waiting> waiting_;
};

} // namespace game

#pragma once

#include <cstddef>
#include <cstdint>
#include <deque>
#include <map>

#include "messages/login/SelectGameServer.h"

namespace game {

class Account;
class GameServer;
class Player;

// The line of players who wait at the login server until the game server has room. Accounts that have played
// before (`hasPlayed`) stand before newcomers, and the last tenth of the places is kept for them. While one
// of them waits, newcomers may have no more than half of the places.
class Queue {
public:
    int32_t room = 1000; // players at once
    // Players and everybody who waits. When there are more, guests have to go.
    std::size_t connections = 3'000;
    std::size_t keptPlaces = 5'000; // how many places are remembered of those who have lost their connection

    // Lets the player in, or gives him a place behind those of his kind who have waited longer. He is told
    // whenever his place changes.
    void join(Player& player, const NetMsg::SelectGameServer& request,
              NetMsg::SelectGameServer::Result& reply);
    void leave(const Player& player);
    // The player's connection has ended. If he comes back soon he has his place in line again, or the first
    // one if he was playing.
    void lost(const Player& player);
    // Whether somebody who was let in may still come to the game server. If he is late, another one may have
    // his place: a few more than `room` may play then.
    bool admits(const GameServer& server, const Account& account) const;
    void arrived(const Account& account); // at the game server
    void update(GameServer& server);      // once a frame

private:
    struct Waiting {
        Player* player;
        NetMsg::SelectGameServer request;
        int32_t place; // as he was told last
        double since;  // FrameLoop::realTime
    };
    // The place of an account that has lost its connection. The account may be forgotten when it has no
    // character yet, so a guest is known by his number.
    struct LastPlace {
        uint64_t guestNumber, accountId;
        double since, until; // FrameLoop::realTime
        bool hasPlayed;
    };
    bool isFull(const Player& forWhom) const;
    void keepConnections(GameServer& server) const;
    void keepHalf(const GameServer& server) const;
    void remember(const Account& account, double since);
    std::deque<LastPlace>::iterator lastPlaceOf(const Account& account);
    void letIn(Player& player, NetMsg::SelectGameServer::Result& reply);

    std::deque<Waiting> waiting_;
    std::deque<LastPlace> lastPlaces_; // the newest last
    struct OnHisWay {
        double until; // FrameLoop::realTime, as long as he has a place
        bool hasPlayed;
    };
    std::map<uint64_t, OnHisWay> onTheirWay_; // accounts that were let in
};

} // namespace game

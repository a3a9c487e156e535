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

// Who waits at the login server until there is room for him, the next one first. Those who have played go
// before newcomers, and the last tenth of the places is theirs. When they wait, newcomers leave half of all.
class Queue {
public:
    int32_t room = 1000;             // for players at once
    std::size_t connections = 3'000; // with those who wait or do nothing: the others are for who comes
    std::size_t keptPlaces = 5'000;  // of those who have lost their lines, first of those who have played

    // Lets the player in, or gives him a place behind those of his kind who have waited longer. He is told
    // whenever his place changes.
    void join(Player& player, const NetMsg::SelectGameServer& request,
              NetMsg::SelectGameServer::Result& reply);
    void leave(const Player& player);
    void lost(const Player& player); // he may come back soon: to his place, or before all if he was playing
    // Whether somebody who was let in may still come to the game server. His place may have gone to another
    // one meanwhile: there are some more for who is late, but not for a crowd.
    bool admits(const GameServer& server, const Account& account) const;
    void arrived(const Account& account); // at the game server
    void update(GameServer& server);      // once a frame

private:
    struct Waiting {
        Player* player;
        NetMsg::SelectGameServer request;
        int32_t place; // that he knows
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

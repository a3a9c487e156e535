/*
 * Puts players straight into the server's tables and its village battle, without a log-in or a
 * socket. Each gets a connection, an account and a new character, and ask then calls the server's
 * handler for a message directly, once for each player. The server owns the players and the crowd
 * owns their connections, so the crowd must end before the server does.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/text/Format.h"
#include "core/tools/FileDescriptor.h"
#include "messages/battle/EnterBattle.h"
#include "server/Answers.h"
#include "server/Connection.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/TestGame.h"

namespace game {

// Many players at once, in the village. They have no clients, and hear nothing.
class Crowd {
public:
    Crowd(TestGame& game, uint64_t size, int32_t level = 1) : server_(game.server) {
        constexpr uint64_t first = 1'000'000; // their accounts and connections
        for (uint64_t i = first; i < first + size; ++i) {
            // An empty descriptor stands where the socket would be; the same number serves as
            // connection id and account id.
            lines_.push_back(std::make_unique<Connection>(server_.wire, FileDescriptor(), i));
            auto& player = server_.players[i] = std::make_unique<Player>(server_, *lines_.back());
            player->account = server_.accounts.get(i);
            player->account->teams = {createCharacter(format("Guest{0}", i), RaceType("Crusader"), level)};
            player->choose(player->account->teams[0]);
            player->isPlaying = true;
            player->fieldId = "Village";
            NetMsg::EnterBattleState::Result reply;
            server_.battle("Village").enter(*player, reply);
            all.push_back(player.get());
        }
    }
    ~Crowd() {
        // The players refer to the connections in lines_, so they must go first; lines_ is
        // destroyed only after this body.
        for (const Player* const each : all) server_.players.erase(each->connection.id());
    }
    Crowd(const Crowd&) = delete;
    Crowd& operator=(const Crowd&) = delete;

    // Has each player of the crowd ask this.
    template <class Message>
    void ask(Message request) const {
        for (Player* const each : all) {
            // The request is a copy of the caller's, and is reused with each player's connection
            // as its session.
            request.session = &each->connection;
            (*Answers::find(request))(*each, request);
        }
    }

private:
    GameServer& server_;
    std::vector<std::unique_ptr<Connection>> lines_;

public:
    // Not owned: the pointers are valid while the server keeps the players.
    std::vector<Player*> all;
};

} // namespace game

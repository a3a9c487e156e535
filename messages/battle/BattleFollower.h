#pragma once

#include <cstdint>

#include "messages/base/NetMsgDispatcher.h"

namespace game {

class BattleSimulation;
class BattleWorld;
class Monster;

// Applies what the server tells of a battle to the one that a client runs by the same rules: who comes,
// moves, acts, is hit and dies. Units that are not there are passed over.
class BattleFollower {
public:
    // heroId: the player's own character, whose skills the client has begun by itself; 0 for a spectator.
    BattleFollower(BattleSimulation& simulation, uint64_t heroId);
    void take(const NetMsgResult& message) { dispatcher_.HandleMsg(message); }

private:
    void hearOfUnits();
    void hearOfMoves();
    void hearOfSkills();
    void hearOfStates();
    void hearOfDeaths();

    template <class Message, class Action>
    void on(Action action) {
        dispatcher_.SetHandler<Message>([this, action](const Message& message) {
            if (Monster* const found = unit(message.monsterUid)) action(*found, message);
        });
    }
    BattleWorld& world() const;
    Monster* unit(uint64_t uid) const;

    BattleSimulation& simulation_;
    const uint64_t heroId_;
    NetMsgDispatcher dispatcher_;
};

} // namespace game

#pragma once

#include <memory>

#include "battle/simulation/BattleSimulation.h"
#include "messages/base/NetMsgDispatcher.h"
#include "messages/battle/EnterBattle.h"

namespace game {

class Monster;
class ClientPacketShield;

// A client's side of a battle, without views: the simulation, which follows what the server tells.
class BattleFollower {
public:
    // heroId: the player's own character.
    BattleFollower(const NetMsg::EnterBattleState::Result& entered, uint64_t heroId,
                   ClientPacketShield& shield);
    // Of a simulation whose entities are still to come. 0 for a mere spectator.
    explicit BattleFollower(std::unique_ptr<BattleSimulation> empty, uint64_t heroId = 0);

    std::unique_ptr<BattleSimulation> simulation;
    BattleWorld& world() const { return simulation->world(); }
    Monster* unit(uint64_t uid) const;
    Monster* hero() const { return unit(heroId_); }

    void take(const NetMsgResult& message) { dispatcher_.HandleMsg(message); }
    void update() { simulation->update(1); }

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

    const uint64_t heroId_;
    NetMsgDispatcher dispatcher_;
};

} // namespace game

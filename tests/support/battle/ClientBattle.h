#pragma once

#include <memory>

#include "battle/simulation/BattleSimulation.h"
#include "messages/battle/BattleFollower.h"
#include "messages/battle/EnterBattle.h"

namespace game {

class ClientPacketShield;

// A client's side of a battle, without views.
class ClientBattle {
public:
    // heroId: the player's own character.
    ClientBattle(const NetMsg::EnterBattleState::Result& entered, uint64_t heroId,
                 ClientPacketShield& shield);
    // Of a simulation whose entities are still to come. 0 for a mere spectator.
    explicit ClientBattle(std::unique_ptr<BattleSimulation> empty, uint64_t heroId = 0);

    const std::unique_ptr<BattleSimulation> simulation;
    BattleWorld& world() const { return simulation->world(); }
    Monster* unit(uint64_t uid) const;
    Monster* hero() const { return unit(heroId_); }

    void take(const NetMsgResult& message) { follower_.take(message); }
    void update() { simulation->update(1); }

private:
    const uint64_t heroId_;
    BattleFollower follower_;
};

} // namespace game

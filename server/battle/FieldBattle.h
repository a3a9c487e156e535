#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "messages/battle/EnterBattle.h"
#include "server/Player.h"
#include "server/battle/BattleRules.h"

namespace game {

// A field of the sample game with all who are there. It decides what happens, and BattleNews tells their
// clients.
class FieldBattle {
public:
    explicit FieldBattle(const FieldData& field);
    ~FieldBattle();

    BattleSimulation simulation;
    BattleWorld& world() const { return simulation.world(); }
    BattleRules rules{world()};

    // The reply gets all that the client needs to follow.
    void enter(Player& player, NetMsg::EnterBattleState::Result& reply);
    void leave(Player& player);
    void update(); // once a frame

    // To all clients in the field, but for one.
    void tell(const NetMsgResult& message, const Player* except = nullptr) const;
    void refresh(Monster& unit) const; // tells it whole
    void revive(Monster& unit);

private:
    void died(Monster& unit, Monster* killer);
    void rewardKills();
    void reward(Player& player, const Monster& killed);
    void endRevivals();
    void respawn();
    void showAll(Player& player, BattleSnapshot& snapshot) const;

    struct Respawn {
        const SpawnPointData* point;
        DateTimeOffset time;
    };
    struct Kill {
        uint64_t unit, killer;
    };
    class Deaths;

    std::vector<Player*> players_;
    std::vector<Respawn> respawns_;
    std::vector<Kill> kills_; // of this frame
    std::vector<uint64_t> reviving_;
};

} // namespace game

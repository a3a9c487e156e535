#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "data/field/points/PosRot.h"
#include "messages/battle/EnterBattle.h"
#include "server/Player.h"
#include "server/battle/BattleRules.h"
#include "server/battle/BossMarks.h"
#include "server/battle/Gathering.h"
#include "server/battle/Peace.h"
#include "server/battle/deaths/Respawns.h"
#include "server/battle/deaths/Revivals.h"
#include "server/battle/deaths/Spoils.h"

namespace game {

class BattleNews;
class Course;

// A field of the sample game with all who are there, or a battle of another type, which has a course. It
// decides what happens, and BattleNews tells their clients.
class FieldBattle {
public:
    explicit FieldBattle(const FieldData& field);
    // These players are on their way there.
    FieldBattle(const FieldData& field, std::unique_ptr<Course> itsCourse,
                const std::vector<Player*>& players);
    ~FieldBattle();

    BattleSimulation simulation;
    BattleWorld& world() const { return simulation.world(); }
    BattleRules rules{world()};
    const std::unique_ptr<Course> course; // none for an open field

    // Brings in the player's character. The reply gets all that his client needs to follow the battle.
    void enter(Player& player, NetMsg::EnterBattleState::Result& reply);
    // The player leaves. When he also leaves the game, or has lost his line, his unit may stay for a while.
    void leave(Player& player, bool isGone = false);
    void remove(uint64_t teamId);        // a unit that has stayed
    void bringPet(const Player& player); // the one he has chosen, unless it has just fallen
    const std::vector<Player*>& players() const { return players_; }
    Player* playerOf(uint64_t teamId) const; // null when he is not here
    // Whether the unit has stayed because its player may come back.
    bool awaits(uint64_t teamId) const { return awaited_.contains(teamId); }
    bool isDisturbed(const Player& player) const; // he has hit somebody or was hit in the last seconds
    PosRot placeOf(int32_t side) const;           // where the side begins
    void update();                                // once a frame
    // Does it when the present update is through. A new level or skill makes the unit anew, which must not
    // happen while it acts.
    void later(std::function<void()> action) { later_.push_back(std::move(action)); }

    // To all clients in the field, but for one.
    void tell(const NetMsgResult& message, const Player* except = nullptr) const;
    // Sends all about the unit anew, to all clients or only to one.
    void refresh(Monster& unit, Player* only = nullptr) const;
    // Brings a fallen unit back to life, where it lies or where its side begins.
    void revive(Monster& unit, bool inPlace = false) { revivals_.begin(unit, inPlace); }

private:
    class Listener;

    FieldBattle(const FieldData& field, std::shared_ptr<BattleParam> param,
                std::unique_ptr<Course> itsCourse);
    void died(Monster& unit, Monster* killer);
    void showAll(Player& player, BattleSnapshot& snapshot) const;
    void endAbsences();

    Peace peace_{*this};
    Gathering gathering_{*this};
    BossMarks bosses_{*this};
    Spoils spoils_{*this};
    Respawns respawns_{*this};
    const std::shared_ptr<BattleNews> news_; // behind those who hear of the same events
    Revivals revivals_{*this, *news_};
    std::vector<Player*> players_;
    std::map<uint64_t, int64_t> awaited_; // units that have stayed, by id: until which game tick
    std::vector<std::function<void()>> later_;
};

} // namespace game

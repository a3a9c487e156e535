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
    // With those who are on their way.
    FieldBattle(const FieldData& field, std::unique_ptr<Course> itsCourse,
                const std::vector<Player*>& players);
    ~FieldBattle();

    BattleSimulation simulation;
    BattleWorld& world() const { return simulation.world(); }
    BattleRules rules{world()};
    const std::unique_ptr<Course> course; // none for an open field

    // The reply gets all that the client needs to follow.
    void enter(Player& player, NetMsg::EnterBattleState::Result& reply);
    void leave(Player& player, bool isGone = false); // from the game: then he may be left behind
    void remove(uint64_t teamId);                    // the unit of who was
    void bringPet(const Player& player);             // that he has chosen; one that has just fallen rests
    const std::vector<Player*>& players() const { return players_; }
    Player* playerOf(uint64_t teamId) const;                                 // null for none
    bool awaits(uint64_t teamId) const { return awaited_.contains(teamId); } // its unit is there without him
    bool isDisturbed(const Player& player) const; // he has hit or was hit in the last seconds
    PosRot placeOf(int32_t side) const;           // where it begins, if the field has several places
    void update();                                // once a frame
    // Behind the update that runs: a new level or a new skill remakes the unit, which may be at work.
    void later(std::function<void()> action) { later_.push_back(std::move(action)); }

    // To all clients in the field, but for one.
    void tell(const NetMsgResult& message, const Player* except = nullptr) const;
    void refresh(Monster& unit, Player* only = nullptr) const; // tells it whole, to all clients or that one
    // Else where the field begins, or its side.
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
    std::map<uint64_t, int64_t> awaited_; // by their ids who have lost their lines: until which game tick
    std::vector<std::function<void()>> later_;
};

} // namespace game

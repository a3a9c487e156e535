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

// A battle on the sample game's server, with all players and monsters that are there: either an open field,
// or a battle of another type, which has a Course. It decides what happens, and BattleNews tells the clients.
class FieldBattle {
public:
    explicit FieldBattle(const FieldData& field); // an open field
    // A battle of another type. `players` are those who are on their way to it.
    FieldBattle(const FieldData& field, std::unique_ptr<Course> itsCourse,
                const std::vector<Player*>& players);
    ~FieldBattle();

    BattleSimulation simulation;
    BattleWorld& world() const { return simulation.world(); }
    BattleRules rules{world()};
    const std::unique_ptr<Course> course; // null for an open field

    // Adds the player's character, and fills the reply with what his client must know to show the battle.
    void enter(Player& player, NetMsg::EnterBattleState::Result& reply);
    // Removes the player from the battle. `isGone` means that he leaves the game, too. Then his unit may stay
    // for a while if he is in the middle of a fight: see LeftBehind and Course::staysFor.
    void leave(Player& player, bool isGone = false);
    void remove(uint64_t teamId); // removes such a unit, whose player has left before
    // Shows the pet that the player has selected, unless it has died a moment ago.
    void bringPet(const Player& player);
    const std::vector<Player*>& players() const { return players_; }
    Player* playerOf(uint64_t teamId) const; // null when that character's player is not here
    // Whether the character's unit is still here although its player has lost his connection.
    bool awaits(uint64_t teamId) const { return awaited_.contains(teamId); }
    bool isDisturbed(const Player& player) const; // whether he has hit or was hit in the last seconds
    PosRot placeOf(int32_t side) const;           // where that side begins
    void update();                                // once a frame
    // Calls `action` when the present update of the simulation is done. Use it from events of the battle for
    // all that removes or remakes units, such as a new level: the simulation may still be working with them.
    void later(std::function<void()> action) { later_.push_back(std::move(action)); }

    // Sends a message to all clients in the battle, except for one.
    void tell(const NetMsgResult& message, const Player* except = nullptr) const;
    // Sends the whole present state of the unit to all clients, or only to one.
    void refresh(Monster& unit, Player* only = nullptr) const;
    // Lets a dead unit come back to life where it lies, or at the start of the field or of its side.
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
    const std::shared_ptr<BattleNews> news_; // declared after those above: they hear of events first
    Revivals revivals_{*this, *news_};
    std::vector<Player*> players_;
    std::map<uint64_t, int64_t> awaited_; // by characters: until which game tick the units stay
    std::vector<std::function<void()>> later_;
};

} // namespace game

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "tools/Battle/Say.h"

namespace game {

class BattleRules;
class FieldData;
class ItemData;
class Reporter;
class TeamInfo;
enum class ItemKindType : int32_t;

// One battle of the sample game, by its BattleRules: a character, with its pet and allies, against the
// monsters of a field, or of a dungeon's areas one after the other. Whoever kills a monster brings the
// character its rewards.
//
// The game's clock belongs to the battle while it lives, so that it takes no longer than its computing, and
// is the same each time for the same seed.
class Fight {
public:
    // The monsters have their own levels, unless monsterLevel says otherwise.
    Fight(const FieldData& field, TeamInfo& team, int32_t seed, Say say, int32_t monsterLevel = 0);
    ~Fight();

    // Another character at the side of the first. It must outlive the battle.
    void join(const TeamInfo& ally);
    // The character uses an item of its bag that starts a buff. False when it has none, or another one of the
    // kind cools down.
    bool use(const ItemData& item);

    // Fights until one side is dead, or so many seconds of the battle have passed. True when the monsters are
    // dead.
    bool run(float maxSeconds);

    BattleWorld& world() { return world_; }
    BattleRules& rules() { return *rules_; } // more monsters may come between two runs
    // Runs after each frame. Battle time is in ticks.
    std::function<void(float seconds, int64_t now)> onFrame;
    // Hears of each monster of the field that was killed, before its rewards are given.
    std::function<void(const RaceType& race)> onKill;

private:
    class Clock;
    class Listener;

    void listen();
    Monster& addCharacter(const TeamInfo& team);
    bool isWon(); // no monsters are left, and none come
    void usePotions();
    bool usePotion(ItemKindType kind);
    void reward(const Monster& killed);
    void say(const std::string& line) const;

    const std::shared_ptr<Clock> clock_;
    TeamInfo& team_;
    const Say say_;
    const std::shared_ptr<Reporter> reporter_;
    BattleWorld world_;
    std::unique_ptr<BattleRules> rules_;
    Monster* hero_ = nullptr;
    int32_t area_ = -1;                  // of a dungeon, the one that is fought for
    std::vector<const Monster*> deaths_; // of this frame
    std::map<int32_t, float> readyAt_;   // seconds, by the kind of an item's buff
    std::set<const Monster*> riders_;    // that were seen on their vehicles
    float seconds_ = 0;
};

} // namespace game

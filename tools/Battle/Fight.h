#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "tools/Battle/QuestLog.h"

namespace game {

class FieldData;
class TeamInfo;

// One battle of the sample game: a character against the monsters of a field. All fight by the same simple
// rule: go for the nearest enemy in sight and use the first skill that can be used. Killing brings the
// character its rewards.
//
// The game's clock belongs to the battle while it runs, so that it takes no longer than its computing, and is
// the same each time for the same seed.
class Fight {
public:
    // Hears each event as a line.
    using Say = std::function<void(const std::string& line)>;

    Fight(const FieldData& field, TeamInfo& team, int32_t seed, Say say);
    ~Fight();

    // Until one side is dead, or so many seconds of the battle have passed. True when the monsters are dead.
    bool run(float maxSeconds);

    BattleWorld& world() { return world_; }
    // Runs after each frame. Battle time is in ticks.
    std::function<void(float seconds, int64_t now)> onFrame;

private:
    class Clock;
    class Reporter;

    void addHero();
    void addMonsters();
    void act(Monster& unit);
    Monster* nearestEnemy(Monster& unit) const;
    void reward(const Monster& killed);
    void say(const std::string& line) const;

    const std::shared_ptr<Clock> clock_;
    TeamInfo& team_;
    const Say say_;
    QuestLog quests_;
    BattleWorld world_;
    Monster* hero_ = nullptr;
    std::vector<std::pair<const Monster*, bool>> deaths_; // of this frame, and whether the hero killed
    float seconds_ = 0;
    int32_t skillRunId_ = 0;
};

} // namespace game

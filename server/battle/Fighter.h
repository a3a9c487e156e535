#pragma once

#include <cstdint>
#include <optional>

#include "battle/monsters/IBrain.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"

namespace game {

class Skill;
class SkillTarget;

// The brain of the units that the sample game's server controls. They attack the enemy who has made them
// angriest, or else the nearest one in sight, with the first skill that can be used.
class Fighter : public IBrain {
public:
    // `skillRuns` is the battle's last number of a skill's use, which grows with each use. `helpRange` is how
    // far the unit goes to help others, in metres; below 0 for that of its race.
    Fighter(Monster& unit, int32_t& skillRuns, float helpRange = -1)
        : unit_(unit), skillRuns_(skillRuns), helpRange_(helpRange) {}

    int64_t begins = 0; // a game tick, until which it only looks on
    Text vehicle;       // what it rides on long ways, empty for none
    // How far it sees enemies, in metres, 0 for that of its race. Peaceful races attack nobody even so.
    float sight = 0;
    // Where the unit lives. It follows nobody farther from there than pursuitRange, in metres, and goes back
    // when nobody is left.
    struct Home {
        Vector3 pos;
        float pursuitRange;
        float strollRange = 0; // metres around `pos` in which it walks about when it has nothing to do
    };
    std::optional<Home> home;

    void think(float deltaTime) override;
    float getHelpRange() const override { return helpRange_; }
    void onDead(Monster*) override {}
    void onAreaPrepared() override {}
    void setPartyFollow(Monster*) override {}
    void stopPartyFollow() override {}
    bool isPartyFollowing() const override { return false; }
    void ClearSkipCount() override {}
    bool isRotatable() const override { return true; }
    BrainDebugInfo GetDebugInfo() const override;

private:
    Monster* findEnemy() const;
    // Null when there is nothing to do about that enemy.
    const Skill* chooseSkill(Monster& enemy, SkillTarget& target) const;
    void followOwner() const;
    bool returnsHome();
    void stroll();
    void goTo(const SkillTarget& target) const;

    Monster& unit_;
    int32_t& skillRuns_;
    const float helpRange_;
    int64_t nextStroll_ = 0;   // a game tick
    bool returnsHome_ = false; // it has given up and sees nobody on its way
};

} // namespace game

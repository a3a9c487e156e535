#pragma once

#include <cstdint>
#include <optional>

#include "battle/monsters/IBrain.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"

namespace game {

class Skill;
class SkillTarget;

// How all units of the sample game fight: they go for whom they are angry with, or else for the nearest enemy
// in sight, and use the first skill that can be used.
class Fighter : public IBrain {
public:
    // Each use of a skill takes the next number of skillRuns. Below 0 the race of the unit decides how far it
    // goes to help.
    Fighter(Monster& unit, int32_t& skillRuns, float helpRange = -1)
        : unit_(unit), skillRuns_(skillRuns), helpRange_(helpRange) {}

    Text vehicle;    // that it takes on long ways, empty for none
    float sight = 0; // in metres, 0 for that of its race. Who is peaceful stays so.
    // Where the unit lives. It follows nobody farther from there than pursuitRange, in metres, and goes back
    // when nobody is left.
    struct Home {
        Vector3 pos;
        float pursuitRange;
        float strollRange = 0; // where it goes about when there is nothing else to do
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

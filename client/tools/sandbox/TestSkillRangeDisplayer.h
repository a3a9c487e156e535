#pragma once

#include <vector>

#include "battle/skills/SkillTarget.h"
#include "client/battle/view/UnitLink.h"
#include "engine/objects/SceneObject.h"

namespace game {

class BattleWorld;
class Skill;
class SkillRangeEffect;

// Shows developers whom a skill has just reached: rings on the ground, and lines to them, within a ring as
// far as it can reach. It goes with its object.
class TestSkillRangeDisplayer : public Component {
public:
    struct History {
        UnitLink body; // whose skill it is
        int32_t skillType = 0;
        SkillTarget target;
        std::vector<UnitLink> targetMobs;
        int32_t timingNum = 0;
    };

    // The root may be none.
    static TestSkillRangeDisplayer& Create(BattleWorld& world, SceneObject* root);

    // The last search, until somebody begins another skill.
    const std::vector<History>& histories() const { return histories_; }

private:
    class Listener;

    void add(Monster& body, const Skill& skill, const SkillTarget& target, int32_t timingNum,
             const std::vector<Monster*>& targetMobs);
    void ClearHistories();
    void draw() const;
    void showReach(const Vector3& from, float dist);

    std::vector<History> histories_;
    Ref<SkillRangeEffect> reach_;
};

} // namespace game

#pragma once

#include <cstdint>
#include <memory>
#include <set>

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/view/WorldProxy.h"
#include "core/generic/Event.h"

namespace game {

class SkillSummonOpData;

// A battle that runs here alone, with all that players see of it. It decides what else a server does: what
// skills summon, when reactions run, and how long the dead lie there. Once one side is dead it stands still,
// until there are enemies again.
//
//     OfflineBattle battle(ground, *stage->sceneParam(), root);
//     battle.add(info, 1, place);
//     battle.update(); // in each frame
class OfflineBattle {
public:
    // The ground must outlive it. Views come below the root.
    OfflineBattle(const FieldData& ground, BattleSceneParam& sceneParam, SceneObject* root);
    ~OfflineBattle();

    BattleSimulation simulation;
    BattleWorld& world() const { return simulation.world(); }
    WorldProxy& worldProxy() const { return *worldProxy_; }

    // Adds a unit, which is there at once. The owner may be none.
    Monster& add(const std::shared_ptr<MonsterInfo>& info, int32_t teamFlag, const Vector3& pos,
                 Monster* owner = nullptr);
    void setTeamImmortals(int32_t teamFlag, bool immortal);

    void update(); // errors are logged, and the next frame goes on
    bool isOver() const { return isOver_; }
    Event<int32_t /*teamFlag*/> won; // the other sides are dead

private:
    class Listener;

    void decide();
    void onSummonMonster(Monster& summoner, const std::shared_ptr<MonsterInfo>& info, const Skill& skill,
                         const SkillSummonOpData& summon, const Vector3& pos, int32_t teamFlag);
    void checkEnd();
    std::set<int32_t> sides() const; // that have somebody alive; pets and summoned units do not count

    std::unique_ptr<WorldProxy> worldProxy_;
    int32_t passiveRuns_ = INT32_MIN; // the last number of a reaction: below 0, as on servers
    bool isFought_ = false;           // there are enemies
    bool isOver_ = false;
};

} // namespace game

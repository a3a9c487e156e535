#pragma once

#include <functional>
#include <map>

#include "battle/events/IWorldEventCallback.h"
#include "battle/world/BattleWorld.h"
#include "messages/base/NetMsgResult.h"

namespace game {

class EntitySnapshot;

// Tells clients what happens in a battle, as soon as it does, as far as they cannot work it out themselves.
class BattleNews : public IWorldEventCallback {
public:
    // To all clients but that of one unit, null for none.
    using Tell = std::function<void(const NetMsgResult& message, const Monster* except)>;

    // Listens to the world from now on; add it there as a callback too.
    BattleNews(BattleWorld& world, Tell tell);

    void onExecuteOperationEffectToTarget(Monster& self, Skill& skill, const SkillOperation& operation,
                                          int32_t skillRunId, int32_t timingIdx, Monster& target) override;
    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation& operation,
                                        int32_t skillRunId, int32_t timingIdx, Monster& target,
                                        const OperationResult& result) override;
    void onProjectileDestroyed(Projectile& projectile, bool hit) override;
    void onMonsterStateRemove(Monster& unit, const MonsterStates& removed) override;
    void onMonsterDie(Monster& unit, const DamageInfo& hit, Monster* killer) override;
    void onMonsterRevive(Monster& unit) override;
    // It comes back where it is now, with these parts of its HP and MP. The host raises onMonsterRevive then.
    void reviveStarted(const Monster& unit, float hpRate, float mpRate) const;

    static std::shared_ptr<EntitySnapshot> snapshotOf(Entity& entity);

private:
    void tell(const NetMsgResult& message, const Monster* except = nullptr) const { tell_(message, except); }
    void hearOfEntities(BattleWorldEvents& events);
    void hearOfMoves(BattleWorldEvents& events);
    void hearOfSkills(BattleWorldEvents& events);
    void hearOfStates(BattleWorldEvents& events);
    void tellLostStates(const Monster& unit, std::vector<uint64_t> ids) const;
    void skillActivated(Monster& unit, int32_t skillType, const SkillTarget& target, int32_t skillRunId);

    const Tell tell_;

    // What an operation ends is told after it: clients take a hit off the shield that it uses up. For each
    // unit at which one is at work the states that it lost.
    std::map<uint64_t, std::vector<uint64_t>> lostStates_;
};

} // namespace game

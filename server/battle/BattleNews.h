#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "battle/events/IWorldEventCallback.h"
#include "battle/world/BattleWorld.h"
#include "messages/base/NetMsgResult.h"

namespace game {

class EntitySnapshot;
namespace NetMsg {
class AddEntities;
}

// Tells clients at once what happens in a battle, except for what they can calculate themselves.
class BattleNews : public IWorldEventCallback {
public:
    // Sends a message to all clients but that of one unit, null for none.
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
    void onError(Entity& entity, const std::exception& error, std::string_view message) override;
    // Tells that a unit begins to come back to life at its present place, and will have these parts of its
    // highest HP and MP. When it has come back, the caller raises onMonsterRevive.
    void reviveStarted(const Monster& unit, float hpRate, float mpRate) const;

    static std::shared_ptr<EntitySnapshot> snapshotOf(Entity& entity);
    // A message that adds this entity alone. It may then be larger than in a message with several.
    static NetMsg::AddEntities arrivalOf(Entity& entity);

private:
    void tell(const NetMsgResult& message, const Monster* except = nullptr) const { tell_(message, except); }
    void tell(const std::vector<std::shared_ptr<const NetMsgResult>>& messages) const {
        for (const auto& message : messages) tell(*message);
    }
    void hearOfEntities(BattleWorldEvents& events);
    void hearOfMoves(BattleWorldEvents& events);
    void hearOfSkills(BattleWorldEvents& events);
    void hearOfStates(BattleWorldEvents& events);
    void tellLostStates(const Monster& unit, std::vector<uint64_t> ids) const;
    // Null when there is nothing to tell: a state that the unit has again is not lost, as a skill that acts
    // several times renews its own.
    static std::shared_ptr<const NetMsgResult> lossOf(const Monster& unit, std::vector<uint64_t> ids);
    void skillActivated(Monster& unit, int32_t skillType, const SkillTarget& target, int32_t skillRunId);

    const Tell tell_;

    using Messages = std::vector<std::shared_ptr<const NetMsgResult>>;

    // An operation of a skill that is being applied to a unit. What it causes, such as the end of a state, is
    // told after its own result: clients must calculate a hit with the shields that the unit had before.
    struct Work {
        uint64_t target;
        const SkillOperation* operation;
        int32_t skillRunId, timingIdx;
        std::vector<uint64_t> lostStates;
        Messages results;
    };
    Work* workOn(const Monster& unit); // the operation that began last, null for none
    // Removes an operation from the list, with those that it has caused, and returns it. What an operation
    // does to its caster is not in the list; then the result is empty.
    Work endWork(const Monster& target, const SkillOperation& operation, int32_t skillRunId,
                 int32_t timingIdx);
    template <class Message>
    void tellAfterWork(const Monster& unit, const Message& message);
    std::vector<Work> works_; // each was caused by the one before it

    // What new units did to others before clients knew them, by the uids of the new ones. It is told after
    // their arrival.
    std::map<uint64_t, Messages> early_;
};

} // namespace game

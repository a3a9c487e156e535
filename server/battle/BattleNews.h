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

// Tells clients what happens in a battle, as soon as it does, as far as they cannot work it out themselves.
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
    // Tells that a unit comes back where it is now, with these parts of its HP and MP. The host raises
    // onMonsterRevive then.
    void reviveStarted(const Monster& unit, float hpRate, float mpRate) const;

    static std::shared_ptr<EntitySnapshot> snapshotOf(Entity& entity);
    // Brings it to a client, by itself: then it may be larger than what messages with several hold.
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
    void skillActivated(Monster& unit, int32_t skillType, const SkillTarget& target, int32_t skillRunId);

    const Tell tell_;

    using Messages = std::vector<std::shared_ptr<const NetMsgResult>>;

    // An operation that is at work on a unit. What it ends there is told after it, and so is what others do
    // to the unit meanwhile: clients take a hit off the shields of before, not off one that it brings about.
    struct Work {
        uint64_t target;
        const SkillOperation* operation;
        int32_t skillRunId, timingIdx;
        std::vector<uint64_t> lostStates;
        Messages results;
    };
    Work* workOn(const Monster& unit); // the latest, null for none
    // Takes it off the list with all within it. None for what an operation does to its caster.
    Work endWork(const Monster& target, const SkillOperation& operation, int32_t skillRunId,
                 int32_t timingIdx);
    template <class Message>
    void tellAfterWork(const Monster& unit, const Message& message);
    std::vector<Work> works_; // each within the one before it

    // What units did to others when they were made. Clients can follow that once they know them.
    std::map<uint64_t, Messages> early_;
};

} // namespace game

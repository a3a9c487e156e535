/*
 * Passes each event of a battle's world on to the registered callbacks, one after another in the
 * order of protocols_. The methods differ in their arguments alone, and forward does the loop for
 * all of them. It runs within the call that raises the event, so the lambdas may capture by
 * reference, and the raiser goes on when the last callback has returned. An exception from a
 * callback leaves the loop, and those after it do not hear of the event.
 */
#include "battle/events/BattleWorldEvents.h"

namespace game {

// A callback that is added meanwhile is called too.
template <class Call>
void BattleWorldEvents::forward(Call call) {
    // The size is read anew at each step, and an index stays valid when the container grows, where
    // an iterator might not. If the second of two callbacks adds a third, the size is 3 by the
    // next test and the third is called as well.
    for (std::size_t i = 0; i < protocols_.size(); ++i) call(*protocols_[i]);
}

void BattleWorldEvents::onMonsterWarp(MonsterWarpType warpType, Monster& monster, const Vector3& targetPos,
                                      float height, float duration, float speed) {
    forward([&](IWorldEventCallback& cb) {
        cb.onMonsterWarp(warpType, monster, targetPos, height, duration, speed);
    });
}
void BattleWorldEvents::onMonsterDie(Monster& monster, const DamageInfo& dmgInfo, Monster* killer) {
    // The killer is handed on unchecked, so a null one reaches the callbacks as null.
    forward([&](IWorldEventCallback& cb) { cb.onMonsterDie(monster, dmgInfo, killer); });
}
void BattleWorldEvents::onMonsterRevive(Monster& monster) {
    forward([&](IWorldEventCallback& cb) { cb.onMonsterRevive(monster); });
}
void BattleWorldEvents::onMonsterStateAdd(Monster& monster, MonsterState& added) {
    forward([&](IWorldEventCallback& cb) { cb.onMonsterStateAdd(monster, added); });
}
void BattleWorldEvents::onMonsterStateRemove(Monster& monster, const MonsterStates& removeds) {
    // Removed states come together in one call, while added ones are reported singly.
    forward([&](IWorldEventCallback& cb) { cb.onMonsterStateRemove(monster, removeds); });
}
void BattleWorldEvents::onProjectileCreated(Projectile& projectile) {
    forward([&](IWorldEventCallback& cb) { cb.onProjectileCreated(projectile); });
}
void BattleWorldEvents::onProjectileDestroyed(Projectile& projectile, bool hit) {
    forward([&](IWorldEventCallback& cb) { cb.onProjectileDestroyed(projectile, hit); });
}
void BattleWorldEvents::onProjectileFired(Projectile& projectile) {
    forward([&](IWorldEventCallback& cb) { cb.onProjectileFired(projectile); });
}
void BattleWorldEvents::onProjectileEvent(Projectile& projectile, std::string_view evt,
                                          const ProjectileEventArg& arg) {
    // evt is a view of the raiser's text and is not copied here. A callback that keeps it beyond
    // the call needs its own copy.
    forward([&](IWorldEventCallback& cb) { cb.onProjectileEvent(projectile, evt, arg); });
}
void BattleWorldEvents::onExecuteOperationByProjectile(const SkillOperation& oper, Monster& self,
                                                       const SkillTarget& target, Projectile& projectile) {
    // This variant brings the projectile and one SkillTarget. The one for a skill below brings a
    // list of units and a position.
    forward(
        [&](IWorldEventCallback& cb) { cb.onExecuteOperationByProjectile(oper, self, target, projectile); });
}
void BattleWorldEvents::onExecuteOperation(Skill& skill, const SkillOperation& oper, Monster& self,
                                           const Monsters& targets, const Vector3& pos) {
    forward([&](IWorldEventCallback& cb) { cb.onExecuteOperation(skill, oper, self, targets, pos); });
}
void BattleWorldEvents::onExecuteOperationEffectToTarget(Monster& self, Skill& skill,
                                                         const SkillOperation& oper, int32_t skillRunId,
                                                         int32_t timingIdx, Monster& tarMob) {
    forward([&](IWorldEventCallback& cb) {
        cb.onExecuteOperationEffectToTarget(self, skill, oper, skillRunId, timingIdx, tarMob);
    });
}
void BattleWorldEvents::onExecuteOperationProcToTarget(Monster& self, Skill& skill,
                                                       const SkillOperation& oper, int32_t skillRunId,
                                                       int32_t timingIdx, Monster& tarMob,
                                                       const OperationResult& result) {
    // Takes the same arguments as the effect event before it, and the operation's result besides.
    forward([&](IWorldEventCallback& cb) {
        cb.onExecuteOperationProcToTarget(self, skill, oper, skillRunId, timingIdx, tarMob, result);
    });
}
void BattleWorldEvents::onGetSkillTargetMobs(Monster& body, Skill& skill, const SkillTarget& target,
                                             int32_t timingNum, const Monsters& targetMobs) {
    // The list is const here, so a callback can look at the targets but not add or drop one
    // through it.
    forward([&](IWorldEventCallback& cb) {
        cb.onGetSkillTargetMobs(body, skill, target, timingNum, targetMobs);
    });
}
void BattleWorldEvents::onError(Entity& entity, const std::exception& exception, std::string_view msg) {
    // The exception comes as a reference to its base class. Copying it would lose the derived
    // part, so a callback that needs it later should take what() as text.
    forward([&](IWorldEventCallback& cb) { cb.onError(entity, exception, msg); });
}

} // namespace game

#pragma once

#include <functional>
#include <string>

#include "battle/events/IWorldEventCallback.h"
#include "battle/events/OperateType.h"
#include "core/containers/Maybe.h"
#include "core/generic/MulticastEvent.h"
#include "core/values/Vec3.h"

namespace game {

class MonsterInfo;
class MonsterShield;
class SkillBuffUnit;
class SkillProjectileFireData;
class SkillSummonOpData;
class SpawnData;
enum class MonsterStateType : int32_t;

// How views and hosts follow a battle: by single events, which they may join and leave from any thread, or by
// a callback that hears all operations of IWorldEventCallback. The battle raises them on its own thread:
//
//     world.events.onMonsterStop.add([](Monster& monster, const Vector3& pos) { ... });
//     world.events.fireMonsterStop(monster, pos);
//
// An exception of a listener reaches whoever raised the event.
class BattleWorldEvents : public IWorldEventCallback {
public:
    using Projectiles = std::vector<std::shared_ptr<Projectile>>;

#define WORLD_EVENT(onEvent, fireEvent, ...)   \
    MulticastEvent<void(__VA_ARGS__)> onEvent; \
    template <class... Args>                   \
    void fireEvent(Args&&... args) {           \
        onEvent(std::forward<Args>(args)...);  \
    }

    // Its damages over time have changed.
    WORLD_EVENT(onDotChanged, fireDotChanged, Monster& monster)
    // One tick of them.
    WORLD_EVENT(onDotDamage, fireDotDamage, Monster& monster, uint64_t attackerId, int32_t attackerLevel,
                const DamageInfo& dmgInfo)
    // For the host to raise.
    WORLD_EVENT(onFollowTarget, fireFollowTarget, Monster& monster, Monster& target, float dist)
    // 0 for none.
    WORLD_EVENT(onSetMainTarget, fireSetMainTarget, Monster& monster, uint64_t targetId)
    // It joins now and appears after so many seconds. The spawn data may be null.
    WORLD_EVENT(onEntityAdded, fireEntityAdded, Entity& entity, float delay, bool spawned,
                const SpawnData* spawnData, const Maybe<Vec3>& spawnPos)
    WORLD_EVENT(onEntityRemoved, fireEntityRemoved, Entity& entity)
    // Only of entities in a section.
    WORLD_EVENT(onEntityPosChanged, fireEntityPosChanged, Entity& entity)
    // The shield may be null.
    WORLD_EVENT(onAddLegacyState, fireAddLegacyState, Monster& monster, uint64_t stateUid,
                MonsterStateType type, bool isGood, const List<SkillBuffUnit>& units, float keepTime,
                const MonsterShield* shield)
    // It walks to a target or retreats.
    WORLD_EVENT(onMonsterMoveStarted, fireMonsterMoveStarted, Monster& monster)
    WORLD_EVENT(onMonsterStop, fireMonsterStop, Monster& monster, const Vector3& pos)
    WORLD_EVENT(onArrivedToNpc, fireArrivedToNpc, Monster& monster, const std::string& npcid)
    // For the host to raise.
    WORLD_EVENT(onBattleEnd, fireBattleEnd, int32_t winTeamFlag)
    // Empty when it dismounts.
    WORLD_EVENT(onMonsterRide, fireMonsterRide, Monster& monster, const Text& vehicleType)
    // The invoker may be null.
    WORLD_EVENT(onPassiveTriggered, firePassiveTriggered, Monster& monster, Skill& skill,
                const SkillTarget& target, Monster* invoker, bool state)
    WORLD_EVENT(onSkillActivated, fireSkillActivated, Monster& monster, int32_t skillType,
                const SkillTarget& target, int32_t skillRunId)
    // Terminated: before its end.
    WORLD_EVENT(onSkillDeactivated, fireSkillDeactivated, Monster& monster, Skill& skill, int32_t skillRunId,
                bool terminated)
    // The host that hears it adds the unit.
    WORLD_EVENT(onSummonMonster, fireSummonMonster, Monster& summoner,
                const std::shared_ptr<MonsterInfo>& monsterInfo, Skill& skill, const SkillOperation& oper,
                const SkillSummonOpData& summonOp, const Vector3& pos, int32_t teamFlag)
    WORLD_EVENT(onProjectilesCreated, fireProjectilesCreated, Monster& shooter, Skill& skill,
                const SkillProjectileFireData& fireData, int32_t timingNum, const Projectiles& projectiles)
    // The target may be null.
    WORLD_EVENT(onOperateStarted, fireOperateStarted, OperateType operateType, Monster& monster,
                Entity* targetEntity, float duration, int32_t questId, int32_t taskIdx)
    WORLD_EVENT(onOperateEnded, fireOperateEnded, OperateType operateType, Monster& monster,
                Entity* targetEntity, bool finished)
#undef WORLD_EVENT

    // Attaches a view to a unit that the world makes. For the owner of the world to set.
    std::function<void(Monster&)> onCreateMonsterProxy;
    void createMonsterProxy(Monster& member) {
        if (onCreateMonsterProxy) onCreateMonsterProxy(member);
    }

    // For as long as the world lives. One that is added twice hears everything twice.
    void addEventCallback(std::shared_ptr<IWorldEventCallback> cb) {
        protocols_.push_back(std::move(cb));
    }

    // Each calls the same operation of every callback, in the order in which they were added.
    void onMonsterWarp(MonsterWarpType warpType, Monster& monster, const Vector3& targetPos, float height,
                       float duration, float speed) override;
    void onMonsterDie(Monster& monster, const DamageInfo& dmgInfo, Monster* killer) override;
    void onMonsterRevive(Monster& monster) override;
    void onMonsterStateAdd(Monster& monster, MonsterState& added) override;
    void onMonsterStateRemove(Monster& monster, const MonsterStates& removeds) override;
    void onProjectileCreated(Projectile& projectile) override;
    void onProjectileDestroyed(Projectile& projectile, bool hit) override;
    void onProjectileFired(Projectile& projectile) override;
    void onProjectileEvent(Projectile& projectile, std::string_view evt,
                           const ProjectileEventArg& arg) override;
    void onExecuteOperationByProjectile(const SkillOperation& oper, Monster& self, const SkillTarget& target,
                                        Projectile& projectile) override;
    void onExecuteOperation(Skill& skill, const SkillOperation& oper, Monster& self, const Monsters& targets,
                            const Vector3& pos) override;
    void onExecuteOperationEffectToTarget(Monster& self, Skill& skill, const SkillOperation& oper,
                                          int32_t skillRunId, int32_t timingIdx, Monster& tarMob) override;
    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation& oper,
                                        int32_t skillRunId, int32_t timingIdx, Monster& tarMob,
                                        const OperationResult& result) override;
    void onGetSkillTargetMobs(Monster& body, Skill& skill, const SkillTarget& target, int32_t timingNum,
                              const Monsters& targetMobs) override;
    void onError(Entity& entity, const std::exception& exception, std::string_view msg) override;

private:
    template <class Call>
    void forward(Call call);

    std::vector<std::shared_ptr<IWorldEventCallback>> protocols_;
};

} // namespace game

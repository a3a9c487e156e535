#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/events/IWorldEventCallback.h"
#include "engine/objects/SceneObject.h"

namespace game {

class BattleParam;
class BattleSceneParam;
class BattleSimulation;
class BattleWorld;
class Combatant;
class Entity;
class FieldData;
class Monster;
class PetProxy;
class ProjectileProxy;
class RewardInfo;

// The battle that the player sees: a view for each entity of its world, and the directory of them all. The
// battle controller has it. What is static answers at any time: with null, 0 or an empty text when there is
// no battle.
class WorldProxy : public Object, public IWorldEventCallback {
public:
    // The simulation outlives its views and then tells this one its end. Views come below the parent.
    WorldProxy(uint64_t myTeamId, BattleSceneParam& sceneParam, BattleSimulation& simul, SceneObject* parent);
    ~WorldProxy() override;
    void Release(bool rebooting); // destroys the views
    static WorldProxy* instance() { return instance_; }

    const uint64_t myTeamId;
    const Ref<BattleSceneParam> sceneParam;
    BattleSimulation& simul() const { return simul_; }
    BattleWorld& world() const;
    const FieldData& fieldData() const;

    // --- The hero ---

    Combatant* hero() const { return hero_; }
    static Monster* heroMonster(); // also none while the player has no unit there
    bool isHero(uint64_t uid) const { return uid == myTeamId; }

    // --- The battle ---

    static const BattleParam* battleParam();
    static const FieldData* getFieldData();
    static std::string getFieldId();
    static uint64_t getBattleStateId();

    // --- Who is there ---

    // By the unit's uid. An entry may read as none.
    const std::map<uint64_t, Ref<Combatant>>& combatants() const { return combatants_; }
    Combatant* findCombatant(uint64_t uid) const;
    Combatant* findCombatant(const Monster& monster) const;
    PetProxy* findPetProxyByUid(uint64_t uid) const;

    // --- What the battle controller tells ---

    void onBattleEnd(int32_t winTeamFlag, bool lastWave);
    void onRewardDrop(const RewardInfo& reward, uint64_t deadId, bool isFieldBoss);
    void onMonsterLevelUp(const Monster& monster);

    // --- What the world tells ---

    void onMonsterWarp(MonsterWarpType warpType, Monster& monster, const Vector3& targetPos, float height,
                       float duration, float speed) override;
    void onMonsterDie(Monster& monster, const DamageInfo& dmgInfo, Monster* killer) override;
    void onMonsterStateAdd(Monster& monster, MonsterState& added) override;
    void onMonsterStateRemove(Monster& monster, const MonsterStates& removeds) override;
    void onProjectileFired(Projectile& projectile) override;
    void onProjectileDestroyed(Projectile& projectile, bool hit) override;
    void onExecuteOperationEffectToTarget(Monster& self, Skill& skill, const SkillOperation& oper,
                                          int32_t skillRunId, int32_t timingIdx, Monster& tarMob) override;
    void onError(Entity& entity, const std::exception& e, std::string_view msg) override;

private:
    static bool hasBattle() { return instance_ && !instance_->released_; }
    void listen();
    void onEntityAdded(Entity& entity, float delay, bool spawned);
    void onEntityRemoved(Entity& entity);
    void enterMonster(Monster& monster, float delay, bool spawned);
    void enterHero(Monster& monster, Combatant& view);
    void enterPet(Monster& monster);
    void onMonsterStop(const Monster& monster, const Vector3& pos);
    void onSkillDeactivated(const Monster& monster, Skill& skill, bool terminated);
    void onSetMainTarget(const Monster& monster, uint64_t targetId);
    void destroyAllProjectile();

    BattleSimulation& simul_;
    bool released_ = false;
    std::map<uint64_t, Ref<Combatant>> combatants_;
    std::map<uint64_t, Ref<PetProxy>> pets_;
    std::vector<Ref<ProjectileProxy>> projectileProxies_; // in the order in which they came
    Ref<Combatant> hero_;
    Ref<SceneObject> playerParent_, monsterParent_;
    inline static Ref<WorldProxy> instance_;
};

} // namespace game

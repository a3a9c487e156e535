#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "battle/events/IWorldEventCallback.h"
#include "client/battle/huds/IVisibleHUD.h"
#include "core/containers/Dictionary.h"
#include "core/values/RaceType.h"
#include "data/field/BattleType.h"
#include "data/field/Relation.h"
#include "engine/objects/SceneObject.h"

namespace game {

class BattleParam;
class BattleSceneParam;
class BattleSimulation;
class BattleWorld;
class Chaos;
class ClientProxy;
class Combatant;
class Entity;
class EquipInfo;
class EventShop;
class FieldData;
class FieldNpcs;
class FieldTriggerManager;
class Flag;
class FlagGoalArea;
class Monster;
class MonsterInfo;
class PetProxy;
class ProjectileProxy;
class RewardInfo;
class SfxHandle;
class SkyLightTower;
class StartArea;
class Storm;
class TempObject;
enum class OperateType : int32_t;

// The battle that the player sees: a view for each entity of its world, the NPCs of its field, and the
// directory of them all. The battle controller has it. Who needs no views asks CurrentBattle.
//
// Searches go through the views in the order in which they came.
class WorldProxy : public Object, public IWorldEventCallback {
public:
    using Combatants = Dictionary<uint64_t, Ref<Combatant>>; // an entry may read as none

    // The simulation outlives its views and then tells this one its end. Views come below the parent.
    WorldProxy(uint64_t myTeamId, BattleSceneParam& sceneParam, BattleSimulation& simul, SceneObject* parent);
    ~WorldProxy() override;
    // Destroys the views. When the same field follows, its NPCs wait for it.
    void Release(bool rebooting);
    static WorldProxy* instance() { return instance_; }

    const uint64_t myTeamId;
    const Ref<BattleSceneParam> sceneParam;
    const int32_t myTeamFlag; // the side on which the player is, of those that compete around the world
    BattleSimulation& simul() const { return simul_; }
    BattleWorld& world() const;
    const FieldData& fieldData() const;
    bool inited() const { return inited_; } // the scene has been loaded
    void setInited() { inited_ = true; }

    // --- The hero ---

    Combatant* getHero() const { return hero_; }
    PetProxy* heroPet() const { return heroPet_; }
    bool isHero(uint64_t uid) const { return uid == myTeamId; }
    bool isHero(const Entity* entity) const;
    bool isMyPet(const PetProxy* pet) const;
    bool isEnemy(const Combatant& combatant) const;
    bool IsCompany(const Entity& entity) const; // fights beside him in a quest's dungeon
    Relation getRelationWithHero(Entity& entity) const;
    // What the kind of battle makes of a unit. False where it is like everywhere.
    bool GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const;

    // --- Who is there ---

    // Those who fight, by the unit's uid.
    const Combatants& combatants() const { return combatants_; }
    int32_t GetCombatantCount() const { return static_cast<int32_t>(combatants_.size()); }
    Combatant* findCombatant(uint64_t uid) const;
    Combatant* findCombatant(const Monster& monster) const;
    Combatant* findPlayerByTeamId(uint64_t teamId) const;
    PetProxy* findPetProxyByUid(uint64_t uid) const;
    Combatant* firstMemberOfTeam(int32_t team) const;                       // alive
    Combatant* findMonsterInRange(const Vector3& pivot, float range) const; // neither player nor pet
    static Combatant* findNearestMonster(const Vector3& pivot);             // an enemy of the hero
    void destroyAllCombatants(const std::function<bool(Combatant& combatant)>& predicate);
    FieldNpcs& npcs() const { return *npcs_; } // and event shops
    FieldTriggerManager* triggerMgr() const { return triggerMgr_; }
    // Whether others are seen: players with their mounts and what they have summoned, and their pets.
    void SetHidePlayer(bool active);

    // --- Work in the field: see WorldProxyOperations.cpp ---

    static const EquipInfo HarvestEquip_Mining, HarvestEquip_Fishing; // tools for the right hand
    struct OperateSeq {
        std::string seq_start, seq_loop;      // the second follows the first, unless it is empty
        const EquipInfo* equipInfo = nullptr; // or none
        std::string sound_loop;               // for the hero, or empty
    };
    static OperateSeq GetOperateSeq(OperateType operateType);

    // --- What the battle controller tells ---

    void onBattleEnd(int32_t winTeamFlag, bool lastWave);
    void onRewardDrop(const RewardInfo& reward, uint64_t deadId, bool isFieldBoss);
    void onMonsterLevelUp(const Monster& monster);

    // --- What the world tells ---

    void onMonsterWarp(MonsterWarpType warpType, Monster& monster, const Vector3& targetPos, float height,
                       float duration, float speed) override;
    void onMonsterDie(Monster& monster, const DamageInfo& dmgInfo, Monster* killer) override;
    void onMonsterRevive(Monster& monster) override;
    void onMonsterStateAdd(Monster& monster, MonsterState& added) override;
    void onMonsterStateRemove(Monster& monster, const MonsterStates& removeds) override;
    void onProjectileCreated(Projectile& projectile) override;
    void onProjectileFired(Projectile& projectile) override;
    void onProjectileEvent(Projectile& projectile, std::string_view evt,
                           const ProjectileEventArg& arg) override;
    void onProjectileDestroyed(Projectile& projectile, bool hit) override;
    void onExecuteOperationByProjectile(const SkillOperation& oper, Monster& self, const SkillTarget& target,
                                        Projectile& projectile) override;
    void onExecuteOperation(Skill& skill, const SkillOperation& oper, Monster& self, const Monsters& targets,
                            const Vector3& rangePivotPos) override;
    void onExecuteOperationEffectToTarget(Monster& self, Skill& skill, const SkillOperation& oper,
                                          int32_t skillRunId, int32_t timingIdx, Monster& tarMob) override;
    void onError(Entity& entity, const std::exception& e, std::string_view msg) override;

private:
    void listen();
    void loadTriggers(SceneObject* parent);
    static bool CheckWindowAvailable(const ComponentType& window);

    // --- Entities: see WorldProxyEntities.cpp ---
    void onEntityAdded(Entity& entity, float delay, bool spawned);
    void onEntityRemoved(Entity& entity);
    void enterMonster(Monster& monster, float delay, bool spawned);
    void registerCombatant(const Monster& monster, Combatant& view);
    void enterPet(Monster& monster);
    void registerPet(const Monster& monster, PetProxy& view);
    void enterHero(Monster& monster, Combatant& view);
    void enterOther(Entity& entity, bool spawned); // by one of these
    void enterChaos(Chaos& chaos, bool spawned);
    void enterStartArea(StartArea& startArea);
    void enterTempObject(TempObject& tempObject);
    void enterFlag(Flag& flag);
    void enterFlagGoalArea(FlagGoalArea& flagGoalArea);
    void enterEventShop(EventShop& eventShop, bool spawned);
    void enterStorm(Storm& storm);
    void enterSkyLightTower(SkyLightTower& tower);
    static ClientProxy* viewOfOther(const Entity& entity); // none also for those who fight
    SceneObject* groupOf(const Monster& monster) const;
    Routine showBossSpawnNotify(RaceType bossType, int32_t area, uint32_t spawnTime, bool isFieldBoss);

    // --- Events ---
    void onMonsterStop(const Monster& monster, const Vector3& pos);
    void onSkillDeactivated(const Monster& monster, Skill& skill, bool terminated);
    void onSetMainTarget(uint64_t targetId); // the hero's, 0 for none
    template <class Action>
    void forProjectile(const Projectile& projectile, Action action);
    void destroyAllProjectile();
    void onArrivedToNpc(const std::string& npcid); // the hero has
    void onOperateStarted(OperateType operateType, const Monster& monster, Entity* targetEntity,
                          float harvestTime, int32_t questId, int32_t taskIdx);
    void onOperateEnded(OperateType operateType, const Monster& monster, Entity* targetEntity, bool finished);
    void CharacterAndVehicleShowModel(bool active);
    void PetShowModel(bool active);

    BattleSimulation& simul_;
    bool released_ = false, inited_ = false;
    Combatants combatants_, playersByTeamId_;
    Dictionary<uint64_t, Ref<PetProxy>> pets_;
    std::vector<Ref<ProjectileProxy>> projectileProxies_;
    std::vector<uint64_t> companyIds_;
    Ref<Combatant> hero_;
    Ref<PetProxy> heroPet_;
    Ref<SceneObject> playerParent_, monsterParent_, tempObjectParent_;
    const std::unique_ptr<FieldNpcs> npcs_;
    Ref<FieldTriggerManager> triggerMgr_; // none in a field without triggers
    Ref<SfxHandle> harvest_loop_sound_;
    inline static Ref<WorldProxy> instance_;
};

} // namespace game

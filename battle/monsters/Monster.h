#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "battle/abilities/MonsterAbilityContext.h"
#include "battle/entities/Entity.h"
#include "battle/skills/SkillTarget.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/RaceType.h"

namespace game {

class AbnormalStateInfo;
class BattleWorldEvents;
class ChrData;
class Cmd;
class DamageInfo;
class Dot;
class IAggro;
class IBrain;
class ISkillAutoChecker;
class ItemSkillData;
class MonsterInfo;
struct MonsterLink;
class MonsterShield;
class MonsterState;
class MoveByPadAction;
class MoveToTargetAction;
class NavPath;
class OperateAction;
class OperationResult;
class Projectile;
class RectBoundCollider;
class RelativePos;
class RetreatAction;
class ReviveAction;
class Skill;
class SkillAction;
class SkillBuffUnit;
class SkillManager;
class SpecialEffectInfo;
class StateManager;
class VehicleData;
class WarpAction;
enum class AttributeType : int32_t;
enum class MonsterRaceGroupType : int32_t;
enum class MonsterSkillTriggerType : int32_t;
enum class MonsterStateEventType : int32_t;
enum class MonsterStateType : int32_t;
enum class MonsterType : int32_t;
enum class MonsterWarpType : int32_t;
enum class OperateType : int32_t;
enum class Relation : int32_t;
enum class ShieldType : int32_t;

// A fighting unit of a battle: a player's character, a monster, a pet or what a skill summoned. It lives in
// one world, and only the thread that advances this world touches it.
//
// It is made in three steps: the constructor, init with a description, and BattleWorld::addEntity. What it
// does runs in its update, once a frame; what happens to it, such as a hit, takes effect at once. Times are
// seconds unless they are called ticks, which are 100 ns.
class Monster : public Entity {
public:
    explicit Monster(BattleWorld& world);
    ~Monster() override;

    // Takes the description and begins with full health and mana. The other form copies a unit.
    bool init(std::shared_ptr<MonsterInfo> info, int32_t teamFlag, const Vector3& pos, float rot);
    bool init(const Monster& other, const Vector3& pos, float rot);
    // A new description for a living unit, such as after a change of equipment.
    void resetInfo(std::shared_ptr<MonsterInfo> info);
    // Works everything out anew from the same one, as after a battle.
    void reset(const Vector3& pos);
    // Takes the maxima and speeds from the abilities, after every change of these.
    void refreshParameter();

    // --- Who it is ---

    const std::shared_ptr<MonsterInfo>& getInfo() const { return info_; }
    uint64_t Id() const { return getUid(); }
    uint64_t teamId() const;
    const Text& teamName() const;
    int32_t Level() const;
    int32_t Nation() const;
    MonsterType monsterType() const;
    bool isPlayer() const; // a player's character
    bool isPet() const;
    bool isTargetable() const { return !isPet(); }
    bool boss() const;
    std::string ToString() const;

    // Of pets and summoned units, while it is in the world.
    Monster* owner() const;
    void setOwner(const Monster* owner);
    uint64_t ownerId() const { return owner_; } // 0 for none
    bool IsPlayerOrOwnedByPlayer() const;

    // The skill that summoned it. A unit with one is no part of the battle's own cast.
    const Text& GetSummonSkill() const { return summonSkillId_; }
    void setSummonSkill(Text skillId) { summonSkillId_ = std::move(skillId); }
    bool isDynamicSpawn() const { return !summonSkillId_.empty(); }

    // Whether this side decides what the unit does: see BattleWorld::isServer.
    bool controlOwner_Skill() const;
    bool controlOwner_Move() const;

    float getSight() const;
    float getRadius() const { return radius_; }
    Vector3 getCenterPos() const; // the middle of its body
    float getHelpRange() const;
    bool isPushable() const;

    int32_t teamFlag = 0; // its side: see MonsterTeamFlagType
    int32_t getEnemyTeamFlag() const;
    Relation getRelation(const Monster* other) const; // Neutral to null
    bool isEnemy(const Monster* unit) const;
    // Nobody may aim at it. What is aimed already still reaches one that has only vanished.
    bool isInvalidTarget(bool includeDisappear = false) const;

    // Leads here as long as the unit is in the world.
    const std::shared_ptr<MonsterLink>& getLink();
    // Where projectiles that are aimed at it arrive.
    std::shared_ptr<RelativePos> hitEffectPos();
    BattleWorldEvents& events() const;

    // --- Health and mana ---

    float getCurHp() const { return curHp_; }
    float getMaxHp() const { return maxHp_; }
    float getCurMp() const { return curMp_; }
    float getMaxMp() const { return maxMp_; }
    // As they are, also for the dead. What heals a unit calls increaseHp, which leaves the dead alone.
    void setCurHp(float hp) { curHp_ = hp < 1 ? 0 : hp; }
    void setCurMp(float mp) { curMp_ = mp < 0 ? 0 : mp; }
    float getCurHpRatio() const; // from 0 to 1
    float getCurMpRatio() const;
    // With what the shields against all, magical and physical damage still hold: as parts of the maximum, and
    // as they are.
    void getCurHpRatio(float& hp, float& none, float& magical, float& physical) const;
    void getCurHpValue(float& hp, float& none, float& magical, float& physical) const;

    // Give what was really added.
    float increaseHp(float amount);
    float increaseMp(float amount);
    bool decreaseMp(float mp); // false, and nothing happens, when it has less
    void Heal(float amount);   // increaseHp, and the players see it
    void convertHpToMp(float hpRate, float mpRate);

    bool getHPChanged() const { return hpChanged_; }

    // --- Damage ---

    // What the defences leave of a hit. The attacker may be null.
    void calcTakingDamage(const Monster* attacker, int32_t attackerLv, DamageInfo& dmgInfo) const;
    // Takes a hit that was worked out before. Only the server's hits count.
    void takeDamage(Monster* attacker, DamageInfo& dmgInfo, bool doReaction, bool byServer);
    void takeDamage(int32_t attackerLv, DamageInfo& dmgInfo, bool doReaction, bool byServer);
    void missDamage(Monster* attacker, const DamageInfo& dmgInfo);
    void decreaseHp(Monster* attacker, DamageInfo& dmgInfo, bool doReaction, bool noDead);

    // Lets the shields absorb their part; without realDamage they keep it. True when there was one.
    bool decreaseShieldHp(DamageInfo& dmgInfo, bool realDamage);
    MonsterState* hasShield() const; // the first state with one, or null
    MonsterState* hasShield(ShieldType type) const;
    void removeShieldAll();

    // Damage and healing over time. The list may have gaps.
    const std::vector<std::shared_ptr<Dot>>& getDots() const { return dots_; }
    void addDot(Monster* skillExecuter, const Dot& dot);
    int32_t LimitDotsMaxCount();
    void DoDotDamage(Dot& dot, int32_t count);
    void removeAllDotDmg();

    float getDamageChangeRateByRaceGroup(MonsterRaceGroupType groupType) const;
    void ConvertDefaultAttackAttr(AttributeType& attrType) const;

    uint64_t attackerId = 0;      // who hit it last
    bool immortal = false;        // keeps its last HP
    static bool TestNoDecreaseHp; // nobody loses HP, for tests by hand

    // --- Death and revival ---

    bool IsDead() const override { return curHp_ <= 0; }
    void dead(DamageInfo& dmgInfo, Monster* attacker);
    bool didDead() const { return didDead_; } // its death has taken place
    void setDidDead(bool value) { didDead_ = value; }
    // The server said so. It dies here a little later, unless damage is faster.
    void setServerDead();
    bool isServerDead = false;
    bool killedByPlayer = false;

    void reviveStart(float hpRate, float mpRate, const Vector3& revivePos, float angle, bool server);
    void reviveEndOnClient();
    void doRevive(float hpRate, float mpRate);
    std::function<void()> onRevive;

    // Seconds until it leaves the world, below 0 for no limit.
    float getSpawnKeepDuration() const { return spawnKeepDuration_; }
    void setSpawnKeepDuration(float duration) { spawnKeepDuration_ = duration; }
    uint32_t getDespawnTime() const; // as a USec, 0 for never

    // --- Its target and its anger ---

    Monster* mainTarget(); // null once one of both is dead
    Monster* prevTarget();
    void SetMainTarget(const Monster* unit);
    void SetMainTarget(uint64_t uid);
    // Within its sight, and of these races unless there are none.
    Monster* findNearestEnemy(const List<RaceType>& raceTypes = {});
    bool GetNearestEnemy(Monster*& unit, const List<RaceType>& raceTypes = {});

    // In a field, only so many attackers choose the same unit.
    bool canBeSetTarget() const;
    void onSetTarget();
    void onReleaseTarget();

    void setBrain(std::shared_ptr<IBrain> brain) { brain_ = std::move(brain); }
    IBrain* getBrain() const { return brain_.get(); }                           // null for none
    void setAggro(std::shared_ptr<IAggro> aggro) { aggro_ = std::move(aggro); } // null for NullAggro
    IAggro& aggro() const;

    // --- Abilities and states ---

    MonsterAbilityContext abilities;
    const std::unique_ptr<StateManager> stateManager;

    float getMoveSpeed() const { return moveSpd_; }
    void SetMoveSpeed(float speed) { moveSpd_ = speed; }
    float getAttackSpeed() const { return attackSpd_; }
    void SetAttackSpeed(float speed) { attackSpd_ = speed; }
    float getActionSpeed() const;
    float getTimeScale() const { return timeScale_; } // the pace of all it does

    const std::vector<std::shared_ptr<MonsterState>>& getAllState() const;
    MonsterState* getState(MonsterStateType type) const; // null for none
    bool checkState(MonsterStateType type) const;
    bool canAddState(MonsterStateType type) const;
    void foreachState(const std::function<void(MonsterState& state)>& action) const;
    bool hasBadState() const;
    // Counts the good and the abnormal states, and the set buffs of its equipment among the good ones.
    void hasState(uint8_t& buff, uint8_t& debuff, bool& flagHolder) const;
    void EquipInfoBuffCheck(); // counts those set buffs anew
    uint8_t buffCount = 0;     // set buffs of its equipment

    bool addSkillState(const AbnormalStateInfo& info);
    uint64_t addItemSkillState(uint64_t uid, const ItemSkillData& data, float keepTime);
    MonsterState* getItemSkillState(int32_t buffType) const; // null for none
    bool addLegacyState(uint64_t stateUid, MonsterStateType type, bool isGood,
                        const List<SkillBuffUnit>& units, float keepTime,
                        std::shared_ptr<MonsterShield> shield);
    void removeState(MonsterStateType type);
    void removeState(const RaceType& raceType, int32_t skillType);
    void removeLegacyState(MonsterStateType type);
    void removeStates(std::span<const uint64_t> uids);
    void removeStateByCaster(uint64_t casterUid);
    void removeGoodBufs();
    void removeBadBufs();
    // Shorten abnormal or bad states by that part of their whole time, and end those that run out.
    void removeAbnormal(float reduceRate);
    void reduceDebuffTime(float reduceRate);
    void updateBuffDebuffEvent(MonsterStateEventType eventType, Monster* invoker);

    // The state manager tells of what came and of what is gone.
    void onStateAdded(MonsterState& state);
    void onStateRemoved(const std::vector<std::shared_ptr<MonsterState>>& removed);

    // --- Skills ---

    const std::unique_ptr<SkillManager> skillMgr;

    // A skill that cools down until a moment of TimeUtil::NowTicks.
    struct Cooltime {
        int32_t type = 0;
        int64_t endTick = 0;
        int64_t totalTick = 0;

        void sync(ISynchronizer& s);
    };
    void addCooltime(int32_t type, float time, bool applyReduceCooltime);
    void setCooltime(int32_t skillType, int64_t cooltimeRemainTick, int64_t cooltimeTotalTick);
    const Cooltime* getCooltime(int32_t type) const; // null for none
    // Whether it cools down, and how long it still does. Any skill that was used delays all others.
    bool getCooltime(int32_t type, int64_t& remainTick, int64_t& totalTick) const;
    const std::vector<Cooltime>& GetCooltimes() const { return cooltimes_; }
    void SetCooltimes(std::vector<Cooltime> list) { cooltimes_ = std::move(list); }
    void setReqMana(int32_t skillType, const Amount& reqMana);

    // Seconds in which it can neither act nor move.
    float getActionDelay() const { return actionDelay_; }
    float getMoveDelay() const { return moveDelay_; }
    void setActionDelay(float delay) { actionDelay_ = delay < 0 ? 0 : delay; }
    void setMoveDelay(float delay) { moveDelay_ = delay < 0 ? 0 : delay; }
    void clearActionDelay() { actionDelay_ = 0; }
    void clearMoveDelay() { moveDelay_ = 0; }
    float getGlobalSkillDelay() const;

    Skill* findSkill(int32_t skillType) const; // null for none
    const std::vector<std::shared_ptr<Skill>>& getActiveSkills() const;
    Skill* getDefaultSkill(int32_t num) const; // the step of the plain attack, null beyond the last
    // What it has fired and still flies.
    const std::vector<std::shared_ptr<Projectile>>& getProjectiles() const;
    bool isProjectileAlive(const Projectile& projectile) const;
    bool selectAndExecuteReactionSkill(MonsterSkillTriggerType trigger, Monster* invoker, AttributeType attr);
    void forcedStopSkill(int32_t skillType, int32_t skillRunId);
    void forcedStopSkillAll();
    int32_t getDefaultSkillNum() const;
    bool attackable() const; // it has anything to attack with
    bool canUseSkill() const;
    bool canSelectSkill(const Skill& skill) const;
    // The first active skill that can be used now, and on whom. The checker may be null.
    bool getAvailableActiveSkill(Monster* mainTarget, bool attackSkill, int32_t& skillType,
                                 SkillTarget& target, ISkillAutoChecker* checker);
    // Uses a skill. Plain attacks that follow each other in time go through their steps: `usedCombo` gives
    // the step. -1 forces none.
    bool selectSkill(int32_t skillType, const SkillTarget& target, int32_t skillRunId, int32_t& usedCombo,
                     bool force = false, bool dontUseCombo = false, int32_t forceComboNum = -1);
    void doSelectSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId, int32_t& usedCombo,
                       bool dontUseCombo, int32_t forceComboNum);
    int32_t GetProperComboNum(int32_t forceComboNum) const; // that step if it comes next, else the first one
    int32_t ComboNum() const { return comboNum_; }
    void executeSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId);
    void unselectSkill();

    // Whether it may be reached: `remainDist` is what is missing. A maxDist below 0 is no limit.
    static bool isTargetPosInDist(const Vector3& basePos, const Vector3& targetPos, float maxDist,
                                  float& remainDist);
    static bool isTargetInDist(const Vector3& basePos, const Monster* target, float maxDist,
                               float& remainDist);
    bool isTargetInDist(const Vector3& basePos, const SkillTarget& target, float maxDist,
                        float& remainDist) const;
    bool canLaunchSkillToTargetInCurPos(const Skill& skill, const Monster* target) const;
    // A place at about that distance which is inside the world.
    Vector3 getTargetPosTo(Vector3 dir, float len) const;

    // --- What it is doing ---

    // One of each, for the unit's life.
    const std::shared_ptr<ReviveAction> reviveAction;
    const std::shared_ptr<RetreatAction> retreatAction;
    const std::shared_ptr<WarpAction> warpAction;
    const std::shared_ptr<SkillAction> skillAction;
    const std::shared_ptr<MoveByPadAction> moveByPadAction;
    const std::shared_ptr<MoveToTargetAction> moveToTargetAction;
    const std::shared_ptr<OperateAction> operateAction;

    bool isReviving() const;
    bool isHarvesting() const;
    bool isInBattle() const; // it is using a skill
    bool hasSelectedSkill() const { return isInBattle(); }
    bool isMovingByPad() const;
    bool isMoving() const;
    bool isIdle(bool includeMoving) const;
    bool isMovingDesired() const { return dirIdxDesired_ >= 0; }
    bool isMovingToTarget() const;

    // Directions are counted in 16 steps, -1 is none: see MathHelper::DirIdxToDir.
    int8_t getMoveDir() const;
    void setMoveDir(int8_t dirIdx);
    void setDir(const Vector3& dir) override;
    const SkillTarget& getMoveTarget() const;
    const SkillTarget& getMovingToTarget() const { return getMoveTarget(); }
    const NavPath& getPath() const;
    int32_t getPathIdx() const;
    float getMoveToDist() const;
    float getRemainDist() const;

    bool canMove() const;
    void stopMove(const Vector3& pos);
    void selectMoveToTarget(const SkillTarget& target, float moveToDist, const NavPath* path);
    bool advanceMove(float remainDist, float deltaTime, const NavPath& path, int32_t& pathIdx);
    void retreat(const Vector3& tarPos);
    void warpTo(MonsterWarpType type, const Vector3& tarPos, float height, float duration, float speed);
    void setPartyFollow(Monster* target);
    void stopAll();

    void operate(OperateType operateType, uint64_t target, float duration, int32_t questId, int32_t taskIdx);
    void stopOperateAction();
    float getOperateActionRate() const;
    bool IsOperating(OperateType type) const;

    const VehicleData* vehicle = nullptr; // that it rides
    bool isRiding() const { return vehicle != nullptr; }
    void rideOn(const Text& vehicleId); // an empty one to dismount

    void addCmd(std::shared_ptr<Cmd> cmd);
    bool HasCmd() const { return !cmds_.empty(); }

    // Blocks cells of the world.
    void SetCollision(int32_t centerX, int32_t centerY, int32_t sizeX, int32_t sizeY);
    void clearCollider();

    // --- What the server tells ---

    void executeSkillOperationByServer(int32_t skillType, int32_t operNum, int32_t timingIdx,
                                       int32_t skillRunId, Monster& target, OperationResult& result);
    void executeProjectileByServer(int32_t skillType, int32_t timingIdx, int32_t skillRunId);
    // Also applies what its own side has computed.
    void executeOperationResult(Monster* skillExecuter, OperationResult* result, bool byServer);
    void ExecuteSpecial(Monster* skillExecuter, const SpecialEffectInfo& info);

    // --- As a part of the world ---

    EntityType entityType() const override { return EntityType::Monster; }
    uint64_t getUid() const override;
    uint64_t getGuildId() const override; // of its owner, if it has one
    uint64_t getPartyId() const override;
    EntitySyncRange syncRange() const override;
    Monster* asMonster() override { return this; }
    void onBattleStart() override;
    void onBattleEnd() override;
    void onRemovedFromWorld() override;
    void onAreaPrepared() override;
    void update(float deltaTime, int64_t now) override;
    bool shouldDespawn() const override;
    std::shared_ptr<const IDynamicCollider> collider() const override;
    void sync(ISynchronizer& s) override;

private:
    void setInfo(std::shared_ptr<MonsterInfo> info);
    void buildSkills();
    // Starts the skills that run from the beginning. The unit does not die of them: its HP are set
    // afterwards.
    void startStaticPassives();
    const ChrData& chrData() const; // an empty row for a race that the tables lack
    Monster* livingTarget(uint64_t& uid) const;
    void putCooltime(int32_t type, int64_t remainTick, int64_t totalTick);
    void startSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId);

    // The parts of a frame.
    bool updateLifetime(float deltaTime);
    void updateTimeScale();
    void updateCmds(float deltaTime, int64_t now);
    void updateDots(float step);
    void updateCombo(float step);
    bool updateActions(float step);
    void updateCooltimes();
    void regenerate(float deltaTime);

    void syncInfo(ISynchronizer& s);
    void syncCmds(ISynchronizer& s);

    void doTakeDamage(Monster* attacker, DamageInfo& dmgInfo, bool doReaction, bool byServer);
    void onDead(Monster* killer);
    void dieWithoutHp(); // which went with their maximum
    void invalidateSkillChecker();

    float radius_ = 0; // of its race
    std::shared_ptr<MonsterInfo> info_;
    std::shared_ptr<MonsterLink> link_;
    uint64_t owner_ = 0;
    Text summonSkillId_;
    std::shared_ptr<IBrain> brain_;
    std::shared_ptr<IAggro> aggro_;
    std::shared_ptr<RectBoundCollider> collision_;

    float curHp_ = 100;
    float curMp_ = 100;
    float maxHp_ = 0;
    float maxMp_ = 0;
    float moveSpd_ = 0;
    float attackSpd_ = 0;
    float timeScale_ = 1;
    bool hpChanged_ = false;

    bool didDead_ = false;
    bool shouldDespawn_ = false;
    float serverDeadElapsed_ = 0; // since the server declared it dead
    float spawnKeepDuration_ = -1;

    uint64_t mainTarget_ = 0;
    uint64_t prevTarget_ = 0;
    float aggroScore_ = 0; // how much others attack it

    float actionDelay_ = 0;
    float moveDelay_ = 0;
    bool stopAttack_ = false; // by its states
    bool stopSkill_ = false;
    int64_t globalSkillCooltimeTick_ = 0;
    std::vector<Cooltime> cooltimes_;
    std::vector<std::shared_ptr<Dot>> dots_;

    int32_t comboNum_ = 0;          // the last step of its plain attack
    int64_t comboRemainTicks_ = -1; // in which the next one can follow
    bool skipComboTimeCheck_ = false;

    int8_t dirIdxDesired_ = -1;
    std::vector<std::shared_ptr<Cmd>> cmds_;
};

} // namespace game

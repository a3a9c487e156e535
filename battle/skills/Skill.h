#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "battle/skills/SkillTarget.h"
#include "core/containers/Maybe.h"

namespace game {

class BattleWorld;
class DamageInfo;
class EffectPath;
class ISynchronizer;
class ITrigger;
class MersenneTwister;
class Monster;
class OperationResult;
class Projectile;
class SkillData;
class SkillManager;
class SkillOperation;
class SkillProjectileFireData;
enum class MonsterSkillTargetFilterType : int32_t;
struct OperationExecution;

// A skill of one unit in a battle. One use of it at a time runs, under the id of that run: its projectiles
// fly and its operations execute at the times that its row lists.
class Skill : public std::enable_shared_from_this<Skill> {
public:
    static constexpr int32_t MaxTargetNum = 20;
    // For hosts that make up for the way to their clients, in seconds.
    static constexpr float ServerTimingCorrection = 0.15f;
    static constexpr float ServerProjectileCorrection = 0.05f;

    using Targets = std::vector<Monster*>;

    // The row is the one for the unit's level. It stays as long as anybody holds it.
    Skill(Monster& body, std::shared_ptr<const SkillData> skillData);
    ~Skill();
    Skill(const Skill&) = delete;
    Skill& operator=(const Skill&) = delete;

    // --- What it is ---

    const SkillData& getData() const { return *skillData_; }
    const std::shared_ptr<const SkillData>& holdData() const { return skillData_; }
    // In place of the row, for a copy of it that belongs to this skill.
    void setData(std::shared_ptr<const SkillData> skillData) { skillData_ = std::move(skillData); }
    Monster& body() const { return body_; }
    BattleWorld& world() const;
    SkillManager& skillMgr() const;
    int32_t getSkillType() const;
    int32_t getSkillLevel() const;
    const SkillOperation* getFirstOperation() const; // null for none
    bool isPassive() const;
    bool isDefault() const; // a step of the plain attack
    bool targetable() const;
    bool NeedTimingCorrection() const;

    // --- Its run ---

    int32_t lastSkillRunId = 0; // of the run before
    int32_t skillUseCount = 0;  // executed operations, over all runs
    int32_t skillRunId = 0;     // 0 while none runs
    float elapsedTime = 0;      // seconds at the unit's action speed
    SkillTarget target;
    std::shared_ptr<ITrigger> trigger; // of reactions to a condition

    int32_t SkillRunId() const { return skillRunId; }
    float ElapsedTime() const { return elapsedTime; }
    bool isActivated() const { return skillRunId != 0; }
    bool HasRun(int32_t runId) const { return runId == skillRunId || runId == lastSkillRunId; }
    bool IsActionEnded() const;

    float mpCost() const;
    // 0 when it can be used, -1 while it cools down, -2 without the mana, -3 when its uses are spent.
    int32_t isReady() const;
    bool canSelect() const { return true; }

    void activate(int32_t skillRunId, const SkillTarget& target);
    void activatePassive(int32_t skillRunId, const SkillTarget& target);
    // Unscaled seconds, and those of the unit's pace.
    void update(float deltaTimeOri, float deltaTime);
    void updateTrigger(float deltaTimeOri, float deltaTime);
    // Tells the world that a reaction is due, or no longer with `on` false. The invoker may be null. False
    // when it is part of the chain that caused this, and nobody hears of it.
    bool announce(const SkillTarget& target, Monster* invoker, bool on);
    void deactivate(bool terminated);

    void sync(ISynchronizer& s);

    // A value that belongs to n alone, the same in every process.
    static int32_t getRandom(int32_t n);

    // --- Whom it hits ---

    // The target of a unit that acts by itself. `dir` may be zero.
    SkillTarget findSkillTarget(Monster& caster, float maxdist, const Vector3& dir);
    // The target when the caster has that main target, which may be null.
    SkillTarget updateSkillTarget(Monster& caster, Monster* mainTarget);

    bool isValidTarget(const Monster& unit) const;
    bool isValidTarget(BattleWorld& world, const SkillTarget& target) const;
    static bool checkFilter(MonsterSkillTargetFilterType filter, const Monster& unit);
    // Whether a unit that acts by itself would use it now.
    bool inValidSituation(Monster& caster, const SkillTarget& firstTarget);
    bool hasEnemyInRangeNow(Monster& caster, const SkillTarget& firstTarget);

    Vector3 getRangePivotPos(int32_t timingNum, const Vector3& firstTargetPos) const;
    // Fills the list with the units in the area: around that pivot, or where the area lies at a timing. A
    // single target that has vanished belongs to it only with includeDisappear.
    void getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, const Vector3& pivot,
                            bool includeDisappear, Targets& list);
    void getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                            int32_t timingNum, Targets& list);
    void getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                            int32_t timingNum, int32_t maxTargets, Targets& list);
    // The same for the area of another row.
    void getSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                            const SkillData& row, int32_t timingNum, int32_t maxTargets, Targets& list);
    // The thread's own list for searches whose result nobody keeps.
    static Targets& allocTmpTargetList();

    // --- What it does to them ---

    void executeOperation(int32_t skillRunId, Monster* invoker, Monster& caster,
                          const SkillOperation& operation, int32_t timingIdx, const SkillTarget& skillTarget,
                          Targets& targetMobs, const Vector3& rangePivot);
    // Null when there is nothing to compute.
    std::shared_ptr<OperationResult> DoExecuteOperation(OperationExecution& execution);
    // Closes an operation on its caster's side.
    static void OnSelfResult(int32_t skillRunId, Skill& skill, Monster& caster,
                             const SkillOperation& operation, int32_t timingIdx, float bloodSuckingHealAmount,
                             float reflectDmgAmount, std::shared_ptr<OperationResult> selfResult);
    void executeOperationByServer(int32_t operNum, int32_t timingIdx, int32_t skillRunId, Monster& target,
                                  OperationResult& result);
    bool canApplyAbnormalState(const Monster& caster, const Monster& target) const;
    EffectPath getEffPath(const SkillOperation& operation) const;

    // --- Its projectiles ---

    // A projectile arrived at its target, or met a unit on its way.
    void onProjectileHit(Monster& caster, const SkillTarget& target, Projectile& projectile);
    void onProjectileHit(Monster& caster, Monster& unit, Projectile& projectile);
    void setProjectileCreated(int32_t timingNum);

private:
    void doGetSkillTargetMobs(Monster& caster, const SkillTarget& firstTarget, bool includeDisappear,
                              const SkillData& row, int32_t maxTargets, Targets& list, const Vector3& pivot);

    void begin(int32_t runId, const SkillTarget& newTarget);
    void endUnfired(const SkillProjectileFireData& fireData, int32_t runId);
    // Each tells whether one of its timings is still to come.
    bool updateRunningSkill(float deltaTime);
    bool updateRunningOperation(const SkillOperation* operation, List<bool>& flags, bool isSelf);
    bool updateRunningProjectile(const SkillProjectileFireData* fireData);
    void onOperationTiming(const SkillOperation& operation, bool isSelf, int32_t timingIdx);
    List<bool>& getOperTimings(int32_t operNum);

    void DoProjectileHit(Monster& caster, const SkillTarget& target, Projectile& projectile,
                         const SkillOperation& operation);
    void DoProjectileHitMonster(Monster& caster, Monster& unit, Projectile& projectile,
                                const SkillOperation& operation);
    void hitUnits(Monster& caster, const SkillTarget& target, Projectile& projectile,
                  const SkillOperation& operation, std::span<Monster* const> units);
    // What the results of all targets mean to the caster.
    struct OnCaster {
        float bloodSucking = 0;
        float reflected = 0;
        void add(const OperationResult* result);
    };
    // Runs the action while the operation's buffs count.
    template <class Action>
    void duringOperation(const SkillOperation& operation, Action action);

    Monster& body_;
    std::shared_ptr<const SkillData> skillData_;

    // What is done of the run: one flag for each timing. Absent before the first run.
    List<bool> proj_createds;
    List<bool> proj_fireds;
    List<bool> oper0_timings;
    List<bool> oper1_timings;
    List<bool> operSelf_timings;
};

} // namespace game

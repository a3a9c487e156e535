#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "battle/skills/Skill.h"
#include "core/containers/Dictionary.h"
#include "core/generic/Event.h"
#include "data/skills/MonsterSkillInfo.h"
#include "sync/ISyncObject.h"

namespace game {

class IAttackTrigger;
class ISkillModifier;
class ProjSyncData;
class ProjectileData;
class RaceType;
enum class AttributeType : int32_t;
enum class MonsterSkillTriggerType : int32_t;

// The skills of one unit, those that run, and the projectiles of the unit that fly.
class SkillManager : public ISyncObject {
public:
    static constexpr float skillPresetChangeCoolTime = 180; // seconds

    using Skills = std::vector<std::shared_ptr<Skill>>;
    using Projectiles = std::vector<std::shared_ptr<Projectile>>;
    using SkillModifiers = std::vector<std::unique_ptr<ISkillModifier>>;
    using OnDamage = Event<Monster*, const DamageInfo&>; // the attacker may be null

    explicit SkillManager(Monster& body);
    ~SkillManager() override;

    // Makes the skills anew, from the unit's description. Passive runs end, other runs go on to their end.
    // False when the tables lack one of the skills, which the unit then does without.
    bool resetInfo();
    // The row for a skill, null when the tables lack it. What modifiers may change is a copy.
    static std::shared_ptr<const SkillData> buildSkillData(const RaceType& raceType,
                                                           const MonsterSkillInfo& skillInfo,
                                                           const SkillModifiers& modifiers);
    static bool isReactionSkill(const SkillData& skillData);

    // --- Look ---

    Monster& getBody() const { return body_; }
    Skill* findSkill(int32_t skillType) const; // null for none
    const Skills& getActiveSkills() const { return activeSkills_; }
    Skill* getDefaultSkill(int32_t num) const; // the step of the plain attack, null beyond the last
    int32_t getDefaultSkillNum() const { return static_cast<int32_t>(defaultSkills_.size()); }

    // --- Run ---

    // Each frame: unscaled seconds, and those of the unit's pace.
    void update(float deltaTimeOri, float deltaTime);

    // A use that was decided here: pays, turns the unit and starts the run where this side may.
    void executeSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId);
    // Start and end a run, also for the server's notices.
    void activate(Skill& skill, const SkillTarget& target, int32_t skillRunId);
    void activatePassive(Skill& skill, const SkillTarget& target, int32_t skillRunId);
    void deactivate(Skill& skill, bool terminated) { skill.deactivate(terminated); }

    // A passive skill that was triggered. Those of the dead take effect at once, without a run.
    void executePassive(Skill& skill, const SkillTarget& target, int32_t skillRunId, Monster* invoker);
    // The skills that run from the beginning of a battle.
    static constexpr int32_t staticPassiveRunId = -1;
    void executeStaticPassiveSkill();
    void deactivateStaticPassiveSkill();
    void deactivatePassiveSkills(); // all of them
    // Offers an event to the reactions. True when one of them was chosen.
    bool selectAndExecuteReactionSkill(MonsterSkillTriggerType triggerType, Monster* invoker,
                                       AttributeType attrType);

    // All but the passive ones.
    void StopAll();
    // One run, with its projectiles.
    void Stop(int32_t skillType, int32_t skillRunId);

    // Seconds after a use in which the unit cannot act. The other one lets them begin.
    float CalcActionDelay(const Skill& skill) const;
    void applySkillDelays(const Skill& skill);
    // The speed at which an action delay would really last that long.
    static float EstimateAttackSpeed(float actionDelay, float realDelay, float attackSpd,
                                     float globalSkillDelay);

    // --- Triggers ---

    OnDamage& onDamage() const { return *onDamage_; }
    void fireOnDamage(Monster* attacker, const DamageInfo& dmgInfo);
    void addAttackTrigger(std::shared_ptr<IAttackTrigger> trigger);

    // Around every operation. Its buffs count from the first of these calls to the last.
    void onPreExecuteOperation(Skill& skill, const SkillOperation& operation);
    void onExecuteOperation(Skill& skill, const SkillOperation& operation, const Skill::Targets& targets);
    void onDoExecuteOperation(OperationExecution& execution, Skill& skill,
                              std::shared_ptr<OperationResult>& result);
    void onPostExecuteOperation(Skill& skill, const SkillOperation& operation);
    // Takes the buffs of an operation back. The text tells who did, should it have none.
    void endBuffs(std::string_view by, int32_t skillType, const SkillOperation& operation);

    // --- Projectiles ---

    const Projectiles& getProjectiles() const { return projectiles_; }
    bool isProjectileAlive(const Projectile& projectile) const;
    Projectile* findProjectile(int32_t skillType, int32_t skillRunId, int32_t timingIdx) const;

    // Those of one timing of a run: made, and later fired.
    Projectiles createProjectile(Skill& skill, const SkillProjectileFireData& firedata,
                                 const SkillTarget& target, int32_t skillRunId, int32_t timingNum);
    // Null when its kind cannot be made.
    std::shared_ptr<Projectile> doCreateProjectile(const ProjectileData& data, Skill& skill,
                                                   const SkillProjectileFireData& firedata,
                                                   const SkillTarget& target, int32_t skillRunId,
                                                   int32_t timingNum, float fireAngle);
    void fireProjectile(Skill& skill, const SkillProjectileFireData& firedata, const SkillTarget& target,
                        int32_t skillRunId, int32_t timingNum);
    void destroyProjectilesUnfired(const Skill& skill, int32_t skillRunId);
    void DestroyAllProjectiles();

    // What the server tells of them.
    void createProjectiles(int32_t skillType, int32_t timingNum,
                           const List<std::shared_ptr<ProjSyncData>>& syncDatas);
    void executeProjectileByServer(int32_t skillType, int32_t timingIdx, int32_t skillRunId);

    void sync(ISynchronizer& s) override;

private:
    SkillModifiers buildSkillModifiers() const;
    void add(const std::shared_ptr<const SkillData>& row);
    void executeSkill_internal(Skill& skill, const SkillTarget& target);
    void startCooltime(const Skill& skill);
    void addRunning(const std::shared_ptr<Skill>& skill);
    // False when there is nobody in its area.
    bool executeAtOnce(Skill& skill, const SkillTarget& target, int32_t skillRunId, Monster* invoker);
    float delayAfter(float seconds) const;
    // Ends those runs that match, also of skills that were replaced.
    template <class Match>
    void endRuns(Match match);
    template <class Action>
    void forAttackTriggers(Action action);

    void updateRuns(float deltaTimeOri, float deltaTime);
    // Each frame, in unscaled seconds.
    void advanceProjectiles(float deltaTimeOri);
    void destroyProjectile(Projectile& projectile, bool hit);
    void destroyAllProjectiles(bool hit);
    void destroyProjectiles(int32_t skillType, int32_t skillRunId, bool onlyUnfired);
    // An empty one, to be read. Null when the unit has no such skill, or nothing is known of its projectile.
    std::shared_ptr<Projectile> makeProjectile(int32_t skillType);
    void readProjectiles(ISynchronizer& s);
    void writeProjectiles(ISynchronizer& s);

    Monster& body_;
    Dictionary<int32_t, std::shared_ptr<Skill>> skills_; // all, by their types
    Skills defaultSkills_;                               // the steps of the plain attack
    Skills activeSkills_;                                // used by choice
    Skills reactionSkills_;                              // started by a trigger or an event
    Skills runningSkills_;                               // in the order in which they were started
    Projectiles projectiles_;
    std::vector<std::shared_ptr<IAttackTrigger>> attackTriggers_;
    std::shared_ptr<OnDamage> onDamage_ = std::make_shared<OnDamage>(); // of the present skills
};

} // namespace game

/*
 * Builds a unit's skills from its description and drives them through each frame. resetInfo sorts
 * every skill it makes into one of three lists, default, reaction or active, besides the index by
 * type. update lets the reactions check their triggers, then advances the runs and last the
 * projectiles. Runs are kept in a list of their own, which outlives a reset, so a skill that was
 * replaced can still finish. Around each operation the attack triggers are called in the order in
 * which they were added.
 */
#include "battle/skills/SkillManager.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillModifier.h"
#include "battle/triggers/IAttackTrigger.h"
#include "battle/world/BattleWorld.h"
#include "core/log/Logger.h"
#include "core/log/PerfCounter.h"
#include "core/pools/ListPooled.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/units/MonsterInfo.h"

// Which skills a unit has, and their course from frame to frame. What happens to one of them may make all of
// them anew, so whatever is called is held.
namespace game {

SkillManager::SkillManager(Monster& body) : body_(body) {}
SkillManager::~SkillManager() = default;

// --- Made ---

bool SkillManager::resetInfo() {
    // Serves as a mark for a nested reset. Because the old event is held, its address cannot be
    // used again, so a different pointer afterwards proves that another resetInfo has already run
    // and that its skills must not be cleared.
    const std::shared_ptr<OnDamage> before = onDamage_;
    deactivatePassiveSkills(); // nothing could end them afterwards
    // Whoever heard of that may have given the unit a new description, and with it its skills.
    if (onDamage_ != before) return true;
    onDamage_ = std::make_shared<OnDamage>();
    // runningSkills_ and projectiles_ are left out on purpose here: they hold their own references
    // and go on after the skills are replaced.
    skills_.clear();
    reactionSkills_.clear();
    activeSkills_.clear();
    defaultSkills_.clear();
    attackTriggers_.clear();

    const SkillModifiers modifiers = buildSkillModifiers();
    const std::shared_ptr<MonsterInfo> described = body_.getInfo();
    const ChrData* const race = described->data();
    bool complete = true;
    for (const Maybe<MonsterSkillInfo>& info : described->skillInfos) {
        // An absent entry does not count as missing, and of two entries with the same type the
        // first one wins.
        if (info.absent() || findSkill(info->skillType)) continue;
        // Without race data no row can be looked up, so each entry that gets this far makes the
        // result false.
        const auto row = race ? buildSkillData(race->GetSkillId(), *info, modifiers) : nullptr;
        if (row) add(row);
        complete &= row != nullptr;
    }
    if (!body_.isPlayer()) {
        // Rising by chance, and stable so that equal chances keep the order of the description:
        // 50, 10, 50 becomes 10, 50, 50 with the first 50 still ahead of the other. A player's
        // skills keep the described order throughout.
        std::ranges::stable_sort(activeSkills_, {},
                                 [](const auto& skill) { return skill->getData().useChance; });
    }
    return complete;
}

SkillManager::SkillModifiers SkillManager::buildSkillModifiers() const {
    SkillModifiers modifiers;
    if (body_.isPet()) modifiers.push_back(std::make_unique<PetSkillModify>(body_));
    return modifiers;
}

std::shared_ptr<const SkillData> SkillManager::buildSkillData(const RaceType& raceType,
                                                              const MonsterSkillInfo& skillInfo,
                                                              const SkillModifiers& modifiers) {
    const SkillData* const row =
        Data::LoadedTable<SkillTable>().GetSkillByLevel(raceType, skillInfo.skillType, skillInfo.skillLevel);
    if (!row) return nullptr;
    return modifiers.empty() ? SkillData::hold(row) : row->Clone();
}

bool SkillManager::isReactionSkill(const SkillData& skillData) {
    // Both ends count, so this relies on the reaction triggers lying next to each other in the
    // enum.
    return skillData.triggerType >= MonsterSkillTriggerType::ReactionTrigger_Start &&
           skillData.triggerType <= MonsterSkillTriggerType::ReactionTrigger_End;
}

void SkillManager::add(const std::shared_ptr<const SkillData>& row) {
    if (row->projectile && !row->projectile->projectileData) {
        // The skill is made all the same, as the projectile's row can still be found by its name
        // when it is fired.
        Logger::Error("projectileData is null " + row->GetId());
    }
    const auto skill = std::make_shared<Skill>(body_, row);
    // The index comes with exactly one of the lists, and isDefault is asked first: a default skill
    // with a reaction trigger is not treated as a reaction.
    skills_[row->skillType] = skill;
    (row->isDefault          ? defaultSkills_
     : isReactionSkill(*row) ? reactionSkills_
                             : activeSkills_)
        .push_back(skill);
}

// --- Found ---

Skill* SkillManager::findSkill(int32_t skillType) const {
    // The pointer does not own the skill. A caller that goes on to do something that may reset the
    // unit needs a shared reference of its own.
    const auto* const skill = skills_.find(skillType);
    return skill ? skill->get() : nullptr;
}

Skill* SkillManager::getDefaultSkill(int32_t num) const {
    return num < getDefaultSkillNum() ? defaultSkills_.at(num).get() : nullptr;
}

// --- Each frame ---

void SkillManager::update(float deltaTimeOri, float deltaTime) {
    PerfCounter& pf = body_.world.pf();
    {
        const auto section = pf.Enter("skills.update");
        // Counted by index with the size read anew each time, since a trigger may change this very
        // list and would leave an iterator dangling.
        for (std::size_t i = 0; i < reactionSkills_.size(); ++i) {
            const std::shared_ptr<Skill> skill = reactionSkills_[i];
            skill->updateTrigger(deltaTimeOri, deltaTime);
        }
        updateRuns(deltaTimeOri, deltaTime);
    }
    // The inner block has closed the first section, so the two times are measured apart.
    // Projectiles come last, so one that a run creates in this frame is advanced in it too, by
    // unscaled time.
    const auto section = pf.Enter("projectile.advance");
    advanceProjectiles(deltaTimeOri);
}

// A run that ends now leaves the list in the next frame.
void SkillManager::updateRuns(float deltaTimeOri, float deltaTime) {
    for (std::size_t i = 0; i < runningSkills_.size();) {
        const std::shared_ptr<Skill> skill = runningSkills_[i];
        if (skill->isActivated()) {
            skill->update(deltaTimeOri, deltaTime);
            ++i;
        } else {
            // The next run moves into this place, so the index must stay as it is or that run
            // would miss a frame.
            runningSkills_.erase(runningSkills_.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
}

// --- Ended ---

template <class Match>
void SkillManager::endRuns(Match match) {
    // Copied first, because ending a run may change both sources. A skill found in both is visited
    // twice, and Match does not ask whether it runs, so deactivate is also called on skills that
    // are idle.
    ListPooled<std::shared_ptr<Skill>> known;
    for (const auto& [type, skill] : skills_) known.Add(skill);
    known.AddRange(runningSkills_);
    for (const auto& skill : known.GetList()) {
        if (match(*skill)) skill->deactivate(true);
    }
}

void SkillManager::StopAll() {
    endRuns([](const Skill& skill) { return !skill.isPassive(); });
}

void SkillManager::Stop(int32_t skillType, int32_t skillRunId) {
    endRuns([&](const Skill& skill) {
        return skill.getSkillType() == skillType && skill.SkillRunId() == skillRunId;
    });
    // Those already in flight go too, unlike with destroyProjectilesUnfired.
    destroyProjectiles(skillType, skillRunId, false);
}

void SkillManager::deactivatePassiveSkills() {
    endRuns([](const Skill& skill) { return skill.isPassive(); });
}

void SkillManager::deactivateStaticPassiveSkill() {
    endRuns([](const Skill& skill) {
        return skill.getData().triggerType == MonsterSkillTriggerType::OnBattleStarted;
    });
}

// --- Operations ---

void SkillManager::fireOnDamage(Monster* attacker, const DamageInfo& dmgInfo) {
    // A listener may cause a reset, which replaces onDamage_. Without this reference the event
    // would be destroyed in the middle of its own call.
    const auto held = onDamage_;
    (*held)(attacker, dmgInfo);
}

void SkillManager::addAttackTrigger(std::shared_ptr<IAttackTrigger> trigger) {
    attackTriggers_.push_back(std::move(trigger));
}

template <class Action>
void SkillManager::forAttackTriggers(Action action) {
    // A trigger added by an action is still reached in the same pass. If a reset empties the list,
    // the loop ends, and the local reference keeps the present trigger alive until its call
    // returns.
    for (std::size_t i = 0; i < attackTriggers_.size(); ++i) {
        const std::shared_ptr<IAttackTrigger> trigger = attackTriggers_[i];
        action(*trigger);
    }
}

void SkillManager::onPreExecuteOperation(Skill& skill, const SkillOperation& operation) {
    // Before the triggers, so that they already meet the unit with these buffs.
    // onPostExecuteOperation likewise takes them back before its triggers hear of the end.
    body_.abilities.addMutableBuffDebuff(operation);
    forAttackTriggers(
        [&](IAttackTrigger& trigger) { trigger.onPreExecuteOperation(body_, skill, operation); });
}

void SkillManager::onExecuteOperation(Skill& skill, const SkillOperation& operation,
                                      const Skill::Targets& targets) {
    forAttackTriggers(
        [&](IAttackTrigger& trigger) { trigger.onExecuteOperation(body_, skill, operation, targets); });
}

void SkillManager::onDoExecuteOperation(OperationExecution& execution, Skill& skill,
                                        std::shared_ptr<OperationResult>& result) {
    // The result is passed by reference from trigger to trigger, so each one sees what those
    // before it left and may put another in its place.
    forAttackTriggers(
        [&](IAttackTrigger& trigger) { trigger.onDoExecuteOperation(execution, skill, result); });
}

void SkillManager::onPostExecuteOperation(Skill& skill, const SkillOperation& operation) {
    endBuffs("onPostExecuteOperation", skill.getSkillType(), operation);
    forAttackTriggers(
        [&](IAttackTrigger& trigger) { trigger.onPostExecuteOperation(body_, skill, operation); });
}

void SkillManager::endBuffs(std::string_view by, int32_t skillType, const SkillOperation& operation) {
    // Leaving early also spares the unit a refresh of its parameters.
    if (operation.units().empty()) return;
    body_.abilities.removeMutableBuffDebuff(by, skillType, operation);
    body_.refreshParameter(); // a state that came meanwhile has worked it out with these buffs
}

} // namespace game

/*
 * Starts a unit's skills along three paths that share a few helpers. A chosen skill pays mp and
 * cooltime in executeSkill_internal and then goes through activate, which also sets the delays
 * before the next action and move. A passive skill goes through executePassive, which either runs
 * its operations on the spot or activates it without those delays. A reaction skill is drawn for,
 * given a target and announced. What gets activated is kept in runningSkills_.
 */
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "battle/triggers/IAttackTrigger.h"
#include "battle/world/BattleWorld.h"
#include "core/pools/ListPooled.h"
#include "core/random/MersenneTwister.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/MonsterStateEventType.h"

// How the skills of a unit come to run: by choice, from the beginning of a battle, or in reaction to an
// event.
namespace game {

// --- By choice ---

void SkillManager::executeSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId) {
    // Keeps the skill alive to the end of the call, even if something below drops the last other
    // reference to it.
    const auto held = skill.shared_from_this();
    executeSkill_internal(skill, target);
    if (!body_.controlOwner_Skill()) return; // the server tells when it starts
    activate(skill, target, skillRunId);
    if (skill.getData().IsDamageSkill()) {
        body_.updateBuffDebuffEvent(MonsterStateEventType::OnAttack, &body_);
    }
}

// Cost, cooltime and facing are settled before executeSkill asks who controls the unit, so they
// apply whatever the answer is.
void SkillManager::executeSkill_internal(Skill& skill, const SkillTarget& target) {
    body_.decreaseMp(skill.mpCost());
    startCooltime(skill);
    if (!target.IsNone()) body_.setDir(target.getPos(body_.world) - body_.getPos());
}

void SkillManager::startCooltime(const Skill& skill) {
    const float cooltime = skill.getData().cooltime;
    if (cooltime > 0) body_.addCooltime(skill.getSkillType(), cooltime, true);
}

void SkillManager::activate(Skill& skill, const SkillTarget& target, int32_t skillRunId) {
    const auto held = skill.shared_from_this();
    skill.activate(skillRunId, target);
    addRunning(held);
    body_.events().fireSkillActivated(body_, skill.getSkillType(), target, skillRunId);
    applySkillDelays(skill);
}

void SkillManager::addRunning(const std::shared_ptr<Skill>& skill) {
    // A skill activated again while it is still listed must not stand there twice.
    if (std::ranges::find(runningSkills_, skill) == runningSkills_.end()) runningSkills_.push_back(skill);
}

// --- The delays after it ---

float SkillManager::delayAfter(float seconds) const {
    // Action speed shortens the skill's own part, not the global delay: 1.2 seconds at speed 1.5
    // with a global delay of 0.1 give 0.1 + 0.8 = 0.9. A speed of 0 or less leaves the seconds as
    // they are instead of dividing by it.
    const float speed = body_.getActionSpeed();
    return body_.getGlobalSkillDelay() + (speed > 0 ? seconds / speed : seconds);
}

float SkillManager::CalcActionDelay(const Skill& skill) const {
    return delayAfter(skill.getData().postActionDelay);
}

void SkillManager::applySkillDelays(const Skill& skill) {
    const SkillData& row = skill.getData();
    // postActionDelay decides for both: without it a postMoveDelay has no effect either.
    if (!(row.postActionDelay > 0)) return;
    // The longer delay wins, so a quick skill can't cut short what is still left: 0.9 against 1.4
    // stays 1.4.
    body_.setActionDelay(std::max(body_.getActionDelay(), delayAfter(row.postActionDelay)));
    body_.setMoveDelay(std::max(body_.getMoveDelay(), delayAfter(row.postMoveDelay)));
}

// Equal delays give attackSpd back. With attackSpd 1, actionDelay 1, realDelay 0.5 and a global
// delay of 0.2 it is 1.2 * 2 - 0.2 = 2.2. realDelay must not be 0.
float SkillManager::EstimateAttackSpeed(float actionDelay, float realDelay, float attackSpd,
                                        float globalSkillDelay) {
    return (attackSpd + globalSkillDelay) * actionDelay / realDelay - globalSkillDelay;
}

// --- Passive ---

void SkillManager::activatePassive(Skill& skill, const SkillTarget& target, int32_t skillRunId) {
    const auto held = skill.shared_from_this();
    skill.activatePassive(skillRunId, target);
    addRunning(held);
    body_.events().fireSkillActivated(body_, skill.getSkillType(), target, skillRunId);
}

void SkillManager::executePassive(Skill& skill, const SkillTarget& target, int32_t skillRunId,
                                  Monster* invoker) {
    const auto held = skill.shared_from_this();
    // Has to come before activatePassive, or it would end the run that has just begun.
    if (body_.world.isServer) skill.deactivate(true);
    const MonsterSkillTriggerType trigger = skill.getData().triggerType;
    if (trigger == MonsterSkillTriggerType::OnDead ||
        trigger == MonsterSkillTriggerType::LowHpOrDeadTrigger) {
        // These two triggers never enter runningSkills_. When no target is found the cooltime
        // doesn't start either.
        if (!executeAtOnce(skill, target, skillRunId, invoker)) return;
    } else {
        activatePassive(skill, target, skillRunId);
    }
    startCooltime(skill);
}

bool SkillManager::executeAtOnce(Skill& skill, const SkillTarget& target, int32_t skillRunId,
                                 Monster* invoker) {
    const Vector3 pivot = skill.getRangePivotPos(0, target.getPos(body_.world));
    ListPooled<Monster*> units;
    // Gathered once, so both operations get the same list of units.
    skill.getSkillTargetMobs(body_, target, true, 0, units.GetList());
    if (units.Count() == 0) return false;
    const std::shared_ptr<const SkillData> row = skill.holdData();
    for (const auto& operation : {row->oper0, row->oper1}) {
        if (!operation) continue;
        skill.executeOperation(skillRunId, invoker, body_, *operation, 0, target, units.GetList(), pivot);
    }
    return true;
}

void SkillManager::executeStaticPassiveSkill() {
    ListPooled<std::shared_ptr<Skill>> known;
    // Walks a copy, so that a skill changing reactionSkills_ while it runs can't upset the loop.
    known.AddRange(reactionSkills_);
    for (const auto& skill : known.GetList()) {
        const SkillData& row = skill->getData();
        if (row.triggerType != MonsterSkillTriggerType::OnBattleStarted) continue;
        Monster* const unit = row.targetType == MonsterSkillTargetType::Owner ? body_.owner() : &body_;
        executePassive(*skill, SkillTarget(unit), staticPassiveRunId, &body_);
    }
}

// Every ready skill takes a number, chosen or not: client and server draw alike.
bool SkillManager::selectAndExecuteReactionSkill(MonsterSkillTriggerType triggerType, Monster* invoker,
                                                 AttributeType) {
    for (std::size_t i = 0; i < reactionSkills_.size(); ++i) {
        const std::shared_ptr<Skill> skill = reactionSkills_[i];
        const SkillData& row = skill->getData();
        if (row.triggerType != triggerType || skill->isReady() != 0) continue;
        // With a useChance of 0.3 a draw of 0.2 goes on and one of 0.45 passes the skill over. The
        // draw comes before the search for a target, so a skill that finds none has used its
        // number too.
        if (body_.world.getRandom().NextDouble() > double{row.useChance}) continue;
        const SkillTarget target = skill->findSkillTarget(body_, row.maxDist, Vector3::zero);
        if (target.IsNone()) continue;
        // Begins before announce, so it also counts when announce returns false and the loop tries
        // the next skill.
        startCooltime(*skill);
        if (skill->announce(target, invoker, true)) return true;
    }
    return false;
}

} // namespace game

/*
 * Holds what a skill is and carries its run from start to end. A run begins with activate or
 * activatePassive, which set the run id and clear one flag per timing. Each update then adds to
 * elapsedTime and goes through the projectile and the three operations. Once none is pending and
 * the closing delay is over, deactivate ends the run, while a passive skill goes on until someone
 * else ends it. A skillRunId of 0 means idle, and update, deactivate and sync all go by it.
 */
#include "battle/skills/Skill.h"

#include <algorithm>

#include "battle/entities/IMonsterProxy.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/triggers/IAttackTrigger.h"
#include "battle/triggers/ITrigger.h"
#include "battle/triggers/TriggerFactory.h"
#include "battle/world/BattleWorld.h"
#include "core/random/MersenneTwister.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"
#include "sync/ISynchronizer.h"

// What a skill is, and its run from the first frame to the last.
namespace game {

namespace {

constexpr float serverManaRate = 0.8f; // a server lets a client begin with that part of the price

void allocTriggers(List<bool>& flags, const List<float>& timings) {
    // Assigning rather than resizing also clears what an earlier run has set.
    flags.edit().assign(timings.size(), false);
}

// What was read may come from another version of the row.
void fitToTimings(List<bool>& flags, const List<float>& timings) {
    // Surplus flags are dropped and new ones start as not done. Absent lists stay absent.
    if (flags.present()) flags.edit().resize(timings.size());
}

} // namespace

Skill::Skill(Monster& body, std::shared_ptr<const SkillData> skillData)
    : body_(body), skillData_(std::move(skillData)) {
    // The trigger gets a skill that is still being built. No shared pointer owns it yet, so
    // shared_from_this would throw at this point.
    trigger = TriggerFactory::createTriger(body, *this);
    // The cast gives null both for no trigger and for one that does not react to attacks. The
    // manager then shares the trigger with this skill.
    if (auto ofAttacks = std::dynamic_pointer_cast<IAttackTrigger>(trigger)) {
        skillMgr().addAttackTrigger(std::move(ofAttacks));
    }
}

Skill::~Skill() = default;

// --- What it is ---

BattleWorld& Skill::world() const {
    return body_.world;
}

SkillManager& Skill::skillMgr() const {
    return *body_.skillMgr;
}

int32_t Skill::getSkillType() const {
    return skillData_->skillType;
}

int32_t Skill::getSkillLevel() const {
    return skillData_->getSkillLevel();
}

const SkillOperation* Skill::getFirstOperation() const {
    return skillData_->oper0.get();
}

bool Skill::isPassive() const {
    return skillData_->isPassive();
}

bool Skill::isDefault() const {
    return skillData_->isDefault;
}

bool Skill::targetable() const {
    return skillData_->IsTargetable();
}

bool Skill::NeedTimingCorrection() const {
    return body_.isPlayer();
}

EffectPath Skill::getEffPath(const SkillOperation& operation) const {
    return skillData_->getEffPath(operation);
}

int32_t Skill::getRandom(int32_t n) {
    // One generator per thread, so no lock is needed. The fixed seed gives each of them the same
    // start.
    thread_local MersenneTwister random(0);
    return random.getInt(n);
}

Skill::Targets& Skill::allocTmpTargetList() {
    // Set up once per thread and shared by all skills on it. It comes back with whatever the last
    // search left, and a nested search overwrites the list its caller is still reading.
    thread_local Targets targets = [] {
        Targets list;
        list.reserve(50);
        return list;
    }();
    return targets;
}

// --- Whether it can be used ---

float Skill::mpCost() const {
    const float cost = skillData_->getRequireMana(&body_);
    const float reduced = body_.abilities.getAbility(MonsterAbilityType::ReduceMPCost);
    // The reduction is a share of the price: 100 at 0.3 costs 70, and 1 or more makes it free. A
    // negative value does not raise the price.
    return reduced > 0 ? std::max(cost - cost * reduced, 0.0f) : cost;
}

int32_t Skill::isReady() const {
    int64_t remainTick = 0, totalTick = 0;
    // The checks run in this order, so a skill that cools down and also lacks mana reports -1.
    if (body_.getCooltime(getSkillType(), remainTick, totalTick)) return -1;
    const float cost = mpCost();
    // At a price of 100, a server accepts 80 mana where a client needs the full 100.
    if (cost > 0 && body_.getCurMp() < (world().isServer ? cost * serverManaRate : cost)) return -2;
    const int32_t maxUseCount = skillData_->maxUseCount;
    // A maxUseCount of 0 sets no limit. With 3, the skill is refused once skillUseCount has
    // reached 3.
    return maxUseCount != 0 && skillUseCount >= maxUseCount ? -3 : 0;
}

// --- A run ---

bool Skill::IsActionEnded() const {
    return elapsedTime >= skillData_->postActionDelay;
}

void Skill::begin(int32_t runId, const SkillTarget& newTarget) {
    // lastSkillRunId is left alone here, as deactivate is what moves an id there.
    target = newTarget;
    skillRunId = runId;
    elapsedTime = 0;
}

void Skill::activate(int32_t runId, const SkillTarget& newTarget) {
    begin(runId, newTarget);
    if (const auto& projectile = skillData_->projectile) {
        allocTriggers(proj_createds, projectile->timings);
        allocTriggers(proj_fireds, projectile->timings);
    }
    for (int32_t number = 0; number < 3; ++number) {
        const SkillOperation* const operation = skillData_->getOper(number);
        if (operation) allocTriggers(getOperTimings(number), operation->timings);
    }
    // Told last, when the run id, the target and the cleared flags are all in place.
    if (const auto proxy = body_.getProxy<IMonsterProxy>()) {
        proxy->onMonsterSkillActivated(body_, *this, target);
    }
}

void Skill::activatePassive(int32_t runId, const SkillTarget& newTarget) {
    begin(runId, newTarget);
    // Holds the row through the loop, because an operation that runs here could lead to setData
    // and release it.
    const std::shared_ptr<const SkillData> row = skillData_;
    for (int32_t number = 0; number < 3; ++number) {
        const SkillOperation* const operation = row->getOper(number);
        if (!operation) continue;
        // A list of timings that is there but empty means at once. Other operations get their
        // flags and wait for update.
        if (operation->timings.present() && operation->timings.empty()) {
            onOperationTiming(*operation, operation == row->operSelf.get(), 0);
        } else {
            allocTriggers(getOperTimings(number), operation->timings);
        }
    }
    // With a cooldown the run is over right here. As deactivate is not used, no listener hears of
    // an end and lastSkillRunId keeps its value.
    if (row->cooltime > 0) skillRunId = 0;
}

void Skill::update(float, float deltaTime) {
    if (!isActivated()) return;
    const bool pending = updateRunningSkill(deltaTime);
    // Both must hold: nothing left to fire or execute, and the closing delay over. A passive skill
    // stays active even then.
    if (!pending && !isPassive() && IsActionEnded()) deactivate(false);
}

bool Skill::updateRunningSkill(float deltaTime) {
    // At an action speed of 1.5, a step of 0.1 seconds counts as 0.15, so timings come sooner for
    // a faster unit.
    elapsedTime += body_.getActionSpeed() * deltaTime;
    const std::shared_ptr<const SkillData> row = skillData_;
    bool pending = updateRunningProjectile(row->projectile.get());
    // With |= each part is updated even when an earlier one is pending. A short-circuiting ||
    // would hold back the later operations.
    pending |= updateRunningOperation(row->oper0.get(), oper0_timings, false);
    pending |= updateRunningOperation(row->oper1.get(), oper1_timings, false);
    pending |= updateRunningOperation(row->operSelf.get(), operSelf_timings, true);
    return pending;
}

void Skill::updateTrigger(float deltaTimeOri, float) {
    if (!trigger || body_.IsDead()) return;
    int64_t remainTick = 0, totalTick = 0;
    // Time spent dead or cooling down does not reach the trigger. Whether the skill is running
    // makes no difference.
    if (body_.getCooltime(getSkillType(), remainTick, totalTick)) return;
    trigger->update(body_, deltaTimeOri);
}

bool Skill::announce(const SkillTarget& aim, Monster* invoker, bool on) {
    // If this skill sets off another that sets off this one again, the second announcement finds
    // it in the chain and returns false.
    return world().reactions.react(
        *this, [&] { world().events.firePassiveTriggered(body_, *this, aim, invoker, on); });
}

// The run counts as over before listeners hear of it, as they may use the skill again at once.
void Skill::deactivate(bool terminated) {
    // A second call during the same end stops here, since the id is already 0 when listeners run.
    if (!isActivated()) return;
    const auto held = weak_from_this().lock(); // who hears of it may make the skills anew
    // The ended id moves to lastSkillRunId, so HasRun still knows it for what arrives late. The
    // calls below need the local copy.
    const int32_t ended = lastSkillRunId = std::exchange(skillRunId, 0);
    elapsedTime = 0;
    if (skillData_->projectile) endUnfired(*skillData_->projectile, ended);
    if (isPassive()) body_.removeState(skillData_->raceType, skillData_->skillType);
    world().events.fireSkillDeactivated(body_, *this, ended, terminated);
}

// Projectiles that were made at the start of the run would now wait for ever, so they go. Others are fired
// now: on a client they have just come from the server, where they fly already.
void Skill::endUnfired(const SkillProjectileFireData& fireData, int32_t runId) {
    for (std::size_t i = 0; i < proj_fireds.size(); ++i) {
        if (proj_fireds[i]) continue;
        // One call covers the whole run, so the loop ends at the first unfired timing. Without
        // createAtStart, each unfired timing is fired by its own number.
        if (fireData.createAtStart) return skillMgr().destroyProjectilesUnfired(*this, runId);
        skillMgr().fireProjectile(*this, fireData, target, runId, static_cast<int32_t>(i));
    }
}

void Skill::sync(ISynchronizer& s) {
    if (trigger) trigger->sync(s);
    // Comes before the other values of the run, because a reader needs it to know whether they
    // follow. An idle skill has only its trigger and this id.
    s.sync("skillRunId", skillRunId);
    if (!isActivated()) return;
    // Flags are looked up by the number of their timing, so after reading, each list must be as
    // long as the timings of the row in use here. Without a projectile or operation that length is
    // 0.
    const auto fitAll = [this] {
        const auto& projectile = skillData_->projectile;
        for (List<bool>* const flags : {&proj_createds, &proj_fireds}) {
            fitToTimings(*flags, projectile ? projectile->timings : List<float>());
        }
        if (proj_createds.absent()) proj_fireds.reset(); // they go together
        for (int32_t number = 0; number < 3; ++number) {
            const SkillOperation* const operation = skillData_->getOper(number);
            fitToTimings(getOperTimings(number), operation ? operation->timings : List<float>());
        }
    };
    try {
        s.sync("skillUseCount", skillUseCount);
        s.sync("elapsedTime", elapsedTime);
        s.sync("target", target);
        s.sync("proj_createds", proj_createds);
        s.sync("proj_timings", proj_fireds);
        s.sync("oper0_timings", oper0_timings);
        s.sync("oper1_timings", oper1_timings);
        s.sync("operSelf_timings", operSelf_timings);
    } catch (...) { // of damaged bytes half a run is left
        // Leaves the skill idle with lists of the right length, and the caller still gets the
        // exception.
        skillRunId = 0;
        fitAll();
        throw;
    }
    // When writing, the lists stay as they are.
    if (s.reading()) fitAll();
}

} // namespace game

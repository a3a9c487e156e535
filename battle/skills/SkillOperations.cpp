/*
 * Carries an operation of a skill to its targets and brings its consequences back to the caster. A
 * timing of a run enters through executeOperation and an impact through onProjectileHit; both go
 * unit by unit through DoExecuteOperation, where the flags decide between showing, calculating and
 * applying. OnCaster sums drained health and reflected damage over the units, and OnSelfResult
 * applies the sums in one result. A result computed by the server enters through
 * executeOperationByServer instead and is applied as it is.
 */
#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/OperationExecution.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/OperationSteps.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "core/containers/ContainerExtention.h"
#include "core/pools/ListPooled.h"
#include "core/pools/Recycled.h"
#include "data/combat/DamageInfo.h"
#include "data/field/Relation.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"

// How operations run. The server computes and applies what they do; a client shows them and waits for the
// results, except those of skills that run from the beginning of the battle.
namespace game {

namespace {

// Any type other than All and Enemy asks for a Friend. The relation is the one that the caster has
// to the target.
bool isWanted(MonsterSkillApplyType applyType, Monster& caster, Monster& target) {
    if (applyType == MonsterSkillApplyType::All) return true;
    const Relation wanted = applyType == MonsterSkillApplyType::Enemy ? Relation::Enemy : Relation::Friend;
    return caster.getRelation(&target) == wanted;
}

} // namespace

// The post call follows whether action returns or throws, so it always pairs with a pre call that
// succeeded. If the pre call itself throws, neither action nor the post call runs.
template <class Action>
void Skill::duringOperation(const SkillOperation& operation, Action action) {
    skillMgr().onPreExecuteOperation(*this, operation);
    try {
        action();
    } catch (...) {
        skillMgr().onPostExecuteOperation(*this, operation);
        throw;
    }
    skillMgr().onPostExecuteOperation(*this, operation);
}

void Skill::executeOperation(int32_t runId, Monster* invoker, Monster& caster,
                             const SkillOperation& operation, int32_t timingIdx,
                             const SkillTarget& skillTarget, Targets& targetMobs, const Vector3& rangePivot) {
    // Keeps this row alive to the end, even if a callback on the way replaces skillData_.
    const std::shared_ptr<const SkillData> row = skillData_;
    const bool computes = world().isServer || row->triggerType == MonsterSkillTriggerType::OnBattleStarted;
    const auto flag = computes ? OperationExecuteFlag::All : OperationExecuteFlag::Effect;
    duringOperation(operation, [&] {
        skillMgr().onExecuteOperation(*this, operation, targetMobs);
        world().events.onExecuteOperation(*this, operation, caster, targetMobs, rangePivot);
        // The event above still sees the full list. Emptying it makes the loop below do nothing,
        // and executeOperationByServer shows the effect for each unit when its result arrives.
        if (!world().isServer && row->EffectNeedTargetListFromServer()) targetMobs.clear();

        OnCaster onCaster;
        for (std::size_t i = 0; i < targetMobs.size(); ++i) {
            Monster& unit = *targetMobs[i];
            if (!isWanted(operation.applyTypeOverride, caster, unit)) continue;
            // The index is the place in the whole list, so skipped units leave gaps: if the first
            // of three is not wanted, the others get 1 and 2.
            OperationExecution execution{flag,        runId,     static_cast<int32_t>(i),
                                         skillTarget, invoker,   caster,
                                         operation,   timingIdx, unit};
            // The returned pointer may be the last owner of the result, so add has to copy its
            // numbers within this statement.
            onCaster.add(DoExecuteOperation(execution).get());
        }

        const auto& summonOp = operation.summonOp;
        // Such a summon happens once per execution, even if the loop had no unit to act on.
        if (world().isServer && summonOp.present() && !summonOp->summonToMulti) {
            OperationSteps::procSummonOp(*this, caster, skillTarget, operation, *summonOp);
        }
        std::shared_ptr<OperationResult> selfResult;
        const auto& warpOp = operation.warpOp;
        // The caster's own warp also happens once, not per target. Its result travels through
        // OnSelfResult, together with what the hits brought back.
        if (computes && warpOp.present() && warpOp->targetType == MonsterWarpTargetType::Self) {
            int32_t randomIdx = 0;
            selfResult = recycled<OperationResult>();
            selfResult->warpInfo =
                OperationSteps::procWarpOp(*this, randomIdx, caster, skillTarget.getPos(world()), *warpOp);
        }
        OnSelfResult(runId, *this, caster, operation, timingIdx, onCaster.bloodSucking, onCaster.reflected,
                     std::move(selfResult));
    });
}

// Null means that nothing was calculated: the unit has left the world, the flags lack CalcOper or
// the unit is dead. A dead unit still gets its effect shown, because that step comes before the
// check.
std::shared_ptr<OperationResult> Skill::DoExecuteOperation(OperationExecution& e) {
    if (e.target.IsRemovedFromWorld()) return nullptr;
    BattleWorldEvents& events = world().events;
    if (e.flag & OperationExecuteFlag::Effect) {
        events.onExecuteOperationEffectToTarget(e.caster, *this, e.operation, e.skillRunId, e.timingIdx,
                                                e.target);
    }
    if (!(e.flag & OperationExecuteFlag::CalcOper) || e.target.IsDead()) return nullptr;

    auto result = recycled<OperationResult>();
    OperationSteps(*this, e, *result).run();
    skillMgr().onDoExecuteOperation(e, *this, result);
    if ((e.flag & OperationExecuteFlag::ProcOper) && result) {
        e.target.executeOperationResult(&e.caster, result.get(), world().isServer);
        // Comes after the result has been applied, so listeners meet the unit in its new state.
        events.onExecuteOperationProcToTarget(e.caster, *this, e.operation, e.skillRunId, e.timingIdx,
                                              e.target, *result);
    }
    return result;
}

void Skill::OnCaster::add(const OperationResult* result) {
    if (!result) return;
    bloodSucking += result->bloodSuckingHealAmount;
    reflected += result->reflectDmg;
}

// Hits that drain 30 and 20 and reflect 10 lead to a single result here, with a healAmount of 50
// and a selfDmg made from 10. A warp result handed in is extended with these rather than replaced.
void Skill::OnSelfResult(int32_t runId, Skill& skill, Monster& caster, const SkillOperation& operation,
                         int32_t timingIdx, float bloodSuckingHealAmount, float reflectDmgAmount,
                         std::shared_ptr<OperationResult> selfResult) {
    // Stands before the early return, so an operation that brings nothing back to the caster
    // counts too.
    if (!skill.isPassive()) ++skill.skillUseCount;
    // Made only when there is something to carry; the two branches below rely on it being there.
    if (!selfResult && (bloodSuckingHealAmount > 0 || reflectDmgAmount > 0)) {
        selfResult = recycled<OperationResult>();
    }
    if (bloodSuckingHealAmount > 0) selfResult->healAmount = bloodSuckingHealAmount;
    if (reflectDmgAmount > 0) {
        selfResult->selfDmg = recycled<DamageInfo>(AttributeType::System, reflectDmgAmount, false, false);
        // The caster is passed as its own attacker; the unit that reflected the damage does not
        // appear.
        caster.calcTakingDamage(&caster, caster.Level(), *selfResult->selfDmg);
    }
    if (!selfResult) return;
    caster.executeOperationResult(&caster, selfResult.get(), caster.world.isServer);
    skill.world().events.onExecuteOperationProcToTarget(caster, skill, operation, runId, timingIdx, caster,
                                                        *selfResult);
}

// Applies a ready result to unit without calculating it again. An operNum that the row does not
// have is ignored.
void Skill::executeOperationByServer(int32_t operNum, int32_t timingIdx, int32_t runId, Monster& unit,
                                     OperationResult& result) {
    const auto held = weak_from_this().lock(); // who hears of it may make the skills anew
    const std::shared_ptr<const SkillData> row = skillData_;
    const SkillOperation* const operation = row->getOper(operNum);
    if (!operation) return;
    const auto apply = [&] {
        List<bool>& timings = getOperTimings(operNum);
        // If a result of run 5 arrives while run 6 is active, the flags already belong to run 6
        // and must not be marked. The result is still applied below.
        const bool isLate = isActivated() && runId != skillRunId; // the next use has begun meanwhile
        if (!isLate && timingIdx >= 0 && timingIdx < static_cast<int32_t>(timings.size()) &&
            !timings[timingIdx]) {
            // A result can arrive before the local clock reaches its timing, and then starts that
            // timing itself. The mark keeps updateRunningOperation from starting it a second time,
            // and further results of the same timing find it set.
            timings.edit()[timingIdx] = true;
            onOperationTiming(*operation, operation == row->operSelf.get(), timingIdx);
        }
        // Makes up for the effect that executeOperation and hitUnits leave out on such a client.
        if (!world().isServer && row->EffectNeedTargetListFromServer()) {
            const SkillTarget aim(unit);
            OperationExecution execution{
                OperationExecuteFlag::Effect, runId, 0, aim, &body_, body_, *operation, timingIdx, unit};
            DoExecuteOperation(execution);
        }
        unit.executeOperationResult(&body_, &result, true);
    };
    const auto takeBack = [&] {
        skillMgr().endBuffs("executeOperationByServer", row->skillType, *operation);
    };
    // The operation's buffs must be in force only while the result is applied, so takeBack runs on
    // the normal path and on the throwing one.
    body_.abilities.addMutableBuffDebuff(*operation);
    try {
        apply();
    } catch (...) {
        takeBack();
        throw;
    }
    takeBack();
}

// Only the first operation decides; without one, or without a state in it, the answer is false.
bool Skill::canApplyAbnormalState(const Monster&, const Monster& unit) const {
    const SkillOperation* const operation = getFirstOperation();
    return operation && operation->abnormalStateOp.present() &&
           unit.canAddState(operation->abnormalStateOp->abnormalStateType2);
}

// --- Where a projectile hits ---

// Calls hit(operation) for those that take effect where a projectile hits.
template <class Hit>
static void forHitOperations(const std::shared_ptr<const SkillData> row, Hit hit) {
    // The row is held by value, so the operations stay valid even if a hit replaces skillData_.
    if (row->oper0) hit(*row->oper0);
    const auto& oper1 = row->oper1;
    // An oper1 with times listed, such as 0.5, is not started by a hit; the list has to be there
    // and be empty.
    if (oper1 && oper1->timings.present() && oper1->timings.empty()) hit(*oper1);
}

// Here the units still have to be found from the aim, while the overload below is given the one
// that was struck.
void Skill::onProjectileHit(Monster& caster, const SkillTarget& aim, Projectile& projectile) {
    forHitOperations(skillData_, [&](const SkillOperation& operation) {
        DoProjectileHit(caster, aim, projectile, operation);
    });
}

void Skill::onProjectileHit(Monster& caster, Monster& unit, Projectile& projectile) {
    forHitOperations(skillData_, [&](const SkillOperation& operation) {
        DoProjectileHitMonster(caster, unit, projectile, operation);
    });
}

void Skill::DoProjectileHit(Monster& caster, const SkillTarget& aim, Projectile& projectile,
                            const SkillOperation& operation) {
    duringOperation(operation, [&] {
        world().events.onExecuteOperationByProjectile(operation, caster, aim, projectile);
        ListPooled<Monster*> units;
        // With hitToMulti the units are searched from where the aim is now. Otherwise only the
        // aimed unit can be hit, and an aim at a place hits nobody.
        if (skillData_->IsTargetable() && skillData_->projectile && skillData_->projectile->hitToMulti) {
            getSkillTargetMobs(caster, aim, aim.getPos(world()), true, units.GetList());
        } else {
            Monster* const unit = aim.hasMonster() ? aim.getMonster(world()) : nullptr;
            // Leaves only the lambda: duringOperation still makes its post call, but hitUnits and
            // the count of uses in OnSelfResult are skipped.
            if (!unit) return;
            units.Add(unit);
        }
        hitUnits(caster, aim, projectile, operation, units.GetList());
    });
}

// The aim is made anew from the struck unit, whatever the projectile was aimed at before.
void Skill::DoProjectileHitMonster(Monster& caster, Monster& unit, Projectile& projectile,
                                   const SkillOperation& operation) {
    const SkillTarget aim(unit);
    Monster* const units[] = {&unit};
    duringOperation(operation, [&] {
        world().events.onExecuteOperationByProjectile(operation, caster, aim, projectile);
        hitUnits(caster, aim, projectile, operation, units);
    });
}

void Skill::hitUnits(Monster& caster, const SkillTarget& aim, Projectile& projectile,
                     const SkillOperation& operation, std::span<Monster* const> units) {
    // With None, DoExecuteOperation neither shows nor calculates anything; this client waits for
    // the server's results to show the effect.
    const auto flag = world().isServer                               ? OperationExecuteFlag::All
                      : skillData_->EffectNeedTargetListFromServer() ? OperationExecuteFlag::None
                                                                     : OperationExecuteFlag::Effect;
    OnCaster onCaster;
    for (int32_t i = 0; i < std::ssize(units); ++i) {
        // The units are taken as given, without the isWanted check of executeOperation. The run id
        // is that of the projectile, since its run may be over when it lands.
        OperationExecution execution{flag,      projectile.skillRunId(), i,        aim, nullptr, caster,
                                     operation, projectile.timingNum(),  *units[i]};
        onCaster.add(DoExecuteOperation(execution).get());
    }
    OnSelfResult(skillRunId, *this, caster, operation, projectile.timingNum(), onCaster.bloodSucking,
                 onCaster.reflected, nullptr);
}

} // namespace game

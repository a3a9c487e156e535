/*
 * Turns one operation of a skill into an OperationResult for one target. The run goes through the
 * effects in a fixed order: special effect, self damage, heal, damage, damage over time, state,
 * warp and summon. Damage decides what follows, since a miss skips the damage over time and the
 * state. Critical hits, evasion and states draw their chances through checkChance, which counts
 * each draw in the execution's randomIdx, so the order of the steps also fixes which draw belongs
 * to which effect.
 */
#include "battle/skills/OperationSteps.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/OperationExecution.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "battle/world/BattleWorld.h"
#include "core/log/StepLog.h"
#include "core/math/MathHelper.h"
#include "core/pools/Recycled.h"
#include "core/random/MersenneTwister.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/combat/SpecialEffectInfo.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/WarpInfo.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/Dot.h"

namespace game {

using enum MonsterAbilityType;

namespace {

constexpr std::string_view stateLog = "abnormalstate";

const AbilityCalcParameter& formulas() {
    return Data::LoadedTable<AbilityCalcParameter>();
}

// The uid of the state that an operation of a skill's run gives.
uint64_t stateUid(int32_t skillType, int32_t operNum, int32_t skillRunId) {
    // The number of the operation takes the lower 16 bits and must fit them, or it would run into
    // the skill type above it.
    const auto operation = static_cast<uint32_t>(skillType << 16 | operNum);
    // Type 3, operation 1 and run 7 give 0x00030001 above 0x00000007, so the uid is
    // 0x0003000100000007. The cast of the run id keeps a negative one from filling the upper half
    // with ones.
    return uint64_t{operation} << 32 | static_cast<uint32_t>(skillRunId);
}

} // namespace

// Keeps references only, so the skill, the execution with its two units and the result must
// outlive this object.
OperationSteps::OperationSteps(Skill& skill, OperationExecution& execution, OperationResult& result)
    : skill_(skill),
      execution_(execution),
      result_(result),
      caster_(execution.caster),
      target_(execution.target) {}

void OperationSteps::run() {
    const SkillOperation& operation = execution_.operation;
    if (operation.specialOp.present()) procSpecialOp(*operation.specialOp);
    if (operation.selfDamageOp.present()) procSelfDamageOp(*operation.selfDamageOp);
    if (operation.healOp.present()) procHealOp(operation.healOp->amount);
    // Without a damage part there is nothing to evade, so the other two effects go ahead.
    // Otherwise procDamageOp must come first, as its answer decides about them.
    if (operation.damageOp.absent() || procDamageOp(*operation.damageOp)) {
        if (operation.dotOp.present()) procDotOp(*operation.dotOp);
        if (operation.abnormalStateOp.present()) procAbnormalState(*operation.abnormalStateOp);
    } else {
        StepLog::log(stateLog, "nohit");
    }

    const auto& warpOp = operation.warpOp;
    // A warp of the Self type is left out here, since the mover below is the target. This stands
    // outside the branch above, so a target that evaded still gets its warpInfo.
    if (warpOp.present() && warpOp->targetType != MonsterWarpTargetType::Self) {
        const Vector3 point = warpOp->targetType == MonsterWarpTargetType::Target
                                  ? caster_.getPos()
                                  : execution_.firstTarget.getPos(skill_.world());
        result_.warpInfo = procWarpOp(skill_, execution_.randomIdx, target_, point, *warpOp);
    }
    const auto& summonOp = operation.summonOp;
    if (skill_.world().isServer && summonOp.present() && summonOp->summonToMulti) {
        procSummonOp(skill_, caster_, SkillTarget(target_), operation, *summonOp);
    }
}

bool OperationSteps::checkChance(float successChance, int32_t& randomIdx) {
    // Written as a negation so that a chance that is not a number fails as well, without a draw.
    if (!(successChance > 0)) return false;
    ++randomIdx;
    return MersenneTwister::instance.hits(successChance);
}

// --- Damage and healing ---

bool OperationSteps::procDamageOp(const SkillDamageOpData& damageOp) {
    const auto& warpOp = execution_.operation.warpOp;
    const bool warpsTarget = warpOp.present() && warpOp->targetType != MonsterWarpTargetType::Self;
    // A local copy, so that a conversion leaves the operation's own data as it is. Damage and
    // reflection below both go by the copy.
    AttributeType attribute = damageOp.attrType;
    if (skill_.isDefault()) caster_.ConvertDefaultAttackAttr(attribute);

    // A target that is to be warped counts as blown away, even when the damage part itself does
    // not ask for it.
    const auto hit = recycled<DamageInfo>(attribute, 0.0f, false, damageOp.blowaway || warpsTarget);
    const MonsterAbilityContext &attack = caster_.abilities, &defence = target_.abilities;
    formulas().calcDamage(attack, attribute, damageOp.dmgRate, *hit);
    // The critical draw comes before the one for evasion and is made even if the hit then misses.
    // Swapping them would give each the other's random number.
    hit->isCritical = checkChance(formulas().calcCriticalChance(attack, defence), execution_.randomIdx);
    if (hit->isCritical) hit->dmg = formulas().calcCriticalDamage(hit->dmg);
    // The chance is drawn before evades looks at any state, so a stunned target uses up the same
    // draws as one that can move.
    hit->miss = evades(checkChance(formulas().calcEvadeChance(attack, defence), execution_.randomIdx));
    if (hit->miss) {
        hit->dmg = 0;
    } else {
        // Added up, whereas the reflected damage is set. Both go by the damage before
        // calcTakingDamage gets the hit: 200 damage at a rate of 0.1 adds 20. The lower bound
        // keeps a negative product from taking healing away.
        result_.bloodSuckingHealAmount += std::max(hit->dmg * damageOp.bloodsuckingRate, 0.0f);
        result_.reflectDmg = reflectedDamage(hit->dmg, attribute == AttributeType::Physical);
    }
    // Called for a miss too, then with 0 damage and the miss flag set.
    target_.calcTakingDamage(&caster_, caster_.Level(), *hit);
    result_.dmgInfo = hit;
    return !hit->miss;
}

// What a stunned target evades hits it all the same, also from a blinded caster.
bool OperationSteps::evades(bool rolled) const {
    if (target_.isServerDead) return false;
    // Without a rolled evasion a default attack still misses when its caster has the Dark state.
    // Other skills hit.
    if (!rolled) return skill_.isDefault() && caster_.checkState(MonsterStateType::Dark);
    return !target_.checkState(MonsterStateType::Stun) && !target_.checkState(MonsterStateType::Sleep) &&
           !target_.checkState(MonsterStateType::Frozen);
}

float OperationSteps::reflectedDamage(float damage, bool physical) const {
    const MonsterAbilityContext& defence = target_.abilities;
    const float rate = defence.getAbility(physical ? AllPhysicalDamReflectRate : AllMagicDamReflectRate);
    if (rate <= 0) return 0;
    const float most = defence.getAbility(physical ? PhysicalAttack : MagicalAttack);
    // The target's own attack of the same kind is the limit. With a rate of 0.3, 500 damage and an
    // attack of 120, 150 is cut to 120.
    const float reflected = std::min(rate * damage, most);
    const float ignored = caster_.abilities.getAbility(physical ? AllPhysicalDamReflectIgnoreRate
                                                                : AllMagicDamReflectIgnoreRate);
    // The caster's ignore rate comes off after the limit: 120 at a rate of 0.25 leaves 90, and a
    // rate of 1 or more leaves 0.
    return reflected > 0 && ignored > 0 ? std::max(reflected - reflected * ignored, 0.0f) : reflected;
}

void OperationSteps::procSelfDamageOp(const SkillDamageOpData& damageOp) {
    // The caster is attacker and victim at once. No chance is drawn, so self damage can neither
    // miss nor turn critical, and randomIdx stays where it is.
    result_.selfDmg = recycled<DamageInfo>(damageOp.attrType, 0.0f, false, false);
    formulas().calcDamage(caster_.abilities, damageOp.attrType, damageOp.dmgRate, *result_.selfDmg);
    caster_.calcTakingDamage(&caster_, caster_.Level(), *result_.selfDmg);
}

void OperationSteps::procHealOp(const Amount& amount) {
    result_.healAmount = formulas().calcHeal(caster_.abilities, target_.abilities, amount);
}

void OperationSteps::procDotOp(const SkillDotOpData& dotOp) {
    if (dotOp.count <= 0) return; // it would never end
    const auto dot = recycled<Dot>();
    dot->attackerId = caster_.getUid();
    dot->attackerLv = caster_.Level();
    dot->attr = dotOp.attrType;
    if (dotOp.attrType == AttributeType::Heal) {
        // The strength of a tick is fixed now, from the abilities both units have at this moment.
        // Healing ticks use the whole amount, others only its val.
        dot->dmg = formulas().calcHeal(caster_.abilities, target_.abilities, dotOp.dmgRate);
    } else {
        DamageInfo tick(dotOp.attrType, 0, false, false);
        // No critical hit, evasion or calcTakingDamage goes into a tick here.
        formulas().calcDamage(caster_.abilities, dotOp.attrType, dotOp.dmgRate.val, tick);
        dot->dmg = tick.dmg;
    }
    // A duration of 6 with a count of 3 gives an interval of 2. The check at the top also keeps
    // this from dividing by zero.
    dot->interval = dotOp.duration / static_cast<float>(dotOp.count);
    dot->count = dotOp.count;
    if (dotOp.customEffect) dot->effectPath = skill_.getEffPath(execution_.operation);
    result_.dot = dot;
}

// --- States and other effects ---

void OperationSteps::procSpecialOp(const SkillSpecialOpData& specialOp) {
    using enum SpecialEffectType;
    // Rows may list fewer arguments than the effect takes. For ConvertHpToMp a single 0.3 gives
    // 0.3 and 1, and an empty list gives 0.5 and 1.
    const auto argument = [&](std::size_t index, float otherwise) {
        return index < specialOp.args.size() ? specialOp.args[index] : otherwise;
    };
    SpecialEffectInfo info;
    info.type = specialOp.type;
    switch (specialOp.type) {
        case None:
            return;
        case RemoveShield:
        case RemoveGoodBufs:
        case RemoveBadBufs:
        case RemoveAllDotDmg:
        case Taunt:
            break;
        case ConvertHpToMp:
            info.arg0 = argument(0, 0.5f);
            info.arg1 = argument(1, 1);
            break;
        case ReduceDebuffTime:
            info.arg0 = argument(0, 0);
            break;
        case RemoveAbnormal:
            info.arg0 = argument(0, 1);
            break;
    }
    result_.specialEffect = recycled<SpecialEffectInfo>(info);
}

// For how many seconds the target has the state; below 0 without end, and beside any other.
static float keepTimeOf(const SkillAbnormalStateOpData& stateOp, const MonsterAbilityContext& abilities) {
    // Returned before the factors below, so neither tenacity nor IncreaseImmune touches a state
    // without end.
    if (stateOp.keepTime < 0) return -1;
    float keepTime = stateOp.keepTime;
    const MonsterAbilityType tenacity =
        MonsterAbilityTypeUtil::getStateTenacityAbility(stateOp.abnormalStateType2);
    if (!stateOp.isGood && tenacity != None) {
        // A tenacity of 1 changes nothing. At 1.25 a state of 4 seconds lasts 3, from 2 on it
        // lasts 0, and at 0 or less it lasts twice as long.
        keepTime *= MathHelper::Clamp(2 - abilities.getAbility(tenacity), 0.0f, 2.0f);
    }
    if (stateOp.abnormalStateType2 == MonsterStateType::Immune)
        keepTime *= 1 + abilities.getAbility(IncreaseImmune);
    StepLog::log(stateLog, "keepTime:{0}", keepTime);
    // A product below 0 must not get out, as the caller would take it for a state without end.
    return std::max(keepTime, 0.0f);
}

void OperationSteps::procAbnormalState(const SkillAbnormalStateOpData& stateOp) {
    const MonsterStateType type = stateOp.abnormalStateType2;
    const MonsterAbilityContext& abilities = target_.abilities;
    // Good states pass this immunity. It is checked before the chance, so an immune target costs
    // no draw.
    const bool immune = !stateOp.isGood && abilities.getAbility(ImmuneToAbnormalState) > 0;
    if (immune || stateOp.isEmptyEffect()) {
        StepLog::log(stateLog, "ImmuneToAbnormalState");
        return;
    }
    const float chance =
        formulas().calcCCSuccessRate(stateOp.isGood, stateOp.successChance, type, caster_, target_);
    if (!checkChance(chance, execution_.randomIdx)) return;

    const float keepTime = keepTimeOf(stateOp, abilities);
    // Tenacity can bring the time down to 0. The draw is spent by then, but no state is made.
    if (keepTime == 0) return;
    // A state without end skips this question, as it stands beside any other.
    if (keepTime > 0 && !target_.canAddState(type)) {
        StepLog::log(stateLog, "canAddState(tarState) == false");
        return;
    }

    const auto state = recycled<AbnormalStateInfo>();
    const int32_t operNum = skill_.getData().getOperNum(&execution_.operation);
    state->uid = stateUid(skill_.getSkillType(), operNum, execution_.skillRunId);
    // Shares ownership of the row, while the operation next to it is a plain pointer that keeps
    // nothing alive.
    state->skillData = skill_.holdData();
    state->skillOperation = &execution_.operation;
    state->keepTime = keepTime;
    // With an amount of 0 or less the state goes on without a shield of its own.
    if (stateOp.shieldAmount.present() && stateOp.shieldAmount->val > 0) {
        state->shield = std::make_shared<MonsterShield>();
        state->shield->shieldType = stateOp.shieldType;
        state->shield->hp = formulas().calcShieldAmount(target_, *stateOp.shieldAmount);
    }
    state->caster = skill_.body().Id();
    result_.abnormalState = state;
}

} // namespace game

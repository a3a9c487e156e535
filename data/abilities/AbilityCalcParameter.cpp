/*
 * Turns a unit's abilities into the numbers of a fight: starting values, damage, chances, heals
 * and shields. The damage methods pass one DamageInfo along: the first calcDamage sets dmg, and
 * the later steps overwrite or scale it in place, so their order changes the result. Defence goes
 * through the private correctAttack and the three-argument calcDamage, while the level steps read
 * rates from loaded tables. Apart from doSync, the methods leave this object as it is, and the
 * constants come from args.
 */
#include "data/abilities/AbilityCalcParameter.h"

#include <algorithm>
#include <cmath>

#include "battle/monsters/Monster.h"
#include "core/log/StepLog.h"
#include "core/math/MathHelper.h"
#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/characters/ChrData.h"
#include "data/combat/LevelDifferPvPCCRateTable.h"
#include "data/combat/LevelDifferPvPDamageTable.h"
#include "data/combat/LevelDifferReduceTable.h"
#include "data/framework/Data.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

constexpr std::string_view takeDamageLog = "takedamage";
constexpr std::string_view stateLog = "abnormalstate";

// The neutral value is 1; more of it lowers the factor.
float resistFactor(float resist) {
    // A resist of 1.25 gives 0.75, and 0 doubles the damage. From 2 upwards the factor stays 0, so
    // resistance cannot turn a hit into healing.
    return MathHelper::Clamp(2 - resist, 0.0f, 2.0f);
}

} // namespace

// Built once at static initialisation and shared by all instances, as the formulas take their
// constants from the args passed to them.
const InitialValueCalculators AbilityCalcParameter::Calc = createInitialValueCalculators();

float AbilityCalcParameter::Pow(float f, float p) {
    return static_cast<float>(std::pow(static_cast<double>(f), static_cast<double>(p)));
}

float AbilityCalcParameter::Log(double f, double base) {
    return static_cast<float>(std::log(f) / std::log(base));
}

float AbilityCalcParameter::calc(MonsterAbilityType type, const BaseAbilityValues& initialBase,
                                 const BaseAbilityValues& finalBase, const MonsterInfo& info) const {
    // A unit without class data still needs an object for the formula to refer to. Being static,
    // this one outlives the call.
    static const ChrData unknownRace;
    const InitialValueCalculator calculator = Calc.GetValue(type);
    if (!calculator) return 0;
    const ChrData* const race = info.data();
    const float value =
        calculator(type, {args, initialBase, finalBase, info.level, race ? *race : unknownRace});
    // A logarithm of 0 or a fractional power of a negative number gives infinity or NaN, which
    // would spread through all later arithmetic.
    return std::isfinite(value) ? value : 0;
}

const AbilityRange& AbilityCalcParameter::getAbilityRange(MonsterAbilityType type) const {
    // The first entry wins if a type is listed twice. The result refers into this object, so it
    // must not be kept across a sync that refills the list.
    const auto found = std::ranges::find(ranges, type, &AbilityRange::type);
    return found == ranges.end() ? defRange : *found;
}

void AbilityCalcParameter::calcDamage(const MonsterAbilityContext& attacker, AttributeType attrType,
                                      float dmgRate, DamageInfo& dmgInfo) const {
    // The floor applies before defence only: power 200 at rate 0.5 gives 100, and a rate of 0
    // still gives 1. Later steps can bring the damage down to 0.
    dmgInfo.dmg = std::max(attacker.getAttackPower(attrType) * dmgRate, 1.0f);
}

void AbilityCalcParameter::calcReducedDamageByDef(CorrectionInfo correction, DamageInfo& dmgInfo,
                                                  int32_t attackerLv, const MonsterAbilityContext& defender,
                                                  const MonsterAbilityContext* attacker) const {
    // System damage skips everything below, AllDefResRate included.
    if (dmgInfo.attrType == AttributeType::System) return;
    float dmg = dmgInfo.dmg;
    if (dmgInfo.attrType == AttributeType::Physical) {
        const float def = defender.getAbility(MonsterAbilityType::PhysicalDefense);
        // Defence comes off first, then resistance scales what is left: 80 after defence with a
        // resist of 1.25 becomes 60.
        dmg = resistFactor(defender.getAbility(MonsterAbilityType::PhysicalResist)) *
              calcDamage(correction, dmg, def);
        StepLog::log(takeDamageLog, "def: {0}  damagerd_def: {1}  dmgAfter: {2}", def, def, dmg);
    } else if (AttributeTypeUtil::isMagic(dmgInfo.attrType)) {
        const float def = defender.getAbility(MonsterAbilityType::MagicalDefense);
        const MonsterAbilityType resist = MonsterAbilityTypeUtil::getAttrResistAbility(dmgInfo.attrType);
        const float factor = resistFactor(defender.getAbility(resist));
        dmg = factor * calcDamage(correction, dmg, def);
        StepLog::log(takeDamageLog, "magicDef: {0}  registType: {1}  registValue: {2}  dmgAfter: {3}", def,
                     resist, factor, dmg);
    }
    // This only writes to the log. The level difference changes the damage in
    // calcDamageByLevelDiff.
    if (!dmgInfo.isDot) {
        const int32_t defenderLv = defender.getLevel();
        StepLog::log(takeDamageLog, "attLv: {0}  defLv: {1}  damagerd_lv: {2}  dmgAfter: {3}", attackerLv,
                     defenderLv, 100 + args.DAMAGERD_LV_RATE * static_cast<float>(attackerLv - defenderLv),
                     dmg);
    }
    dmgInfo.dmg = std::max(dmg, 0.0f);

    const float ignored = attacker ? attacker->getAbility(MonsterAbilityType::AllDefResRateIgnore) : 0;
    // The attacker cancels a share of the rate: 0.4 with 0.25 ignored leaves 0.3, so the damage is
    // multiplied by 0.7. Without an attacker nothing is ignored, and a rate of 1 or more leaves 0.
    const float rate = defender.getAbility(MonsterAbilityType::AllDefResRate) * (1 - ignored);
    if (rate <= 0) return;
    dmgInfo.dmg *= std::max(1 - rate, 0.0f);
    StepLog::log(takeDamageLog, "AllDefResRate: {0}  dmgAfter: {1}", rate, dmgInfo.dmg);
}

// Picks the attack constant for the kind of correction. P2P alone also multiplies by the value
// that the correction carries.
float AbilityCalcParameter::correctAttack(CorrectionInfo correction, float atk) const {
    switch (correction.type) {
        case DamageInfo::CorrectionType::P2M:
            return args.ADJUST_ATK_CONST_P2M_1 * atk;
        case DamageInfo::CorrectionType::P2P:
            return args.ADJUST_ATK_CONST_P2P_1 * atk * correction.val;
        case DamageInfo::CorrectionType::M2M:
            return args.ADJUST_ATK_CONST_M2M_1 * atk;
        case DamageInfo::CorrectionType::M2P:
            return args.ADJUST_ATK_CONST_M2P_1 * atk;
        case DamageInfo::CorrectionType::None:
            break;
    }
    return args.ADJUST_ATK_CONST_1 * atk;
}

float AbilityCalcParameter::calcDamage(CorrectionInfo correction, float atk, float def) const {
    // From here on atk is the corrected attack, so the comparison with def and the upper limit at
    // the end both use it.
    atk = correctAttack(correction, atk);
    StepLog::log(takeDamageLog, "atk * (float)args.ADJUST_ATK_CONST_1:{0}", atk);
    // Without defence the corrected attack goes through whole. This also keeps the divisions below
    // from dividing by 0.
    if (def <= 0) return atk;

    float rateV1 = 0;
    float damageRateV1 = 0;
    // The curve depends on the ratio of attack to defence. With atk 300 and def 150 the ratio is
    // 2, so rateV1 is UP_ATTACK_CONST_2 + 2 * UP_ATTACK_CONST_1. Equal values take the defence
    // branch.
    if (atk > def) {
        rateV1 = args.UP_ATTACK_CONST_2 + atk / def * args.UP_ATTACK_CONST_1;
        damageRateV1 = Log(rateV1, args.UP_ATTACK_DAMAGE_CONST_1);
    } else {
        rateV1 = args.UP_DEFENCE_CONST_2 + atk / def * args.UP_DEFENCE_CONST_1;
        damageRateV1 = Log(rateV1, args.UP_DEFENCE_DAMAGE_CONST_1);
        // With a base above 1, a rateV1 below 1 has a negative logarithm. It gets no bonus here
        // and falls to the minimum rate below.
        if (rateV1 >= 1) damageRateV1 += args.UP_DEFENCE_DAMAGE_CONST_2;
    }
    StepLog::log(takeDamageLog, "atk>def:{0} rateV1:{1} damageRateV1:{2}", atk > def, rateV1, damageRateV1);

    // The comparison is also false for NaN, so a logarithm of a negative rateV1 ends up at 0.1 as
    // well. An attack of 100 then gives 10 before the last constant.
    const float damageRateV2 = damageRateV1 > 0 ? damageRateV1 : 0.1f;
    const double damage = static_cast<double>(atk) * damageRateV2 * args.LAST_ADJUST_DAMAGE_CONST_1;
    StepLog::log(takeDamageLog, "damageRateV2:{0} damage:{1}", damageRateV2, damage);
    // Defence can lower the corrected attack but not raise it, whatever the constants yield.
    return damage >= atk ? atk : static_cast<float>(damage);
}

void AbilityCalcParameter::calcDamageByLevelDiff(DamageInfo& dmgInfo, int32_t attackerLv, int32_t targetLv,
                                                 bool attackerIsPlayer, bool targetIsPlayer) const {
    // The table for two players is read by both levels, the other by their difference, attacker
    // minus target: 30 against 25 looks up 5.
    if (attackerIsPlayer && targetIsPlayer) {
        dmgInfo.dmg *= Data::LoadedTable<LevelDifferPvPDamageTable>().GetValue(attackerLv, targetLv);
    } else {
        dmgInfo.dmg *= Data::LoadedTable<LevelDifferReduceTable>().getReduce(
            attackerLv - targetLv, attackerIsPlayer, targetIsPlayer);
    }
}

float AbilityCalcParameter::calcCriticalChance(const MonsterAbilityContext& attacker,
                                               const MonsterAbilityContext& defender) const {
    const float chance = attacker.getAbility(MonsterAbilityType::CriticalChance);
    const float resist = defender.getAbility(MonsterAbilityType::CriticalResist);
    // The resist takes away a share of the attacker's chance, not of the minimum: 0.4 with a
    // resist of 0.25 adds 0.3 to criticalMinChance. The sum is then capped.
    return std::min(args.criticalMaxChance, args.criticalMinChance + (chance - chance * resist));
}

float AbilityCalcParameter::calcEvadeChance(const MonsterAbilityContext& attacker,
                                            const MonsterAbilityContext& defender) const {
    // Capped before accuracy takes its share, so that surplus evasion does not offset accuracy:
    // 1.3 counts as 1, and an accuracy of 0.2 leaves 0.8.
    const float chance = std::min(defender.getAbility(MonsterAbilityType::EvadeChance), 1.0f);
    return chance - chance * attacker.getAbility(MonsterAbilityType::Accuracy);
}

float AbilityCalcParameter::calcCCSuccessRate(bool isGood, float successChance, MonsterStateType stateType,
                                              const Monster& attacker, const Monster& target) const {
    if (isGood || !attacker.isPlayer() || !target.isPlayer()) {
        StepLog::log(stateLog, "calcCCSuccessRate(NonPvP or IsGood) {0}", successChance);
        return successChance;
    }
    const auto tenacityType = MonsterAbilityTypeUtil::getStateTenacityAbility(stateType);
    const auto accuracyType = MonsterAbilityTypeUtil::getStateAccuracyAbility(stateType);
    // 1 is neutral, as it makes the factor (2 - tenacity) equal to 1. A tenacity of 1.25 makes it
    // 0.75, so a success chance of 0.8 becomes 0.6 before PVP_CC_BASECHANCE_RATE.
    const float tenacity =
        tenacityType == MonsterAbilityType::None ? 1 : target.abilities.getAbility(tenacityType);
    StepLog::log(stateLog, "tenacityAbility {0}:{1}", tenacityType, tenacity);
    const float chance = (2 - tenacity) * successChance * args.PVP_CC_BASECHANCE_RATE;
    const float accuracy = attacker.abilities.getAbility(accuracyType); // 0 for None
    const float levelRate =
        Data::LoadedTable<LevelDifferPvPCCRateTable>().GetValue(attacker.Level(), target.Level());
    // Accuracy is added after tenacity has scaled the chance, so tenacity does not weaken it, but
    // the level rate scales both.
    const float rate = (chance + accuracy) * levelRate;
    StepLog::log(stateLog, "calcCCSuccessRate(PvP) ({0} + {1}) * {2} = {3}", chance, accuracy, levelRate,
                 rate);
    return rate;
}

float AbilityCalcParameter::calcHeal(const MonsterAbilityContext&, const MonsterAbilityContext& target,
                                     const Amount& amount) const {
    return amount.calc(target.getMaxHp());
}

float AbilityCalcParameter::calcShieldAmount(const Monster& target, const Amount& amount) const {
    // Points are taken as they are. Any other type is a share of maximum HP: 0.2 of 5000 gives
    // 1000.
    return amount.type == Amount::Type::POINT ? amount.val : target.abilities.getMaxHp() * amount.val;
}

float AbilityCalcParameter::calcExpRateByLevel(int32_t myLevel, int32_t monsterLevel) {
    if (monsterLevel < 1) return 1;
    // The difference is the monster's level minus one's own, so a stronger monster gives a
    // positive number: 10 against 13 looks up 3.
    return Data::LoadedTable<LevelDifferReduceTable>().getExpRate(monsterLevel - myLevel);
}

float AbilityCalcParameter::calcExpRateByLevelForParty(int32_t myLevel, int32_t memberLevel) {
    // Only a member of a higher level lowers the share, so the table is asked for positive
    // differences alone: 20 beside 26 looks up 6.
    if (myLevel >= memberLevel) return 1;
    return Data::LoadedTable<LevelDifferReduceTable>().getPartyExpRate(memberLevel - myLevel);
}

// A new field needs an entry here as well as in JSON_MEMBERS. The ranges that are not in use are
// still part of the synced data, so dropping one changes its form.
void AbilityCalcParameter::doSync(ISynchronizer& s) {
    s.sync("args", args);
    s.sync("ranges", ranges);
    s.sync("defRange", defRange);
    s.sync("teamPower", teamPower);
    s.sync("teamAttack", teamAttack);
    s.sync("teamDefense", teamDefense);
}

} // namespace game

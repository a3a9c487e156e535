/*
 * Computes what each ability of a unit begins with, from its base abilities, level, race and the
 * tuning numbers in AbilityArg. createInitialValueCalculators fills a table with one function per
 * ability, which all share a signature so that a caller can pick one by type. abilitiesFrom gives
 * the reverse view, from a base ability to the results that read it. The two must be changed
 * together: a formula that starts to read another base ability needs an entry in that list too.
 */
#include "data/abilities/InitialValueCalculator.h"

#include <cmath>

#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/BaseAbilityValues.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/characters/ChrData.h"

namespace game {

namespace {

using Unit = InitialValueBasis;

constexpr auto Average = &AbilityCalcParameter::Average;
constexpr auto Log = &AbilityCalcParameter::Log;
constexpr auto Pow = &AbilityCalcParameter::Pow;

// The curve that several abilities follow: it rises slowly, then fast, then slowly again.
float curve(float x, float inclination1, float totalmon1, float totalmonInclination1,
            float totalmonInclination2, float inclination2, float base) {
    // With totalmonInclination1 above 1 the power fades as x grows, and the divisor settles at
    // totalmonInclination2. From there only the factor with 0.001 still raises the result. For
    // inclination1 2, totalmon1 50, both totalmon inclinations 2 and 1, inclination2 0 and base
    // 50, x = 0 gives 100 / (1 + 1) - 50 = 0, and x = 100 gives about 110 / 1 - 50 = 60.
    return inclination1 * totalmon1 * (1 + 0.001f * x) /
               (totalmonInclination2 + Pow(totalmonInclination1, -(x + inclination2))) -
           base;
}

// Reads initial and not current: current already holds equipment and buffs, which would then count
// again on top of themselves.
float ReturnInitialBase(MonsterAbilityType type, const Unit& unit) {
    return unit.initial.getValue(type);
}

float Return1(MonsterAbilityType, const Unit&) {
    return 1;
}

float MaxHp(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    const float stamina = unit.current.Stamina;
    // Units that are no heroes get half of a constant plus a power of stamina: 100 and 300 make
    // 200. Level plays no direct part in either branch.
    if (!unit.race.hero()) return (args.HP_BASE + Pow(stamina, args.HP_INCPERLV_A)) * 0.5f;
    return curve(stamina, args.HP_Hero_Inclination_1, args.HP_Hero_Totalmon_1,
                 args.HP_Hero_Totalmon_Inclination_1, args.HP_Hero_Totalmon_Inclination_2,
                 args.HP_Hero_Inclination_2, args.HP_Hero_base);
}

// Heroes and other units share this curve, unlike MaxHp, although its parameters are named for
// heroes.
float HpRecover(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    return curve(Average(unit.current.Stamina, unit.current.Agility), args.HPRecover_Hero_Inclination_1,
                 args.HPRecover_Hero_Totalmon_1, args.HPRecover_Hero_Totalmon_Inclination_1,
                 args.HPRecover_Hero_Totalmon_Inclination_2, args.HPRecover_Hero_Inclination_2,
                 args.HPRecover_Hero_base);
}

float MaxMp(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    const float intelligence = unit.current.Intelligence;
    // Level adds a fixed amount per step. Intelligence counts twice, in the linear factor and in
    // the logarithm that it is multiplied by.
    return 1000 + args.MANA_INCPERLV_A * static_cast<float>(unit.level) +
           (args.MANA_INT_CONST_1 + intelligence * args.MANA_INT_CONST_2) *
               Log(intelligence, args.MANA_INCPERINT_A);
}

float MpRecover(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    return curve(Average(unit.current.Intelligence, unit.current.Aggressive),
                 args.MPRecover_Hero_Inclination_1, args.MPRecover_Hero_Totalmon_1,
                 args.MPRecover_Hero_Totalmon_Inclination_1, args.MPRecover_Hero_Totalmon_Inclination_2,
                 args.MPRecover_Hero_Inclination_2, args.MPRecover_Hero_base);
}

float PhysicalAttack(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    // The stat and the level have separate terms that are added, so a level brings the same gain
    // whatever the strength.
    return Pow(unit.current.Strength + args.PHYATTACK_STAT_RATE1, args.PHYATTACK_STAT_RATE2) *
               args.PHYATTACK_CONST_1 +
           Pow(static_cast<float>(unit.level), args.PHYATTACK_INCPERLV) + args.PHYATTACK_CONST_2;
}

float MagicalAttack(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    return Pow(unit.current.Intelligence + args.MAGATTACK_STAT_RATE1, args.MAGATTACK_STAT_RATE2) *
               args.MAGATTACK_CONST_1 +
           Pow(static_cast<float>(unit.level), args.MAGATTACK_INCPERLV) + args.MAGATTACK_CONST_2;
}

float PhysicalDefense(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    const float mean =
        Average(unit.current.Strength * args.PHY_DEF_RATE_POW, unit.current.Stamina * args.PHY_DEF_RATE_STA);
    // Scales the power so that one equal to PHY_DEF_MAX yields 100: with a maximum of 500, a power
    // of 250 yields 50, plus the constant.
    return Pow(mean, args.PHY_DEF_RATE) * 100 / args.PHY_DEF_MAX + args.PHY_DEF_CONST_1;
}

float MagicalDefense(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    const float mean = Average(unit.current.Agility * args.MAG_DEF_RATE_AGI,
                               unit.current.Intelligence * args.MAG_DEF_RATE_INT);
    // MAG_DEF_CONST_2 multiplies the additive constant as well, which PhysicalDefense leaves
    // unscaled.
    return (Pow(mean, args.MAG_DEF_RATE) * 100 / args.MAG_DEF_MAX + args.MAG_DEF_CONST_1) *
           args.MAG_DEF_CONST_2;
}

float CriticalChance(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    // The two constants act only as a product, so they scale all three stats alike and leave their
    // relative weights to the rates.
    return (unit.current.Aggressive * args.CRITICAL_AGG_RATE + unit.current.Agility * args.CRITICAL_AGI_RATE +
            unit.current.Strength * args.CRITICAL_STR_RATE) *
           (args.CRITICAL_CONST_1 * args.CRITICAL_CONST_2);
}

float EvadeChance(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    return curve(unit.current.Agility, args.EVADE_Hero_Inclination_1, args.EVADE_Hero_Totalmon_1,
                 args.EVADE_Hero_Totalmon_Inclination_1, args.EVADE_Hero_Totalmon_Inclination_2,
                 args.EVADE_Hero_Inclination_2, args.EVADE_Hero_base);
}

float MoveSpeed(MonsterAbilityType, const Unit& unit) {
    // Other units take their speed straight from the race's row, so their agility has no effect on
    // it.
    if (!unit.race.hero()) return unit.race.moveSpeed2;
    return Log(unit.current.Agility, unit.args.MOVESPEED_AGI_CONST_1) - unit.args.MOVESPEED_AGI_CONST_2;
}

float AttackSpeed(MonsterAbilityType, const Unit& unit) {
    const AbilityArg& args = unit.args;
    if (!unit.race.hero()) return static_cast<float>(unit.race.attackSpeed);
    // This power alone stays in double precision.
    const double aggressive =
        std::pow(unit.current.Aggressive, static_cast<double>(args.ATTACKSPEED_AGG_CONST_2));
    // The exponent on Aggressive is applied before its logarithm, while agility enters its own
    // logarithm unchanged. Both terms are weighted by their rates before the constant is taken
    // off.
    return args.ATTACKSPEED_AGI_RATE * Log(unit.current.Agility, args.ATTACKSPEED_AGI_CONST_1) +
           args.ATTACKSPEED_AGG_RATE * Log(aggressive, args.ATTACKSPEED_AGG_CONST_1) - args.ATTACKSPEED_CONST;
}

} // namespace

InitialValueCalculators createInitialValueCalculators() {
    using namespace MonsterAbilityTypeUtil;
    InitialValueCalculators calculators;
    // Whole groups are assigned by their predicates, so a new race or tenacity inside those ranges
    // gets its function here without a further line. None matches no group and is not assigned.
    for (const MonsterAbilityType type : EnumUtil<MonsterAbilityType>::GetValues()) {
        if (IsBaseAbility(type)) {
            calculators.SetValue(type, &ReturnInitialBase);
        } else if (isResistAbility(type) || isAttrAttackAbility(type) || isTenacityAbility(type) ||
                   isDamageRaceAbility(type)) {
            // These begin at 1 instead of 0; GetMaxValue counts on that for resists, whose cap
            // includes the same 1.
            calculators.SetValue(type, &Return1);
        }
    }
    // None of the abilities named from here on is in a group above, so these lines replace no
    // earlier entry.
    calculators.SetValue(MonsterAbilityType::MaxHp, &MaxHp);
    calculators.SetValue(MonsterAbilityType::HpRecover, &HpRecover);
    calculators.SetValue(MonsterAbilityType::MaxMp, &MaxMp);
    calculators.SetValue(MonsterAbilityType::MpRecover, &MpRecover);
    calculators.SetValue(MonsterAbilityType::PhysicalAttack, &PhysicalAttack);
    calculators.SetValue(MonsterAbilityType::MagicalAttack, &MagicalAttack);
    calculators.SetValue(MonsterAbilityType::PhysicalDefense, &PhysicalDefense);
    calculators.SetValue(MonsterAbilityType::MagicalDefense, &MagicalDefense);
    calculators.SetValue(MonsterAbilityType::CriticalChance, &CriticalChance);
    calculators.SetValue(MonsterAbilityType::EvadeChance, &EvadeChance);
    calculators.SetValue(MonsterAbilityType::MoveSpeed, &MoveSpeed);
    calculators.SetValue(MonsterAbilityType::AttackSpeed, &AttackSpeed);
    return calculators;
}

// Each list holds the abilities whose function above reads that base from current. If one were
// left out, a caller that refreshes by these lists would keep its old value. Changes of level are
// not covered: MaxMp, PhysicalAttack and MagicalAttack read the level too.
std::span<const MonsterAbilityType> abilitiesFrom(MonsterAbilityType base) {
    using enum MonsterAbilityType;
    // The arrays are static because the returned span only points at them and must stay valid
    // after the call.
    static constexpr MonsterAbilityType strength[] = {PhysicalAttack, PhysicalDefense, CriticalChance};
    static constexpr MonsterAbilityType intelligence[] = {MaxMp, MpRecover, MagicalAttack, MagicalDefense};
    static constexpr MonsterAbilityType aggressive[] = {MpRecover, CriticalChance, AttackSpeed};
    static constexpr MonsterAbilityType agility[] = {HpRecover,   MagicalDefense, CriticalChance,
                                                     EvadeChance, MoveSpeed,      AttackSpeed};
    static constexpr MonsterAbilityType stamina[] = {MaxHp, HpRecover, PhysicalDefense};
    switch (base) {
        case Strength:
            return strength;
        case Intelligence:
            return intelligence;
        case Aggressive:
            return aggressive;
        case Agility:
            return agility;
        case Stamina:
            return stamina;
        default:
            return {};
    }
}

} // namespace game

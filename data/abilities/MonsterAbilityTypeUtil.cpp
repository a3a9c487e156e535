/*
 * Sorts ability types into groups and translates between them and attributes, states, amount types
 * and caps. Most group tests compare against the first and last member of a run in
 * MonsterAbilityType, so the order of that enum is part of the logic here. State lookups share one
 * table, and caps come from the AbilityCalcParameter table, which must be loaded before
 * GetMaxValue is called.
 */
#include "data/abilities/MonsterAbilityTypeUtil.h"

#include <algorithm>
#include <iterator>

#include "core/generic/EnumUtil.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/AttributeType.h"
#include "data/framework/Data.h"
#include "data/states/MonsterStateType.h"

namespace game {

using enum MonsterAbilityType;

namespace {

// Both ends are included. A type inserted into a run in the enum joins its group without a change
// here, and one moved out of it leaves the group.
constexpr bool isBetween(MonsterAbilityType type, MonsterAbilityType first, MonsterAbilityType last) {
    return type >= first && type <= last;
}

struct Range {
    MonsterAbilityType first;
    MonsterAbilityType last;
};

// Abilities whose amounts count as points whatever type is given. The gaps are deliberate to the
// result: MoveSpeed, AttackSpeed, ResistanceAll, Tenacity_All and the state accuracies keep the
// type they come with.
constexpr Range fractions[] = {
    {CriticalChance, EvadeChance},
    {PoisonResist, LightningResist},
    {ImmuneToAbnormalState, Tenacity_Shock},
    {IncreaseImmune, AllMagicDamReflectIgnoreRate},
    {Race_Human, Race_Giant},
    {AllTakenDmgRate, PvPDmgRateUp},
    {AllDamAbsorbRateIgnore, ExpBonusPkFieldOnly},
    {FishingRateUp, FishingTimeReduce},
};

// The defaults double as the answer for a state that has no entry.
struct StateAbilities {
    MonsterStateType state = MonsterStateType::None;
    MonsterAbilityType tenacity = None;
    MonsterAbilityType accuracy = None;
};

// Dark, Charm and Seal have a tenacity but no accuracy, so a caller can get None for a state that
// is listed.
constexpr StateAbilities stateAbilities[] = {
    {MonsterStateType::Stun, Tenacity_Stun, StateAccuracy_Stun},
    {MonsterStateType::Sleep, Tenacity_Sleep, StateAccuracy_Sleep},
    {MonsterStateType::Slow, Tenacity_Slow, StateAccuracy_Slow},
    {MonsterStateType::Stone, Tenacity_Stone, StateAccuracy_Stone},
    {MonsterStateType::Frozen, Tenacity_Frozen, StateAccuracy_Frozen},
    {MonsterStateType::Silence, Tenacity_Silence, StateAccuracy_Silence},
    {MonsterStateType::Bleed, Tenacity_Bleed, StateAccuracy_Bleed},
    {MonsterStateType::Fire, Tenacity_Fire, StateAccuracy_Fire},
    {MonsterStateType::Cold, Tenacity_Cold, StateAccuracy_Cold},
    {MonsterStateType::Poisoning, Tenacity_Poisoning, StateAccuracy_Poisoning},
    {MonsterStateType::Shock, Tenacity_Shock, StateAccuracy_Shock},
    {MonsterStateType::Dark, Tenacity_Dark, None},
    {MonsterStateType::Charm, Tenacity_Charm, None},
    {MonsterStateType::Seal, Tenacity_Seal, None},
};

StateAbilities findState(MonsterStateType stateType) {
    const auto* const found = std::ranges::find(stateAbilities, stateType, &StateAbilities::state);
    return found == std::end(stateAbilities) ? StateAbilities() : *found;
}

// 0 for none.
float maxValueOf(MonsterAbilityType type, const AbilityArg& args) {
    // Resists begin at 1, so their cap is shifted by the same 1: a MAX_RESIST of 0.75 allows
    // values up to 1.75.
    if (MonsterAbilityTypeUtil::isResistAbility(type)) return args.MAX_RESIST + 1;
    if (MonsterAbilityTypeUtil::isAbsorbAbility(type)) return args.MAX_ABSORBRATE;
    switch (type) {
        case AllDefResRate:
            return args.MAX_ALLDEFRESRATE;
        case CooltimeReduce:
            return args.MAX_COOLTIMEREDUCE;
        case CriticalResist:
            return args.MAX_CRITICALRESIST;
        case Accuracy:
            return args.MAX_ACCURACY;
        default:
            return 0;
    }
}

} // namespace

bool MonsterAbilityTypeUtil::IsBaseAbility(MonsterAbilityType type) {
    // Covers 0 to 4; AllBase, 5, stands for several abilities and is left out.
    return isBetween(type, Strength, Stamina);
}

bool MonsterAbilityTypeUtil::isAttackAbility(MonsterAbilityType type) {
    return type == PhysicalAttack || type == MagicalAttack;
}

bool MonsterAbilityTypeUtil::isDefenceAbility(MonsterAbilityType type) {
    return type == PhysicalDefense || type == MagicalDefense;
}

bool MonsterAbilityTypeUtil::isResistAbility(MonsterAbilityType type) {
    // PhysicalResist is numbered far from the four others in the enum and needs its own test.
    return isBetween(type, PoisonResist, LightningResist) || type == PhysicalResist;
}

bool MonsterAbilityTypeUtil::isAbsorbAbility(MonsterAbilityType type) {
    return type == AllPhysicalDamAbsorbRate || type == AllMagicDamAbsorbRate || type == AllDamAbsorbRate;
}

bool MonsterAbilityTypeUtil::isAttrAttackAbility(MonsterAbilityType type) {
    return isBetween(type, PoisonAttack, LightningAttack) || type == PhysicalAttackAttr;
}

bool MonsterAbilityTypeUtil::isReflectAbility(MonsterAbilityType type) {
    // AllDamReflectRate is not included; it counts as a multiple ability instead.
    return type == AllPhysicalDamReflectRate || type == AllMagicDamReflectRate;
}

bool MonsterAbilityTypeUtil::isReflectIgnoreAbility(MonsterAbilityType type) {
    return isBetween(type, AllDamReflectIgnoreRate, AllMagicDamReflectIgnoreRate);
}

bool MonsterAbilityTypeUtil::isTenacityAbility(MonsterAbilityType type) {
    // The run ends just before Tenacity_All, so only the tenacities against single states match.
    return isBetween(type, Tenacity_Stun, Tenacity_Shock);
}

bool MonsterAbilityTypeUtil::isDamageRaceAbility(MonsterAbilityType type) {
    return isBetween(type, Race_Human, Race_Giant);
}

bool MonsterAbilityTypeUtil::isStateAccuracyAbility(MonsterAbilityType type) {
    return isBetween(type, StateAccuracy_Stun, StateAccuracy_Shock);
}

bool MonsterAbilityTypeUtil::isMultipleApplingAbility(MonsterAbilityType type) {
    // Listed by hand, since the members are scattered over the enum. A name with All is not
    // enough: AllDamRate and AllDamAbsorbRate are not among them.
    constexpr MonsterAbilityType all[] = {AllBase,           ClassMainBase, ResistanceAll,    AllDefResRate,
                                          AllDamReflectRate, Tenacity_All,  StateAccuracy_All};
    return std::ranges::find(all, type) != std::end(all);
}

const std::vector<MonsterAbilityType>& MonsterAbilityTypeUtil::GetTypes() {
    // Built on the first call and kept, so the returned reference stays valid and later calls cost
    // nothing.
    static const std::vector<MonsterAbilityType> types = EnumUtil<MonsterAbilityType>::GetValues();
    return types;
}

Amount::Type MonsterAbilityTypeUtil::ConvertAmountTypeByAbilityType(MonsterAbilityType abilType,
                                                                    Amount::Type type) {
    const bool isFraction = std::ranges::any_of(
        fractions, [&](const Range& range) { return isBetween(abilType, range.first, range.last); });
    // CriticalChance comes back as POINT even when a rate is given, while MaxHp keeps the given
    // type.
    return isFraction ? Amount::Type::POINT : type;
}

bool MonsterAbilityTypeUtil::GetMaxValue(MonsterAbilityType abilityType, float& maxVal) {
    // maxVal is written even when the result is false, so callers must test the result before they
    // apply it.
    maxVal = maxValueOf(abilityType, Data::LoadedTable<AbilityCalcParameter>().args);
    const bool always =
        isResistAbility(abilityType) || abilityType == CriticalResist || abilityType == Accuracy;
    // A cap of 0 normally means that there is none. For resists, CriticalResist and Accuracy it
    // still holds, so setting theirs to 0 does not lift the limit.
    return always || maxVal > 0;
}

MonsterAbilityType MonsterAbilityTypeUtil::getAttrResistAbility(AttributeType attrType) {
    switch (attrType) {
        case AttributeType::Fire:
            return FireResist;
        case AttributeType::Ice:
            return IceResist;
        case AttributeType::Lightning:
            return LightningResist;
        case AttributeType::Poison:
            return PoisonResist;
        case AttributeType::Physical:
            return PhysicalResist;
        default:
            // NoDamage, None, Heal and System have no resist, so callers must be ready for None.
            return None;
    }
}

MonsterAbilityType MonsterAbilityTypeUtil::getStateTenacityAbility(MonsterStateType stateType) {
    return findState(stateType).tenacity;
}

MonsterAbilityType MonsterAbilityTypeUtil::getStateAccuracyAbility(MonsterStateType stateType) {
    // None comes back both for an unlisted state and for one without an accuracy; the two can't be
    // told apart here.
    return findState(stateType).accuracy;
}

} // namespace game

/*
 * Sorts abilities into groups and links attributes and states to the abilities that concern them.
 * The group tests compare a value with the first and last member of a range, so they rely on the
 * order in which MonsterAbilityType declares its members. The state lookups share one table
 * through findState, while attributes go through a switch; both answer None for what they do not
 * list.
 */
#include "data/combat/MonsterAbilityTypeUtil.h"

#include <algorithm>
#include <iterator>

#include "data/combat/AttributeType.h"
#include "data/combat/MonsterStateType.h"

namespace game {

using enum MonsterAbilityType;

namespace {

// Both ends belong to the range. A member declared between them joins the group without a change
// here.
constexpr bool isBetween(MonsterAbilityType type, MonsterAbilityType first, MonsterAbilityType last) {
    return type >= first && type <= last;
}

struct StateAbilities {
    MonsterStateType state = MonsterStateType::None;
    MonsterAbilityType tenacity = None;
    MonsterAbilityType accuracy = None;
};

// One row per state, since findState takes the first match. Dark, Charm and Seal have no accuracy
// ability: for Dark, getStateTenacityAbility gives Tenacity_Dark and getStateAccuracyAbility None.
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
    // The default row carries None in both abilities, so callers need no check for an unlisted
    // state.
    return found == std::end(stateAbilities) ? StateAbilities() : *found;
}

} // namespace

bool MonsterAbilityTypeUtil::IsBaseAbility(MonsterAbilityType type) {
    return isBetween(type, Strength, Stamina);
}

bool MonsterAbilityTypeUtil::isResistAbility(MonsterAbilityType type) {
    // PhysicalResist is tested by itself, so the answer does not depend on where the enum has it.
    return isBetween(type, PoisonResist, LightningResist) || type == PhysicalResist;
}

bool MonsterAbilityTypeUtil::isAttrAttackAbility(MonsterAbilityType type) {
    return isBetween(type, PoisonAttack, LightningAttack) || type == PhysicalAttackAttr;
}

bool MonsterAbilityTypeUtil::isTenacityAbility(MonsterAbilityType type) {
    // Goes by the enum's order, not by stateAbilities: a new row there does not extend this range.
    return isBetween(type, Tenacity_Stun, Tenacity_Shock);
}

bool MonsterAbilityTypeUtil::isDamageRaceAbility(MonsterAbilityType type) {
    return isBetween(type, Race_Human, Race_Giant);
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
            return None;
    }
}

MonsterAbilityType MonsterAbilityTypeUtil::getStateTenacityAbility(MonsterStateType stateType) {
    return findState(stateType).tenacity;
}

MonsterAbilityType MonsterAbilityTypeUtil::getStateAccuracyAbility(MonsterStateType stateType) {
    return findState(stateType).accuracy;
}

} // namespace game

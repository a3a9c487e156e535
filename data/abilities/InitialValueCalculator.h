#pragma once

#include <cstdint>
#include <span>

#include "core/generic/ArrayByEnum.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class AbilityArg;
class BaseAbilityValues;
class ChrData;

// What the initial abilities of a unit depend on.
struct InitialValueBasis {
    const AbilityArg& args;
    const BaseAbilityValues& initial; // by the unit's class, level and race
    const BaseAbilityValues& current; // with equipment and buffs
    int32_t level;
    const ChrData& race;
};

// Gives the value that an ability begins with, before equipment and buffs change it.
using InitialValueCalculator = float (*)(MonsterAbilityType type, const InitialValueBasis& unit);

// Null for the abilities that begin at 0.
using InitialValueCalculators = ArrayByEnum<MonsterAbilityType, InitialValueCalculator>;
InitialValueCalculators createInitialValueCalculators();

// The abilities that begin with another value when one of the current base abilities changes.
std::span<const MonsterAbilityType> abilitiesFrom(MonsterAbilityType base);

} // namespace game

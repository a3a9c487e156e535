#pragma once

#include <vector>

#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

enum class AttributeType : int32_t;
enum class MonsterStateType : int32_t;

// The kinds of abilities.
namespace MonsterAbilityTypeUtil {

bool IsBaseAbility(MonsterAbilityType type);
bool isAttackAbility(MonsterAbilityType type);
bool isDefenceAbility(MonsterAbilityType type);
bool isResistAbility(MonsterAbilityType type);
bool isAbsorbAbility(MonsterAbilityType type);
bool isAttrAttackAbility(MonsterAbilityType type);
bool isReflectAbility(MonsterAbilityType type);
bool isReflectIgnoreAbility(MonsterAbilityType type);
bool isTenacityAbility(MonsterAbilityType type); // against one kind of state
bool isDamageRaceAbility(MonsterAbilityType type);
bool isStateAccuracyAbility(MonsterAbilityType type);   // with one kind of state
bool isMultipleApplingAbility(MonsterAbilityType type); // stands for several others

// All of them; the list stays.
const std::vector<MonsterAbilityType>& GetTypes();

// How a value of the ability is to be read that is given as `type`: fractions are always points.
Amount::Type ConvertAmountTypeByAbilityType(MonsterAbilityType abilType, Amount::Type type);

// Gives the most that the ability can reach, and whether there is such a limit.
bool GetMaxValue(MonsterAbilityType abilityType, float& maxVal);

// The ability that resists hits of an attribute, and those that resist a state and help to give it. None
// where there is none.
MonsterAbilityType getAttrResistAbility(AttributeType attrType);
MonsterAbilityType getStateTenacityAbility(MonsterStateType stateType);
MonsterAbilityType getStateAccuracyAbility(MonsterStateType stateType);

} // namespace MonsterAbilityTypeUtil

} // namespace game

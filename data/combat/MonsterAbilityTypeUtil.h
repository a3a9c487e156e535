#pragma once

#include "data/combat/MonsterAbilityType.h"

namespace game {

enum class AttributeType : int32_t;
enum class MonsterStateType : int32_t;

// The kinds of abilities.
namespace MonsterAbilityTypeUtil {

bool IsBaseAbility(MonsterAbilityType type);
bool isResistAbility(MonsterAbilityType type);
bool isAttrAttackAbility(MonsterAbilityType type);
bool isTenacityAbility(MonsterAbilityType type); // against one kind of state
bool isDamageRaceAbility(MonsterAbilityType type);

// The ability that resists hits of an attribute, and those that resist a state and help to give it. None
// where there is none.
MonsterAbilityType getAttrResistAbility(AttributeType attrType);
MonsterAbilityType getStateTenacityAbility(MonsterStateType stateType);
MonsterAbilityType getStateAccuracyAbility(MonsterStateType stateType);

} // namespace MonsterAbilityTypeUtil

} // namespace game

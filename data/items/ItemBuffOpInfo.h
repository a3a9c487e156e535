#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "data/combat/MonsterAbilityType.h"

namespace game {

// A buff that an item gives to the character that wears it.
class ItemBuffOpInfo {
public:
    MonsterAbilityType abilityType = MonsterAbilityType::None;
    Amount amount;
    List<Amount> grades; // in place of the amount for items of grade C, B and so on, as far as they go
    int32_t minStrengthen = 0;

    void sync(ISynchronizer& s);
};

} // namespace game

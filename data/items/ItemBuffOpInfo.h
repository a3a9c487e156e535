#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/items/GradeType.h"

namespace game {

class ItemData;

// A buff that an item gives to the character that wears it.
class ItemBuffOpInfo {
public:
    MonsterAbilityType abilityType = MonsterAbilityType::None;
    Amount amount;
    List<Amount> grades;       // in place of the amount for items of grade C, B and so on, as far as they go
    int32_t minStrengthen = 0; // an item below this strengthen level does not give it
    JSON_MEMBERS(abilityType, amount, grades, minStrengthen)

    const Amount& GetGradeAmount(GradeType grade) const;

    // What a buff comes to on an item that somebody wears. levelPenalty is ItemData::CalcLevelPenalty.
    static Amount getAmount(int32_t levelPenalty, const ItemData& itemData, int32_t strengthen, int32_t tier,
                            bool broken, const ItemBuffOpInfo& buf, bool debug = false);

    void sync(ISynchronizer& s);
};

} // namespace game

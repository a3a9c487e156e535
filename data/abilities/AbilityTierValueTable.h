#pragma once

#include "data/abilities/AbilityGradeValueTable.h"
#include "data/growth/ItemTierTable.h"

namespace game {

class AbilityTierValueData : public AbilityGradeValueData {
public:
    AbilityTierValueData() : AbilityGradeValueData(ItemTierTable::MaxTier + 1) {}
};

// What an item's tier adds to its abilities, in parts of their value at tier 0:
// getValue(MaxHp, GradeType::B, tier).
class AbilityTierValueTable : public AbilityGradeValueTable<AbilityTierValueData> {};

} // namespace game

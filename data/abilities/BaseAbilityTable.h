#pragma once

#include "data/abilities/BaseAbilityData.h"
#include "data/framework/DataTable.h"

namespace game {

// The base abilities that fighting units begin with, by class and level.
class BaseAbilityTable : public DataTable<BaseAbilityData, BaseAbilityClassType> {
public:
    // A level past the end of the table takes the last one. All 0 for a class without a row.
    BaseAbilityValues calcBaseAbility(BaseAbilityClassType classType, int32_t level) const;
};

} // namespace game

#pragma once

#include "data/abilities/AbilityGradeValueTable.h"
#include "data/growth/ItemStrengthenTable.h"

namespace game {

class AbilityLevelValueData : public AbilityGradeValueData {
public:
    AbilityLevelValueData() : AbilityGradeValueData(ItemStrengthenTable::MaxStrengthen + 1) {}
};

// What strengthening an item adds to its abilities, in parts of their value at level 0:
// getValue(MaxHp, GradeType::B, level).
class AbilityLevelValueTable : public AbilityGradeValueTable<AbilityLevelValueData> {};

} // namespace game

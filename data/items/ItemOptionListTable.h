#pragma once

#include <cstdint>

#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

// One option that equipment can have: a bonus to an ability.
class ItemOptionListData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    ItemType itemId = ItemType::None; // the stone that gives it
    MonsterAbilityType abilType = MonsterAbilityType::None;
    Amount value;
    int32_t grade = 0;
    int32_t gradeColor = 0;
    float probability = 0; // its weight among those of the stone

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemOptionListTable : public DataTable<ItemOptionListData, int32_t> {
public:
    // What an option does. No ability for an id without a row.
    void getBuff(int32_t option, MonsterAbilityType& type, Amount& amount) const;
};

} // namespace game

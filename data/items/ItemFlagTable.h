#pragma once

#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemFlag.h"
#include "data/items/ItemType.h"

namespace game {

// Flags that all items of a type have besides those of its ItemTable row.
class ItemFlagData : public CSVTableData, public IData<ItemType> {
public:
    ItemType id = ItemType::None;
    std::vector<ItemFlag> flags;

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemFlagTable : public DataTable<ItemFlagData, ItemType> {
public:
    // Adds the flags to the rows of the loaded ItemTable, which does the same when it changes later.
    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game

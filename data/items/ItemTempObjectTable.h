#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

// An item whose use places an object in the world for a while.
class ItemTempObjectData : public CSVTableData, public IData<ItemType> {
public:
    ItemType id = ItemType::None;
    float reuseTime = 0;  // seconds until the item can be used again
    float remainTime = 0; // seconds that the object stays
    Text resourcePath;    // its model

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    int32_t GetIdNum() const { return static_cast<int32_t>(id); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemTempObjectTable : public DataTable<ItemTempObjectData, ItemType> {};

} // namespace game

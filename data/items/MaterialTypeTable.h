#pragma once

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"
#include "data/items/MaterialType.h"

namespace game {

// The family of a material item, by which filters group them.
class MaterialTypeData : public CSVTableData, public IData<ItemType> {
public:
    ItemType id = ItemType::None;
    MaterialType materialType = MaterialType::None;

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class MaterialTypeTable : public DataTable<MaterialTypeData, ItemType> {};

} // namespace game

#pragma once

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

class ExchangeForcedTradableData : public CSVTableData, public IData<ItemType> {
public:
    ItemType id = ItemType::None;

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// The types of items that players may trade although the items say otherwise.
class ExchangeForcedTradableTable : public DataTable<ExchangeForcedTradableData, ItemType> {
public:
    bool IsForcedTradable(ItemType type) const { return ContainsKey(type); }
};

} // namespace game

/*
 * Describes a set of item kinds in the form of a table: a row has no value besides its key, so
 * what counts is whether a kind has a row.
 */
#pragma once

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemKindType.h"

namespace game {

// A kind of items that filters leave out.
class DisabledKindTypeData : public CSVTableData, public IData<ItemKindType> {
public:
    // Both the key and the whole content of the row.
    ItemKindType disabledKindType = ItemKindType::None;

    ItemKindType GetId() const override { return disabledKindType; }
    void SetId(ItemKindType value) override { disabledKindType = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class DisabledKindTypeTable : public DataTable<DisabledKindTypeData, ItemKindType> {};

} // namespace game

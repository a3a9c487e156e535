/*
 * Reads rows that pair an item type with its flags and hands them on to the loaded ItemTable.
 */
#include "data/items/ItemFlagTable.h"

#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemFlagData::cells(CSVCells& c) {
    c(id);
    // A row without an item type ends here, before its flags are read.
    if (id == ItemType::None) return false;
    c.rest(flags, [&](ItemFlag& flag) {
        c(flag);
        return flag != ItemFlag::None;
    });
    return true;
}

void ItemFlagData::sync(ISynchronizer& s) {
    s.syncenum("disabledKindType", id);
    s.syncenum("flags", flags);
}

void ItemFlagTable::OnPostLoadData(bool loadFromTable) {
    // Null while there is no ItemTable; its own OnPostLoadData then fetches these flags.
    if (auto* const items = dynamic_cast<ItemTable*>(Data::GetTable(typeid(ItemTable))))
        items->addFlags(*this);
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game

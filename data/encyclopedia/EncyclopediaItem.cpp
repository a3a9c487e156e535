/*
 * Reads a run of item ids from a line and resolves each to its row in the item table, which must
 * be loaded before.
 */
#include "data/encyclopedia/EncyclopediaItem.h"

#include "data/csv/CSVLineReader.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "sync/ISynchronizer.h"

namespace game {

const ItemData* EncyclopediaItem::data() const {
    return data_.Get(itemId, Data::ItemTable());
}

void EncyclopediaItem::ReadItems(CSVLineReader& reader, std::vector<EncyclopediaItem>& items) {
    while (true) {
        EncyclopediaItem item;
        item.itemId = reader.ParseEnum(ItemType::None);
        // The cell's text ends the run, not the parsed value, so a cell that reads as None does
        // not cut off the items after it. Past the line's end cells are empty, which stops the
        // loop.
        if (reader.LastValue().empty()) return;
        const ItemData* const row = Data::GetItemData(item.itemId);
        if (row && !row->disabled) items.push_back(item);
    }
}

void EncyclopediaItem::sync(ISynchronizer& s) {
    s.syncenum("itemId", itemId);
}

} // namespace game

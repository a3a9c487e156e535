#pragma once

#include "core/values/RaceType.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

// What becomes of a character's equipment when it changes its class.
namespace ClassChangeItems {

// What the class wears in place of an item: the same row for what it can wear as it is, null when it has
// nothing like it.
inline const ItemData* equivalentOf(const ItemData& item, const RaceType& race) {
    return Data::LoadedTable<ItemTable>().FindEquivalentItem(&item, race);
}

// Turns the item into that of another class. It keeps its strength, and loses its options.
inline void change(ItemSchemaBase& item, const ItemData& into) {
    item.clearAllOptions();
    item.type = static_cast<int32_t>(into.id);
    item.CopyFrom(item); // whose row it looks up anew
}

} // namespace ClassChangeItems
} // namespace game

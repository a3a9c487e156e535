#include "data/framework/Data.h"
#include "data/items/ItemTable.h"

// The registry's lookups of single rows.
namespace game {

const ItemData* Data::GetItemData(ItemType type) {
    if (type == ItemType::None) return nullptr;
    const game::ItemTable* const items = ItemTable();
    return items ? items->Get(type) : nullptr;
}

} // namespace game

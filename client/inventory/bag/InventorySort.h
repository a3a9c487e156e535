#pragma once

#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "data/items/ItemKindType.h"
#include "data/items/ItemSlotType.h"
#include "state/bag/Inventory.h"

namespace game {

class Authored;

// What comes first in a bag.
class InventorySortSettings : public DataAssetBase<InventorySortSettings> {
public:
    std::vector<ItemKindType> priorityItemKindType;
    std::vector<ItemSlotType> priorityItemSlotType;

    InventorySortSettings();

    // The lower, the earlier. What a list lacks comes after all that it names.
    int32_t GetPriority(ItemSlotType slotType) const;
    int32_t GetPriority(ItemKindType kindType) const;

    void authored(Authored& fields);
};

// Orders what the player's character has.
namespace InventorySort {

// Sorts equipment by slots, the best first. Of equal things those that the character cannot use come first.
void SortEquips(Inventory::Items& items);
// Sorts materials by kinds, the weakest first.
void SortMaterials(Inventory::Materials& materials);
// Where a strengthening stone stands among the others.
int32_t GetSortIndex(ItemType stone);

} // namespace InventorySort

} // namespace game

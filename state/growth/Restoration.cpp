/*
 * Measures how worn an item is, finds what can mend it, and mends it in place. The lack of
 * durability is the common measure, and mending uses it to tell whether a broken item gets enough.
 * Only the item changes here; taking the stones or the used-up equipment is left to the caller.
 */
#include "state/growth/Restoration.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/growth/ItemRestoreTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "records/team/items/ItemSchema.h"

namespace game {

int32_t Restoration::lacks(const ItemSchemaBase& item) {
    // A broken item lacks the full maximum, whatever its damage says.
    return item.broken() ? Data::ItemUpgradeTable()->maxDurability : item.durabilityDamaged;
}

std::pair<ItemType, int32_t> Restoration::CalcRestoreStoneCount(const ItemSchemaBase& item, bool sub) {
    const ItemData* const data = item.data();
    if (!data) return {};
    return Data::ItemUpgradeTable()->getRestoreStoneCount(
        data->numRestoreStone, item.strengthen, Data::ItemOptionListTable()->getGradeTotal(item), sub);
}

bool Restoration::isMaterial(const ItemSchema& material, const ItemSchema& item) {
    if (material.Id == item.Id || material.broken() || material.equiped()) return false;
    if (material.GetFlag(ItemFlag::Locked, false) || !material.data() || !item.data()) return false;
    return Data::ItemRestoreTable()->GetRestoreValue(material) > 0 &&
           ItemTable::IsSameOrigin(*material.data(), *item.data());
}

void Restoration::mend(ItemSchemaBase& item, int32_t durability) {
    // Broken items are mended entirely or not at all: with a maximum of 100, 99 changes nothing
    // and 100 mends. Others take any part: damage of 30 less 20 leaves 10, and less 50 stops at 0.
    if (durability < lacks(item) && item.broken()) return;
    item.durabilityDamaged = std::max(item.durabilityDamaged - durability, 0);
    item.UnsetFlag(ItemFlag::Broken);
}

} // namespace game

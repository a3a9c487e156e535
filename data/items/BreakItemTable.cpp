/*
 * Adds wear to the damage counter of an item and breaks the item once the counter reaches the
 * maximum.
 */
#include "data/items/BreakItemTable.h"

#include "data/framework/Data.h"
#include "data/items/ItemUpgradeTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

void BreakItemTable::BreakItem(ItemSchemaBase& equip, int32_t durabilityDamage) {
    const int32_t maxDurability = Data::LoadedTable<ItemUpgradeTable>().maxDurability;
    equip.durabilityDamaged += durabilityDamage;
    if (equip.durabilityDamaged < maxDurability) return;
    // Holds the counter at the limit: with a maximum of 100, 95 and 10 more give 100.
    equip.durabilityDamaged = maxDurability;
    equip.SetFlag(ItemFlag::Broken);
}

} // namespace game

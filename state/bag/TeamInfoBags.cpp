/*
 * Answers whether things fit into a character's bags and storage, and moves entries between
 * temporary bag, bag and storage. The room checks compare a count of rows with the current size
 * from team. Each move adds to the target before it removes from the source, so a refused entry
 * stays where it was. The move to the storage asks for no room, so hasEmptyWarehouse has to be
 * asked before it.
 */
#include <algorithm>

#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "state/bag/Storing.h"

// A character's bags and its storage: the room in them and the ways between them.
namespace game {

namespace {

bool fits(int32_t held, int32_t added, int32_t size) {
    // The sum is made in 64 bits: 5 held and 2147483647 added would overflow an int32_t, but here
    // give 2147483652 and do not fit.
    return int64_t{held} + added <= size;
}

} // namespace

void TeamInfo::moveItems(const std::vector<uint64_t>& items) {
    for (const uint64_t id : items) {
        // Walks a copy, because remove rebuilds tempInventory.belongs, which would invalidate the
        // loop. The copy also keeps the entry alive until remove is done with it.
        for (const auto& belong : TempInventory::Belongs(tempInventory.belongs)) {
            if (belong->ID() != id || !inventory.add(belong)) continue;
            belong->setBelong();
            tempInventory.remove(*belong);
        }
    }
}

void TeamInfo::moveItemToStorage(uint64_t item) {
    const auto found = inventory.findItem(item);
    if (!found || !warehouse.addItem(found)) return;
    inventory.takeOff(found);
    inventory.removeItem(item);
}

void TeamInfo::moveItemToInventory(uint64_t item) {
    const auto found = warehouse.findItem(item);
    if (found && inventory.addItem(found)) warehouse.removeItem(item);
}

void TeamInfo::expiredTempInventory(const std::vector<uint64_t>& expired) {
    tempInventory.removeItems(expired);
}

bool TeamInfo::hasBelong(const IBelongItem& belong) const {
    return belong.isStackable() ? inventory.hasMaterial(belong.itemType(), 1)
                                : inventory.findItem(belong.ID()) != nullptr;
}

int32_t TeamInfo::getWrappingPaperPoint() const {
    return inventory.countMaterial(Storing::wrappingPaper);
}

int32_t TeamInfo::getTotalInventoryCount() const {
    return static_cast<int32_t>(inventory.items.size() + inventory.stackables.size());
}

int32_t TeamInfo::getTotalCraftInventoryCount() const {
    return static_cast<int32_t>(inventory.craftMaterials.size());
}

int32_t TeamInfo::getEmptyInventoryCount() const {
    // A bag may hold more than its size: 53 rows in 50 places give 0, not -3.
    return std::max(team.CurrentInventorySize() - getTotalInventoryCount(), 0);
}

bool TeamInfo::hasEmptyInventory(int32_t cnt) const {
    return fits(getTotalInventoryCount(), cnt, team.CurrentInventorySize());
}

bool TeamInfo::hasEmptyCraftInventory(int32_t cnt) const {
    return fits(getTotalCraftInventoryCount(), cnt, team.CurrentCraftInventorySize());
}

bool TeamInfo::hasEmptyWarehouse(int32_t cnt) const {
    return fits(getTotalWarehouseCount(), cnt, team.CurrentWarehouseSize());
}

bool TeamInfo::hasEmptyInventory(const ItemData& item, int32_t cnt) const {
    if (!item.isStackable()) return hasEmptyInventory(cnt);
    // A stack of the type is already there, so the addition needs no new place.
    if (inventory.hasMaterial(item.GetIdNum(), 1)) return true;
    return item.isMaterial() ? hasEmptyCraftInventory(cnt) : hasEmptyInventory(1);
}

bool TeamInfo::hasEmptyWarehouse(const ItemData& item, int32_t cnt) const {
    if (!item.isStackable()) return hasEmptyWarehouse(cnt);
    return warehouse.hasMaterial(item.GetIdNum(), 1) || hasEmptyWarehouse(1);
}

std::shared_ptr<ItemSchema> TeamInfo::findItem(uint64_t itemId, bool includeTempInven) const {
    auto item = inventory.findItem(itemId);
    if (item || !includeTempInven) return item;
    // The temporary bag finds stacks too, by their type as id. The cast turns such a match into
    // null.
    return std::dynamic_pointer_cast<ItemSchema>(tempInventory.findItem(itemId));
}

} // namespace game

/*
 * Keeps a character's stored rows in three lists: items, costumes and stacks of materials. addItem
 * picks the list by the item's data, and lookups and removals by id try items first, then
 * costumes. Much of the work on rows goes through the BagRows helpers, while locking and hiding
 * are passed on to Inventory. Room is not checked here, so callers ask TeamInfo before they add.
 */
#include "state/bag/WarehouseInfo.h"

#include "data/items/ItemData.h"
#include "records/base/SyncRows.h"
#include "state/bag/BagRows.h"
#include "state/bag/Inventory.h"

namespace game {

void WarehouseInfo::Clear() {
    // teamId stays, so what is added afterwards gets the same owner.
    items.clear();
    costumes.clear();
    materials.clear();
    loaded_ = false;
}

std::shared_ptr<ItemSchema> WarehouseInfo::findItem(uint64_t id) const {
    auto item = BagRows::find(items, id);
    return item ? item : BagRows::find(costumes, id);
}

bool WarehouseInfo::addItem(const std::shared_ptr<ItemSchema>& newItem) {
    newItem->teamId = teamId;
    const ItemData* const data = newItem->data();
    // Without data there is no telling which list the item belongs to. The false lets
    // TeamInfo::moveItemToStorage keep it in the bag.
    if (!data) return false;
    (data->isCostume() ? costumes : items).push_back(newItem);
    return true;
}

bool WarehouseInfo::removeItem(uint64_t id) {
    // Costumes are searched only when items had no such id.
    return BagRows::remove(items, id) || BagRows::remove(costumes, id);
}

bool WarehouseInfo::setItem(const ItemSchema& item) {
    return BagRows::set(*this, item);
}

bool WarehouseInfo::add(const std::shared_ptr<IBelongItem>& belongItem) {
    return BagRows::add(*this, belongItem);
}

void WarehouseInfo::remove(const IBelongItem& belongItem) {
    BagRows::remove(*this, belongItem);
}

void WarehouseInfo::lockItem(ItemSchema& item, bool isLocked) {
    Inventory::lockItem(item, isLocked);
}

void WarehouseInfo::hideCostume(ItemSchema& item, bool isHide) {
    Inventory::hideCostume(item, isHide);
}

void WarehouseInfo::foreachAllItems(
    const std::function<void(const std::shared_ptr<ItemSchema>&)>& action) const {
    // The action must not add or remove items here, as that would invalidate the loop over the
    // list. It gets the shared rows themselves, so its changes to an item show in the storage.
    for (const Items* const list : {&items, &costumes}) std::ranges::for_each(*list, action);
}

WarehouseInfo::Items WarehouseInfo::FindAllItems(const std::function<bool(const ItemSchema&)>& filterItem,
                                                 bool /*includeEquips*/) const {
    Items found;
    // The result has the matching items first and the costumes after them.
    BagRows::appendMatching(found, items, filterItem);
    BagRows::appendMatching(found, costumes, filterItem);
    return found;
}

void WarehouseInfo::removeInvalidItems() {
    BagRows::removeInvalid(items);
    BagRows::removeInvalid(costumes);
    BagRows::removeInvalid(materials);
}

std::shared_ptr<MaterialSchema> WarehouseInfo::findMaterial(int32_t type) const {
    return BagRows::find(materials, type);
}

int32_t WarehouseInfo::countMaterial(int32_t type) const {
    return BagRows::count(materials, type);
}

int32_t WarehouseInfo::countAllNumMaterials() const {
    return BagRows::countAll(materials);
}

bool WarehouseInfo::hasMaterial(int32_t type, int32_t amt) const {
    return BagRows::has(*this, type, amt);
}

std::shared_ptr<MaterialSchema> WarehouseInfo::removeMaterial(int32_t type, int32_t amt) {
    // No stack from take means that there was too little. The throw matters to Storing::settle,
    // which removes here before it adds to the bag, so nothing is created out of a failed removal.
    if (auto stack = BagRows::take(materials, type, amt)) return stack;
    throw Exception("[removeMaterial] insufficient material (no material)");
}

std::shared_ptr<MaterialSchema> WarehouseInfo::addMaterial(int32_t type, int32_t num) {
    return BagRows::add(materials, teamId, type, num);
}

void WarehouseInfo::setCountMaterial(int32_t type, int32_t amt) {
    for (const auto& stack : materials) {
        // A type that is not here gets no stack from this; addMaterial makes one.
        if (stack->subId == type) stack->num = amt;
    }
    // Erased after the loop, since erasing inside it would invalidate its iterators.
    if (amt == 0) std::erase_if(materials, [&](const auto& stack) { return stack->subId == type; });
}

WarehouseInfo::Materials WarehouseInfo::FindAllMaterials(
    const std::function<bool(const MaterialSchema&)>& filter) const {
    Materials found;
    BagRows::appendMatching(found, materials, filter);
    return found;
}

int32_t WarehouseInfo::calcNeedEmptyInventory(
    const List<std::shared_ptr<ItemSchema>>& addedItems,
    const List<std::shared_ptr<MaterialSchema>>& addedMaterials) const {
    const auto newStacks =
        std::ranges::count_if(addedMaterials, [&](const auto& stack) { return !findMaterial(stack->subId); });
    return static_cast<int32_t>(addedItems.size()) + static_cast<int32_t>(newStacks);
}

void WarehouseInfo::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    syncRows(s, "items", items);
    syncRows(s, "costumes", costumes);
    syncRows(s, "materials", materials);
}

} // namespace game

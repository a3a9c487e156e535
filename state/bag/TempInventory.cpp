/*
 * Holds what waits for room in two lists, items and materials, and derives belongs from them,
 * sorted by expiry. Lookups across both kinds and all questions about expiry read belongs, so
 * whoever changes a list, or the expiry of an entry, has to call refreshBelongs afterwards. The
 * methods here that add or remove entries do so themselves.
 */
#include "state/bag/TempInventory.h"

#include "core/math/CappedSum.h"
#include "core/time/TimeUtil.h"
#include "records/base/SyncRows.h"
#include "state/bag/BagRows.h"

namespace game {

namespace {

uint64_t idOf(const std::shared_ptr<IBelongItem>& belong) {
    return belong->ID();
}

} // namespace

TempInventory::TempInventory(Items items, Materials materials)
    : items(std::move(items)), materials(std::move(materials)) {
    refreshBelongs();
}

void TempInventory::add(const std::shared_ptr<IBelongItem>& belongItem) {
    if (belongItem->isStackable()) {
        materials.push_back(BagRows::as<MaterialSchema>(belongItem));
    } else {
        items.push_back(BagRows::as<ItemSchema>(belongItem));
    }
    refreshBelongs();
}

void TempInventory::addItem(const std::shared_ptr<ItemSchema>& newItem) {
    if (BagRows::find(items, newItem->Id)) return;
    newItem->teamId = teamId;
    // The time is set before add, which sorts by it.
    newItem->expiredTick = getExpiredTick();
    add(newItem);
}

std::shared_ptr<MaterialSchema> TempInventory::addMaterial(int32_t type, int32_t num) {
    // belongs is sorted by expiry, so the number joins the entry of that type that expires first.
    // Its time does not change, so the order holds without a refresh.
    const auto same = std::ranges::find(belongs, type, &IBelongItem::itemType);
    if (same != belongs.end()) {
        auto stack = BagRows::as<MaterialSchema>(*same);
        stack->num = cappedSum(stack->num, num);
        return stack;
    }
    auto stack = std::make_shared<MaterialSchema>(teamId, type, num);
    stack->expiredTick = getExpiredTick();
    add(stack);
    return stack;
}

std::shared_ptr<IBelongItem> TempInventory::findItem(uint64_t id) const {
    const auto belong = std::ranges::find(belongs, id, idOf);
    return belong == belongs.end() ? nullptr : *belong;
}

std::shared_ptr<MaterialSchema> TempInventory::findMaterial(int32_t type) const {
    return BagRows::find(materials, type);
}

bool TempInventory::hasMaterial(int32_t type, int32_t amt) const {
    const auto belong = std::ranges::find(belongs, type, &IBelongItem::itemType);
    if (belong == belongs.end()) return false;
    // An item counts as 1. With stacks of 3 and 10, the 3 expiring first, an amt of 5 gives false.
    return amt <= ((*belong)->isStackable() ? BagRows::as<MaterialSchema>(*belong)->num : 1);
}

bool TempInventory::hasItem(int32_t type, int32_t count) const {
    const auto held = std::ranges::count(belongs, type, &IBelongItem::itemType);
    return held > 0 && held >= count;
}

bool TempInventory::removeItem(uint64_t id) {
    const bool removed = BagRows::remove(items, id) ||
                         std::erase_if(materials, [&](const auto& stack) { return stack->ID() == id; }) > 0;
    if (removed) refreshBelongs();
    return removed;
}

bool TempInventory::remove(const IBelongItem& belongItem) {
    // Compares addresses, not ids, so a copy of an entry removes nothing, and another stack of the
    // same type stays.
    const auto isIt = [&](const auto& row) { return row.get() == &belongItem; };
    const bool removed = std::erase_if(items, isIt) + std::erase_if(materials, isIt) > 0;
    if (removed) refreshBelongs();
    return removed;
}

void TempInventory::removeItems(const std::vector<uint64_t>& ids) {
    for (const uint64_t id : ids) {
        BagRows::remove(items, id);
        const auto stack = std::ranges::find_if(
            belongs, [&](const auto& belong) { return belong->isStackable() && belong->ID() == id; });
        if (stack != belongs.end()) std::erase(materials, *stack);
        // Refreshed for each id, because an id may be listed twice: for 7, 7 and two stacks of
        // type 7, the second pass must no longer find the stack that the first one removed.
        refreshBelongs();
    }
}

void TempInventory::Clear() {
    items.clear();
    materials.clear();
    refreshBelongs();
}

void TempInventory::CopyFrom(const TempInventory& inven) {
    // teamId is not copied, so later additions still belong to this bag's character.
    items = inven.items;
    materials = inven.materials;
    refreshBelongs();
}

uint32_t TempInventory::getExpiredTick() {
    // 6 hours times 3600 are 21600, so the clock is taken to count seconds.
    return TimeUtil::GetCurrentUSec() + ActiveLifeTime * 3600;
}

uint32_t TempInventory::getExpirationTime() const {
    return belongs.empty() ? 0 : belongs.front()->ExpirationTime();
}

uint64_t TempInventory::getExpiredBelong() const {
    const std::vector<uint64_t> expired = getExpiredAll();
    return expired.empty() ? 0 : expired.front();
}

std::vector<uint64_t> TempInventory::getExpiredAll() const {
    std::vector<uint64_t> expired;
    std::ranges::transform(expiredOnes(), std::back_inserter(expired), idOf);
    return expired;
}

TempInventory::Belongs TempInventory::removeExpired() {
    Belongs expired = expiredOnes();
    // The entries are held by expired, so they outlive their removal, and the loop is untouched
    // when remove rebuilds belongs.
    for (const auto& belong : expired) remove(*belong);
    return expired;
}

TempInventory::Belongs TempInventory::expiredOnes() const {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // Relies on the order of belongs. What expires exactly now has expired: with times 100, 200
    // and 300 and now at 200, the first two are given.
    const auto firstLasting = std::ranges::upper_bound(belongs, now, {}, &IBelongItem::ExpirationTime);
    return {belongs.begin(), firstLasting};
}

void TempInventory::refreshBelongs() {
    belongs.assign(items.begin(), items.end());
    belongs.insert(belongs.end(), materials.begin(), materials.end());
    // The sort is stable: at equal times items stay before stacks, and each kind keeps the order
    // of its list.
    std::ranges::stable_sort(belongs, {}, &IBelongItem::ExpirationTime);
}

void TempInventory::sync(ISynchronizer& s) {
    // belongs does not travel, being derived from these two lists.
    syncRows(s, "items", items);
    syncRows(s, "materials", materials);
}

} // namespace game

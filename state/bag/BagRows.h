#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "core/generic/Exception.h"
#include "core/math/CappedSum.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

// What the bags and the storage of a character do with their lists of items and stacks.
namespace game::BagRows {

using Items = std::vector<std::shared_ptr<ItemSchema>>;
using Materials = std::vector<std::shared_ptr<MaterialSchema>>;

// The item or stack that a belonging is. Throws when it is of another kind.
template <class Row>
std::shared_ptr<Row> as(const std::shared_ptr<IBelongItem>& belong) {
    auto row = std::dynamic_pointer_cast<Row>(belong);
    if (!row) throw InvalidCastException("Not a belonging of that kind");
    return row;
}

inline std::shared_ptr<ItemSchema> find(const Items& items, uint64_t id) {
    const auto item = std::ranges::find(items, id, &ItemSchema::Id);
    return item == items.end() ? nullptr : *item;
}

inline bool remove(Items& items, uint64_t id) {
    return std::erase_if(items, [&](const auto& item) { return item->Id == id; }) > 0;
}

inline std::shared_ptr<MaterialSchema> find(const Materials& stacks, int32_t type) {
    const auto stack = std::ranges::find(stacks, type, &MaterialSchema::subId);
    return stack == stacks.end() ? nullptr : *stack;
}

inline int32_t count(const Materials& stacks, int32_t type) {
    int32_t sum = 0;
    for (const auto& stack : stacks) sum = cappedSum(sum, stack->subId == type ? stack->num : 0);
    return sum;
}

inline int32_t countAll(const Materials& stacks) {
    int32_t sum = 0;
    for (const auto& stack : stacks) sum = cappedSum(sum, stack->num);
    return sum;
}

// Adds to the stack of the type, or makes one, and gives it.
inline std::shared_ptr<MaterialSchema> add(Materials& stacks, uint64_t teamId, int32_t type, int32_t num) {
    if (const auto stack = find(stacks, type)) {
        stack->num = cappedSum(stack->num, num);
        return stack;
    }
    return stacks.emplace_back(std::make_shared<MaterialSchema>(teamId, type, num));
}

// Takes from the stack of the type, which leaves the list when it is empty, and gives it; null when there is
// none. Throws when it has fewer. A negative amount is never there to be taken.
inline std::shared_ptr<MaterialSchema> take(Materials& stacks, int32_t type, int32_t amt) {
    const auto stack = find(stacks, type);
    if (!stack) return nullptr;
    if (amt < 0 || stack->num < amt) throw Exception("[removeMaterial] insufficient material");
    stack->num -= amt;
    if (stack->num == 0) std::erase(stacks, stack);
    return stack;
}

// --- For a whole bag: Inventory or WarehouseInfo ---

// False for an item without a row in the item table.
template <class Bag>
bool add(Bag& bag, const std::shared_ptr<IBelongItem>& belong) {
    if (!belong->isStackable()) return bag.addItem(as<ItemSchema>(belong));
    bag.addMaterial(belong->itemType(), as<MaterialSchema>(belong)->num);
    return true;
}

template <class Bag>
void remove(Bag& bag, const IBelongItem& belong) {
    if (belong.isStackable()) {
        bag.removeMaterial(belong.itemType(), dynamic_cast<const MaterialSchema&>(belong).num);
    } else {
        bag.removeItem(belong.ID());
    }
}

// Gives the item with that id these values. False when there is none.
template <class Bag>
bool set(const Bag& bag, const ItemSchema& values) {
    const auto owned = bag.findItem(values.Id);
    if (owned) owned->CopyFrom(values);
    return owned != nullptr;
}

// Never for a negative amount, nor for 0 of what is not there.
template <class Bag>
bool has(const Bag& bag, int32_t type, int32_t amt) {
    return amt >= 0 && bag.findMaterial(type) && bag.countMaterial(type) >= amt;
}

// --- For its lists ---

template <class Row, class Matches>
void appendMatching(std::vector<std::shared_ptr<Row>>& found, const std::vector<std::shared_ptr<Row>>& rows,
                    const Matches& matches) {
    std::ranges::copy_if(rows, std::back_inserter(found), [&](const auto& row) { return matches(*row); });
}

// Drops what has no row in the item table.
template <class Row>
void removeInvalid(std::vector<std::shared_ptr<Row>>& rows) {
    std::erase_if(rows, [](const auto& row) { return !row->data(); });
}

} // namespace game::BagRows

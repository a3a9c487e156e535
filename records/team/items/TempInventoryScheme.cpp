/*
 * Keeps the items and material stacks of a temporary inventory in two vectors that are searched
 * from the front. A type may lie in several stacks, so the counts and hasMaterial look at them
 * all, while removeMaterial takes from the first one alone. A true hasMaterial therefore does not
 * promise that removeMaterial succeeds.
 */
#include "records/team/items/TempInventoryScheme.h"

#include <algorithm>

#include "core/math/CappedSum.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

std::shared_ptr<ItemSchema> TempInventoryScheme::findItem(uint64_t id) const {
    const auto found = std::ranges::find(items, id, &ItemSchema::Id);
    return found == items.end() ? nullptr : *found;
}

bool TempInventoryScheme::removeItem(uint64_t id) {
    return std::erase_if(items, [&](const auto& item) { return item->Id == id; }) > 0;
}

bool TempInventoryScheme::setItem(const ItemSchema& item) {
    const auto found = findItem(item.Id);
    if (found) found->CopyFrom(item);
    return found != nullptr;
}

int32_t TempInventoryScheme::countMaterial(int32_t type) const {
    int32_t count = 0;
    for (const auto& stack : materials) count = cappedSum(count, stack->type() == type ? stack->num : 0);
    return count;
}

int32_t TempInventoryScheme::countAllNumMaterials() const {
    int32_t count = 0;
    for (const auto& stack : materials) count = cappedSum(count, stack->num);
    return count;
}

bool TempInventoryScheme::hasMaterial(int32_t type, int32_t amt) const {
    for (const auto& stack : materials) {
        if (stack->type() != type) continue;
        // amt is what the stacks passed so far have left uncovered. With 30 wanted and stacks of
        // 20 and 15, the first leaves 10 and the second covers it.
        if (stack->num >= amt) return true;
        amt -= stack->num;
    }
    return false;
}

bool TempInventoryScheme::removeMaterial(int32_t type, int32_t amt) {
    const auto stack = std::ranges::find(materials, type, &MaterialSchema::type);
    // A negative amt would grow the stack when subtracted, so it is refused.
    if (stack == materials.end() || amt < 0 || (*stack)->num < amt) return false;
    (*stack)->num -= amt;
    if ((*stack)->num == 0) materials.erase(stack);
    return true;
}

void TempInventoryScheme::addMaterial(int32_t type, int32_t num) {
    for (const auto& stack : materials) {
        if (stack->type() != type) continue;
        // Added in 64 bits so that the sum cannot overflow before it is capped. A stack of 9990
        // given 25 totals 10015, stays at 10000 and passes 15 on.
        const int64_t total = int64_t{stack->num} + num;
        stack->num = static_cast<int32_t>(std::min<int64_t>(total, MaxMaterialStackNum));
        num = static_cast<int32_t>(total - stack->num);
        if (num == 0) return;
    }
    if (num >= 1) materials.push_back(std::make_shared<MaterialSchema>(0, type, num));
}

int32_t TempInventoryScheme::calcNeedEmptyInventory(const Items& addedItems,
                                                    const Materials& addedMaterials) const {
    auto places = static_cast<int32_t>(addedItems.size());
    for (const auto& added : addedMaterials) {
        int32_t rest = added->num;
        for (const auto& stack : materials) {
            if (stack->type() != added->type()) continue;
            // A stack above the maximum has no room; without the max it would raise rest.
            rest -= std::max(MaxMaterialStackNum - stack->num, 0);
            if (rest <= 0) break;
        }
        // Rounds up: a rest of 10000 needs 1 place, 10001 needs 2.
        if (rest > 0) places += (rest - 1) / MaxMaterialStackNum + 1;
    }
    return places;
}

} // namespace game

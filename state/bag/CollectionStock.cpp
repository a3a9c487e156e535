/*
 * Goes through the bag once and groups what it finds by type, so that each later count needs only
 * a few hash lookups. Items stay single, because whether one is good enough depends on the
 * collection asked about; materials are summed at once.
 */
#include "state/bag/CollectionStock.h"

#include "core/math/CappedSum.h"
#include "data/collections/CollectionTable.h"
#include "data/items/ItemType.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/bag/Inventory.h"

namespace game {

CollectionStock::CollectionStock(const Inventory& bag) {
    // Worn items are left out, as in Inventory::countCollectionMaterialItem.
    for (const auto* const list : {&bag.items, &bag.costumes}) {
        for (const auto& item : *list) {
            // These are plain pointers, valid only while the bag or someone else keeps the rows
            // alive.
            if (CollectionMaterial::canGive(*item)) items_[item->type].push_back(item.get());
        }
    }
    bag.foreachAllMaterials([this](const auto& stack) {
        int32_t& sum = materials_[stack->subId];
        sum = cappedSum(sum, stack->num);
    });
}

int32_t CollectionStock::count(const CollectionData& data, const CollectionMaterial& mat) const {
    const auto stack = materials_.find(static_cast<int32_t>(mat.getItemType()));
    int32_t sum = stack == materials_.end() ? 0 : stack->second;
    for (const ItemType type : mat.getServingTypes()) {
        const auto items = items_.find(static_cast<int32_t>(type));
        if (items == items_.end()) continue;
        for (const ItemSchema* const item : items->second) sum = cappedSum(sum, data.isGoodEnough(*item));
    }
    return sum;
}

} // namespace game

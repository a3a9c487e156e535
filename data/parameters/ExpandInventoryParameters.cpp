/*
 * Passes the bag's sizes and the prices of its expansion steps to a synchronizer.
 */
#include "data/parameters/ExpandInventoryParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void ExpandInventoryPrice::sync(ISynchronizer& s) {
    // The inherited price goes first; without this call only the count would be passed.
    PriceInfo::sync(s);
    s.sync("inventoryCount", inventoryCount);
}

void ExpandInventoryPrices::sync(ISynchronizer& s) {
    s.sync("prices", prices);
}

void ExpandInventoryParameters::sync(ISynchronizer& s) {
    s.sync("baseInventorySize", baseInventorySize);
    s.sync("maxInventory", maxInventory);
    s.sync("expandStoreId", expandStoreId);
}

} // namespace game

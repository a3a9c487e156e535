/*
 * Passes the warehouse's sizes and the prices of its expansion steps to a synchronizer.
 */
#include "data/parameters/ExpandWarehouseParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void ExpandWarehousePrice::sync(ISynchronizer& s) {
    // The inherited price goes first; without this call only the count would be passed.
    PriceInfo::sync(s);
    s.sync("warehouseCount", warehouseCount);
}

void ExpandWarehousePrices::sync(ISynchronizer& s) {
    s.sync("prices", prices);
}

void ExpandWarehouseParameters::sync(ISynchronizer& s) {
    s.sync("baseWarehouseSize", baseWarehouseSize);
    s.sync("maxWarehouse", maxWarehouse);
    s.sync("expandStoreId", expandStoreId);
}

} // namespace game

#pragma once

#include <cstdint>
#include <string>

#include "core/containers/Maybe.h"
#include "data/rewards/PriceInfo.h"

namespace game {

// The price of making the warehouse larger by one step.
class ExpandWarehousePrice : public PriceInfo {
public:
    int32_t warehouseCount = 0; // the places after that step
    JSON_MEMBERS_AFTER(PriceInfo, warehouseCount)

    void sync(ISynchronizer& s);
};

class ExpandWarehousePrices {
public:
    List<ExpandWarehousePrice> prices;
    JSON_MEMBERS(prices)

    void sync(ISynchronizer& s);
};

// How many places a character's warehouse has.
class ExpandWarehouseParameters {
public:
    int32_t baseWarehouseSize = 0;
    int32_t maxWarehouse = 200;
    std::string expandStoreId; // the store entry that adds places
    JSON_MEMBERS(baseWarehouseSize, maxWarehouse, expandStoreId)

    void sync(ISynchronizer& s);
};

} // namespace game

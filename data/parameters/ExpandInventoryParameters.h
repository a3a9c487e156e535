#pragma once

#include <cstdint>
#include <string>

#include "core/containers/Maybe.h"
#include "data/rewards/PriceInfo.h"

namespace game {

// The price of making the bag larger by one step.
class ExpandInventoryPrice : public PriceInfo {
public:
    int32_t inventoryCount = 0; // the places after that step
    JSON_MEMBERS_AFTER(PriceInfo, inventoryCount)

    void sync(ISynchronizer& s);
};

class ExpandInventoryPrices {
public:
    List<ExpandInventoryPrice> prices;
    JSON_MEMBERS(prices)

    void sync(ISynchronizer& s);
};

// How many places a character's bag has.
class ExpandInventoryParameters {
public:
    int32_t baseInventorySize = 0;
    int32_t maxInventory = 200;
    std::string expandStoreId; // the store entry that adds places
    JSON_MEMBERS(baseInventorySize, maxInventory, expandStoreId)

    void sync(ISynchronizer& s);
};

} // namespace game

#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

// One offer of a store whose offers change.
struct StoreSlotSchema {
    int32_t idx = 0;
    Text priceType;
    int32_t price = 0;
    Text contentType;
    int32_t contentValue1 = 0;
    int32_t contentValue2 = 0;
    int32_t contentValue3 = 0;
};

// What such a store offers at present.
struct StoreStateSchema {
    int64_t lastRefreshTime = 0;
    int32_t revisionId = 0;
    std::vector<StoreSlotSchema> slots;
    std::vector<int32_t> purchasedList;
};

// When its offers change and what it costs to change them earlier.
struct StoreBalanceSchema {
    std::vector<int32_t> refreshTimeTable;
    Text refreshPriceType;
    int32_t refreshPrice = 0;
    int32_t slotNum = 0;
};

} // namespace game

#pragma once

#include <cstdint>
#include <string>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// The market on which players sell to each other.
class ExchangeParameters {
public:
    int32_t limitCount = 30;
    int32_t countPerPage = 10;
    int32_t saleStartsInMinute = 5;
    int32_t saleDays = 3;
    float actualPriceReceiveRate = 0.9f; // the seller's share of the price
    int32_t registerFeeRate = 20;
    bool storeItemTradable = false;
    int32_t maxMaterialNum = 999;
    int32_t maxPrice = 100000;
    int32_t minPrice = 20;
    std::string subscriptionStoreId;
    JSON_MEMBERS(limitCount, countPerPage, saleStartsInMinute, saleDays, actualPriceReceiveRate,
                 registerFeeRate, storeItemTradable, maxMaterialNum, maxPrice, minPrice, subscriptionStoreId)

    void sync(ISynchronizer& s);
};

} // namespace game

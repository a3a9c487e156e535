#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// A product of the servers' own store.
struct CashStoreItemSchema {
    Text productId;
    Text productType;
    int32_t amount = 0;
    int32_t bonus = 0;
    int32_t duration = 0;
    int32_t rate = 0;
    int32_t type = 0;
    int32_t monsterGradeMin = 0;
    int32_t monsterGradeMax = 0;
    int32_t rouletteType = 0;
    int32_t priceGold = 0;
    int32_t priceCrystal = 0;
    int32_t priceHonorPoint = 0;
    int32_t priceGuildCoin = 0;
    int32_t priceCash = 0;
    int32_t eRatio = 0;
};

// An entry of the servers' material shop.
struct MatShopSalesItem {
    int32_t itemType = 0;
    int32_t itemNum = 0;
    int32_t condition = 0;
    Text currency;
    int32_t price = 0;
};

} // namespace game

#pragma once

#include <cstdint>

#include "data/store/BuyItemResultType.h"

namespace game {

class StorePriceInfo;

// The rules for purchases.
namespace StoreHelper {

// Whether the player's character can pay a price so many times. Prices in real money are the platform's
// matter: Ok.
BuyItemResultType check(const StorePriceInfo& priceInfo, int32_t amount);

} // namespace StoreHelper
} // namespace game

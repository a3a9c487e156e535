#pragma once

#include <cstdint>

#include "messages/store/BuyItem.h"

namespace game {

class StorePriceInfo;

// The rules for purchases.
namespace StoreHelper {

// Whether the player's character can pay a price so many times. Prices in real money are the platform's
// matter: Ok.
BuyItemResultType check(const StorePriceInfo& priceInfo, int32_t amount);

// Tells the player how a purchase has ended. His character has what he bought by then.
void onBuyResult(const NetMsg::BuyItem::Result& result);

} // namespace StoreHelper
} // namespace game

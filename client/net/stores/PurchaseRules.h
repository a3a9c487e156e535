#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/settings/Platform.h"
#include "data/store/BuyItemResultType.h"
#include "data/store/StoreTable.h"

namespace game {

class StorePriceInfo;
class TeamInfo;

// Whether the player's character can buy something, as far as the client knows. The server decides. What else
// there is to purchases is in client/store/rules/StoreHelper.h.
namespace StoreHelper {

// Whether he can pay a price so many times. Prices in real money are the platform's matter: Ok.
BuyItemResultType check(const StorePriceInfo& price, int32_t amount);

// --- The limits of entries, by the game's clock ---

StoreTable::PurchasedCount purchasedCount(const StoreData& entry); // nothing without a character
// How many more he may buy: 2147483647 without a limit, -1 without a character.
int32_t GetPurchasableCountByLimit(const StoreData& entry);
bool isAbleCheckPurchasedCount(std::string_view storeId); // there is such an entry, and he may buy one more
// USec of the last purchase that was counted; 0 for none.
uint32_t GetPurchaseLastBuyTime(std::string_view storeId);
void countPurchase(TeamInfo& mine, const StoreData& entry, int32_t amount, uint32_t time);

// --- Entries for real money ---

// The product's name in a platform's store; absent where it is not sold.
Text GetMarketItemId(std::string_view storeId, Platform marketPlatform, std::string_view marketSubType);
// Entries for the game's own money are sold everywhere.
bool isAbleOnMarket(std::string_view storeId, Platform marketType, std::string_view marketSubType);

} // namespace StoreHelper
} // namespace game

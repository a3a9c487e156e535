/*
 * Small helpers that tell which currencies go without decimals, find a product's id at a market
 * and report a failed purchase.
 */
#pragma once

#include "client/net/stores/StoreHelper.h"
#include "core/settings/Platform.h"
#include "data/framework/Data.h"
#include "data/store/StorePriceInfo.h"
#include "data/store/StoreTable_Market.h"

namespace game {

namespace PriceWidget {
inline bool cashUnUseDecimal(std::string_view currency) {
    return currency == "KRW" || currency == "IDR";
}
} // namespace PriceWidget

namespace StoreHelper {
inline Text GetMarketItemId(std::string_view storeId, Platform platform, std::string_view subType) {
    const StoreMarketDataUnit* const unit = Data::LoadedTable<StoreTable_Market>().findById(storeId);
    // A storeId that is not in the table gives an empty Text, not an error.
    return unit ? unit->getMarketItemId(platform, subType) : Text();
}
inline void onError(BuyItemResultType result, const StorePriceInfo* = nullptr) {
    // Wraps the failure as a reply, so that it is handled by onBuyResult.
    NetMsg::BuyItem::Result reply;
    reply.result = result;
    onBuyResult(reply);
}
} // namespace StoreHelper

} // namespace game

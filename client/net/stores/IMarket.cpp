/*
 * Answers for a market that has no store behind it, with prices from the tables and an empty
 * purchase record.
 */
#include "client/net/stores/IMarket.h"

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/store/StoreData.h"
#include "data/store/StoreTable_Market.h"
#include "records/cash/InappPurchaseMgr.h"

namespace game {

IMarket::Cost IMarket::getProductCost(const StoreData& entry) {
    const StoreMarketDataUnit* const unit = Data::LoadedTable<StoreTable_Market>().findById(entry.id);
    const int32_t price = unit ? unit->getMarketPrice(marketPlatform(), marketSubType()) : 0;
    // A missing row and a price of 0 both fall back to the entry's own price.
    return {toText(price != 0 ? price : entry.priceInfo.price), "KRW"};
}

const InappPurchaseMgr& IMarket::purchases() {
    // Static, so that the reference outlives the call.
    static const InappPurchaseMgr none;
    return none;
}

} // namespace game

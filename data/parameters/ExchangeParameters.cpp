/*
 * Passes the market's limits, prices and fees to a synchronizer under the names of the members.
 */
#include "data/parameters/ExchangeParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void ExchangeParameters::sync(ISynchronizer& s) {
    s.sync("limitCount", limitCount);
    s.sync("countPerPage", countPerPage);
    s.sync("saleStartsInMinute", saleStartsInMinute);
    s.sync("saleDays", saleDays);
    // A fraction, so 0.9 leaves the seller 90 of a price of 100; registerFeeRate is a whole
    // number.
    s.sync("actualPriceReceiveRate", actualPriceReceiveRate);
    s.sync("registerFeeRate", registerFeeRate);
    s.sync("storeItemTradable", storeItemTradable);
    s.sync("maxMaterialNum", maxMaterialNum);
    s.sync("maxPrice", maxPrice);
    s.sync("minPrice", minPrice);
    s.sync("subscriptionStoreId", subscriptionStoreId);
}

} // namespace game

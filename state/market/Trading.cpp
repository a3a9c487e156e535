/*
 * Decides what may be offered on the player market, what registering costs and when an offer can
 * be bought. The fee rate and the delay come from GameParameters, and times are compared with a
 * now that the caller passes in.
 */
#include "state/market/Trading.h"

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "records/exchange/ExchangeSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

bool Trading::isTradable(const ItemSchema& item) {
    const bool isKept = item.equiped() || item.noTrade() || item.broken() || item.belong() ||
                        item.unidentified() || item.GetFlag(ItemFlag::Locked, false);
    // Without its ItemData an item counts as not tradable.
    return item.data() && !isKept && !IPeriodItemUtil::hasPeriod(item);
}

int32_t Trading::countTradable(const MaterialSchema& stack) {
    const ItemData* const data = stack.data();
    return data && !data->GetFlag(ItemFlag::NoTrade) ? stack.num : 0;
}

int64_t Trading::GetRegisterFee(int64_t price) {
    return price * Data::LoadedTable<GameParameters>().exchange.registerFeeRate;
}

uint32_t Trading::startOf(const ExchangeSchema& offer) {
    constexpr int32_t secondsPerMinute = 60;
    const int32_t minutes = Data::LoadedTable<GameParameters>().exchange.saleStartsInMinute;
    return offer.saleStartTime + static_cast<uint32_t>(minutes * secondsPerMinute);
}

bool Trading::isWaiting(const ExchangeSchema& offer, uint32_t now) {
    // The start itself still counts as waiting: an offer from 1000 with 5 minutes waits until 1300
    // and sells from 1301.
    return now <= startOf(offer);
}

bool Trading::isOnSale(const ExchangeSchema& offer, uint32_t now) {
    return !isWaiting(offer, now) && now < offer.saleEndTime;
}

} // namespace game

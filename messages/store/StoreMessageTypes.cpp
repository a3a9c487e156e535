/*
 * Hands the store's requests and replies to the binder so that they can be serialized, in groups
 * that roughly follow the headers.
 */
#include "messages/store/BuyItem.h"
#include "messages/store/PlatformPurchases.h"
#include "messages/store/RebuyItem.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindStoreMessages(SerializerBinder& binder) {
    binder.bind<BuyItem, BuyItem::Result, BuyChangeClass, SpOfferCancel, SpOfferCancel::Result, CheatBuy>();
    binder.bind<RebuyItem, RebuyItem::Result>();
    binder.bind<BuyItemQuery, BuyItemQuery::Result, BuyItemReadyForConfirm, BuyItemReadyForConfirm::Result>();
    // BuyItemConfirm stands without a Result: its Result is an alias of BuyItem::Result, which the
    // first call already lists.
    binder.bind<CheckItemReadyForConfirm, CheckItemReadyForConfirm::Result, BuyItemConfirm>();
    binder.bind<BuyItemCancel, BuyItemCancel::Result, RebuyItemQuery, RebuyItemQuery::Result>();
    binder.bind<RebuyItemConfirm, RebuyItemConfirm::Result, JpTradeAgeConfirm, JpTradeAgeConfirm::Result>();
}

} // namespace game

/*
 * Binds the messages of the exchange to the serializer binder, each request in the same call as
 * its nested Result. Exchange_NotifyState has no Result and stands beside Exchange_MyStatus, the
 * request that it prompts.
 */
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindExchangeMessages(SerializerBinder& binder) {
    binder.bind<Exchange_MyStatus, Exchange_MyStatus::Result, Exchange_NotifyState>();
    binder.bind<Exchange_GetMarketPrice, Exchange_GetMarketPrice::Result>();
    binder.bind<Exchange_Register, Exchange_Register::Result, Exchange_Cancel, Exchange_Cancel::Result>();
    binder.bind<Exchange_ReclaimCanceled, Exchange_ReclaimCanceled::Result>();
    binder.bind<Exchange_Withdraw, Exchange_Withdraw::Result>();
    binder.bind<Exchange_Search, Exchange_Search::Result, Exchange_Buy, Exchange_Buy::Result>();
}

} // namespace game

/*
 * Binds the cash records and the exchange record on their own, for a binder that does not need the
 * full set of bindRecords.
 */
#include "records/cash/CashSchema.h"
#include "records/cash/JpTradeInfoSchema.h"
#include "records/cash/PurchaseInfoSchema.h"
#include "records/cash/PurchaseSchema.h"
#include "records/exchange/ExchangeSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindCashRecords(SerializerBinder& binder) {
    binder.bind<CashSchema, JpTradeInfoSchema, PurchaseSchema, PurchaseInfoSchema, ExchangeSchema>();
}

} // namespace game

/*
 * Syncs the market's answers, each as a fixed sequence of named values, with one method for both
 * directions. The header merely declares the row classes, so their full definitions are included
 * here, where the pointers to them are synced.
 */
#include "records/exchange/ExchangeResults.h"

#include "records/exchange/ExchangeSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

void ExchangeBuyResult::sync(ISynchronizer& s) {
    s.sync("billUid", billUid);
    s.sync("item", item);
    s.sync("material", material);
}

void ExchangeWithdrawResult::sync(ISynchronizer& s) {
    s.sync("exchangeNid", exchangeNid);
    s.sync("price", price);
}

void ExchangeReclaimCanceledResult::sync(ISynchronizer& s) {
    s.sync("exchangeNid", exchangeNid);
    s.sync("item", item);
    s.sync("material", material);
}

void ExchangeSearchResult::sync(ISynchronizer& s) {
    s.sync("totalCount", totalCount);
    s.sync("page", page);
    s.sync("list", list);
}

} // namespace game

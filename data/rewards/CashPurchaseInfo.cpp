/*
 * Passes the platform, the store entry and the amount through a synchronizer.
 */
#include "data/rewards/CashPurchaseInfo.h"

#include "sync/ISynchronizer.h"

namespace game {

void CashPurchaseInfo::sync(ISynchronizer& s) {
    s.syncenum("platform", platform);
    s.sync("storeId", storeId);
    s.sync("crystal", crystal);
}

} // namespace game

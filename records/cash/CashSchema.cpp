/*
 * Visits an account's crystal balances one by one, free ones first, after SchemaBase::sync has
 * visited the row's id.
 */
#include "records/cash/CashSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void CashSchema::doSync(ISynchronizer& s) {
    s.sync("cash_free", cash_free);
    s.sync("cash_ios", cash_ios);
    s.sync("cash_android", cash_android);
    s.sync("cash_exe", cash_exe);
    s.sync("cash_onestore", cash_onestore);
    s.sync("cash_smstore", cash_smstore);
    s.sync("cash_huawei", cash_huawei);
}

} // namespace game

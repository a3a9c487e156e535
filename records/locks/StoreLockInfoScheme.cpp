/*
 * Syncs a store lock and estimates its size: a storeId of "gold1" gives 5 + 4 = 9.
 */
#include "records/locks/StoreLockInfoScheme.h"

#include "core/text/Utf16.h"
#include "sync/ISynchronizer.h"

namespace game {

int32_t StoreLockInfoScheme::getSize() const {
    return utf16Length(storeId) + 4;
}

void StoreLockInfoScheme::doSync(ISynchronizer& s) {
    s.sync("storeId", storeId);
    s.sync("lockType", lockType);
}

} // namespace game

/*
 * Looks up the search class of an equipment slot and passes the table's item limits to a
 * synchronizer.
 */
#include "data/events/BringBackTable.h"

#include "sync/ISynchronizer.h"

namespace game {

int32_t BringBackTable::GetSearchClass(ItemSlotType slotType) const {
    const int32_t* const searchClass = searchClassBySlotType.find(slotType);
    // Class 0 is in use, so a missing slot needs another value.
    return searchClass ? *searchClass : -1;
}

void BringBackTable::doSync(ISynchronizer& s) {
    s.sync("NormalItemLimit", NormalItemLimit);
    s.sync("CashItemLimit", CashItemLimit);
}

} // namespace game

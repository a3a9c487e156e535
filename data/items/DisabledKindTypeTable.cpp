/*
 * Reads and syncs rows that consist of nothing but their key, a kind of items.
 */
#include "data/items/DisabledKindTypeTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool DisabledKindTypeData::cells(CSVCells& c) {
    c(disabledKindType);
    return true;
}

void DisabledKindTypeData::sync(ISynchronizer& s) {
    s.syncenum("disabledKindType", disabledKindType);
}

} // namespace game

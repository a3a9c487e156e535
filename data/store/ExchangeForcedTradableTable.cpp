/*
 * A row is just an item type, synced as "name", and a line of type None is refused.
 */
#include "data/store/ExchangeForcedTradableTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ExchangeForcedTradableData::cells(CSVCells& c) {
    c(id);
    return id != ItemType::None;
}

void ExchangeForcedTradableData::sync(ISynchronizer& s) {
    s.syncenum("name", id);
}

} // namespace game

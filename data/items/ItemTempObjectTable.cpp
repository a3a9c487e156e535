/*
 * Reads the rows of temporary objects from table cells and passes their four fields to a
 * synchronizer; a row whose id is None stops after its first cell.
 */
#include "data/items/ItemTempObjectTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemTempObjectData::cells(CSVCells& c) {
    c(id);
    if (id == ItemType::None) return false;
    c(reuseTime, 1);
    c(remainTime, 1);
    c(resourcePath);
    return true;
}

void ItemTempObjectData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("reuseTime", reuseTime);
    s.sync("remainTime", remainTime);
    s.sync("resourcePath", resourcePath);
}

} // namespace game

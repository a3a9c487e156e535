/*
 * Reads and synchronizes the rows that assign a family to an item; the id is synchronized as
 * "name".
 */
#include "data/items/MaterialTypeTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool MaterialTypeData::cells(CSVCells& c) {
    c(id);
    if (id == ItemType::None) return false;
    c(materialType);
    return true;
}

void MaterialTypeData::sync(ISynchronizer& s) {
    s.syncenum("name", id);
    s.syncenum("materialType", materialType);
}

} // namespace game

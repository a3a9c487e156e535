/*
 * Moves a material, an item type with its count, through table cells and the synchronizer; cells
 * returns false for ItemType::None.
 */
#include "data/craft/CraftMaterial.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool CraftMaterial::cells(CSVCells& c) {
    c(type);
    c(count);
    return type != ItemType::None;
}

void CraftMaterial::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("count", count);
}

} // namespace game

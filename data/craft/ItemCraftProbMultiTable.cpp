/*
 * Gives the factor that a crafter's job level puts on crafting chances, or 1 where the table has
 * no row.
 */
#include "data/craft/ItemCraftProbMultiTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemCraftProbMultiData::cells(CSVCells& c) {
    c(jobLv, -1); // crafters without a level have 0
    c(rate);
    // Level 0 is a real row here, so an empty cell is told apart by the default of -1.
    return jobLv != -1;
}

void ItemCraftProbMultiData::sync(ISynchronizer& s) {
    s.sync("jobLv", jobLv);
    s.sync("rate", rate);
}

float ItemCraftProbMultiTable::GetMultiRate(int32_t jobLv) const {
    const ItemCraftProbMultiData* const row = Get(jobLv);
    return row ? row->rate : 1;
}

} // namespace game

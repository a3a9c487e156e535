/*
 * Reads and looks up ticket counts by rank and grade. Each row has two lists with one entry per
 * supported grade, and the lookup picks the list first and then the grade.
 */
#include "data/growth/IdentifyGradeCostTable.h"

#include "data/csv/CSVCells.h"
#include "data/items/GradeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

bool IdentifyGradeCostData::cells(CSVCells& c) {
    // The calls follow the order of the cells: the rank, all normal counts, then all high ones.
    c(rank);
    c.multi(normalCounts, GradeUtil::SupportedItemGradeCount);
    c.multi(highCounts, GradeUtil::SupportedItemGradeCount);
    return true;
}

void IdentifyGradeCostData::sync(ISynchronizer& s) {
    // The rank is stored under the name "id", which saved data depends on.
    s.sync("id", rank);
    s.sync("normalCounts", normalCounts);
    s.sync("highCounts", highCounts);
}

int32_t IdentifyGradeCostTable::GetIdentifyCostCount(int32_t rank, GradeType grade, bool highclass) const {
    const IdentifyGradeCostData* const row = rowOf(rank);
    return row ? GradeUtil::GetValue(highclass ? row->highCounts : row->normalCounts, grade) : 0;
}

} // namespace game

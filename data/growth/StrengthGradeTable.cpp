/*
 * Reads and syncs one row of multipliers for a rank of items, and answers a lookup by finding the
 * row first and then the value of the grade in it.
 */
#include "data/growth/StrengthGradeTable.h"

#include "data/csv/CSVCells.h"
#include "data/items/GradeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

bool StrengthGradeData::cells(CSVCells& c) {
    c(rank);
    c.multi(probRates, GradeCount);
    return true;
}

void StrengthGradeData::sync(ISynchronizer& s) {
    s.sync("id", rank);
    s.sync("probRates", probRates);
}

float StrengthGradeTable::GetProbRate(int32_t rank, GradeType grade) const {
    const StrengthGradeData* const row = rowOf(rank);
    return row ? GradeUtil::GetValue(row->probRates, grade) : 0;
}

} // namespace game

/*
 * Reads the regrade chances of a rank and draws a grade by trying the best allowed one first and
 * stepping down after each miss.
 */
#include "data/growth/ItemRegradeTable.h"

#include "core/random/MersenneTwister.h"
#include "data/csv/CSVCells.h"
#include "data/items/GradeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemRegradeData::cells(CSVCells& c) {
    c(rank);
    c.multi(probRates, GradeCount);
    return rank != 0;
}

void ItemRegradeData::sync(ISynchronizer& s) {
    s.sync("id", rank);
    s.sync("probRates", probRates);
}

float ItemRegradeTable::GetRate(int32_t rank, GradeType grade) const {
    const ItemRegradeData* const row = rowOf(rank);
    return row ? GradeUtil::GetValue(row->probRates, grade) : 0;
}

GradeType ItemRegradeTable::Regrade(int32_t rank, float multiple, MersenneTwister& random, GradeType low,
                                    GradeType high) const {
    // A chance counts only after the better grades missed: with 0.1 for the best and 0.5 for the
    // next, the next comes out in 0.9 * 0.5 = 45% of cases. With `high` below `low` nothing is
    // drawn.
    for (GradeType grade = high; grade >= low; grade = GradeType{static_cast<int32_t>(grade) - 1}) {
        if (random.hits(GetRate(rank, grade) * multiple)) return grade;
    }
    return low;
}

} // namespace game

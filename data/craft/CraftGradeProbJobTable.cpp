/*
 * Holds one multiplier per job level and hands it out with 1 as the neutral fallback, while a
 * level of 0 makes cells return false.
 */
#include "data/craft/CraftGradeProbJobTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool CraftGradeProbJobData::cells(CSVCells& c) {
    c(level);
    c(multiple);
    return level != 0;
}

void CraftGradeProbJobData::sync(ISynchronizer& s) {
    s.sync("id", level);
    s.sync("multiple", multiple);
}

float CraftGradeProbJobTable::GetProbMultiple(int32_t jobLevel) const {
    const CraftGradeProbJobData* const row = Get(jobLevel);
    return row ? row->multiple : 1;
}

} // namespace game

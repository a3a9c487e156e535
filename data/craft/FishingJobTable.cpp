/*
 * Finds fishing values by a single id that packs fatigue level and job level together. The range
 * of fatigue levels is gathered after loading, and Find relies on it to clamp its argument.
 */
#include "data/craft/FishingJobTable.h"

#include <algorithm>

#include "core/math/MathHelper.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

void FishingJobData::SetId(int32_t value) {
    // The reverse of BuildId: 30012 gives fatigue level 3 and job level 12. A job level of 10000
    // or more would spill into the fatigue level.
    fatigueLevel = value / FatigueCipher;
    jobLevel = value % FatigueCipher;
}

bool FishingJobData::cells(CSVCells& c) {
    c(fatigueLevel);
    c(jobLevel);
    c(fishSelect);
    c(waitTime);
    c(constVal);
    return GetId() != 0;
}

void FishingJobData::sync(ISynchronizer& s) {
    s.sync("fatigueLevel", fatigueLevel);
    s.sync("level", jobLevel);
    s.sync("fishSelect", fishSelect);
    s.sync("waitTime", waitTime);
    s.sync("constVal", constVal);
}

const FishingJobData* FishingJobTable::Find(int32_t fatigueLevel, int32_t level) const {
    // An empty table leaves the minimum above the maximum, which is no range to clamp to.
    if (Count() == 0) return nullptr;
    return Get(
        FishingJobData::BuildId(MathHelper::Clamp(fatigueLevel, minFatigueLevel_, maxFatigueLevel_), level));
}

void FishingJobTable::OnPostLoadData(bool) {
    // Starting from the opposite extremes lets the first row set both limits, and a reload forgets
    // the old ones.
    minFatigueLevel_ = INT32_MAX;
    maxFatigueLevel_ = INT32_MIN;
    for (const FishingJobData* row : GetAll()) {
        minFatigueLevel_ = std::min(minFatigueLevel_, row->fatigueLevel);
        maxFatigueLevel_ = std::max(maxFatigueLevel_, row->fatigueLevel);
    }
}

} // namespace game

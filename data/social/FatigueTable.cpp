/*
 * Syncs the fatigue rates of each level and finds the row for a level. The lookup depends on the
 * bounds that OnPostLoadData takes from the loaded rows.
 */
#include "data/social/FatigueTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

void FatigueData::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.sync("decInPeace", fatigueIncInBattlePerSec);
    s.sync("fatigueDecInPeacePerSec", fatigueDecInPeacePerSec);
    s.sync("fatigueIncInHarvestPerSec", fatigueIncInHarvestPerSec);
    s.sync("fatigueDecInNoWorkPerSec", fatigueDecInNoWorkPerSec);
    s.sync("fatigueDecInLoggedOut", fatigueDecInLoggedOut);
}

const FatigueData* FatigueTable::GetFatigueData(int32_t level) const {
    // With rows from 1 to 50, level 0 takes row 1 and level 80 takes row 50.
    return Get(std::min(std::max(level, minLevel_), maxLevel_));
}

void FatigueTable::OnPostLoadData(bool) {
    // The bounds start reversed so that the first row sets both, and a reload forgets the old
    // ones.
    minLevel_ = std::numeric_limits<int32_t>::max();
    maxLevel_ = std::numeric_limits<int32_t>::min();
    for (const FatigueData* fatigue : GetAll()) {
        minLevel_ = std::min(minLevel_, fatigue->level);
        maxLevel_ = std::max(maxLevel_, fatigue->level);
    }
}

} // namespace game

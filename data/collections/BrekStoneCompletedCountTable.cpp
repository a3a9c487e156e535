#include "data/collections/BrekStoneCompletedCountTable.h"

#include <algorithm>
#include <numeric>

#include "records/units/MonsterInfo.h"

namespace game {

void BrekStoneCompletedCountData::sync(ISynchronizer&) {
    throw NotImplementedException();
}

int32_t BrekStoneCompletedCountTable::CalcTotalCompleted(int32_t level, std::span<const int32_t> counts) {
    const auto first = std::clamp<std::ptrdiff_t>(level, 0, std::ssize(counts));
    return std::accumulate(counts.begin() + first, counts.end(), 0);
}

void BrekStoneCompletedCountTable::ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts) const {
    for (const auto& [level, milestones] : datasByAbilityLevel_) {
        const int32_t total = CalcTotalCompleted(level, counts);
        for (const BrekStoneCompletedCountData* milestone : milestones) {
            if (total <= 0 || total < milestone->reqCount) break;
            info.addStaticBufs(milestone->buff);
        }
    }
}

void BrekStoneCompletedCountTable::OnPostLoadData(bool) {
    datasByAbilityLevel_.clear();
    for (const BrekStoneCompletedCountData* row : GetAll()) {
        datasByAbilityLevel_[row->abilityLevel].push_back(row);
    }
    for (auto& [level, milestones] : datasByAbilityLevel_) {
        std::ranges::stable_sort(milestones, {}, &BrekStoneCompletedCountData::reqCount);
    }
}

} // namespace game

/*
 * Grants buffs for the number of completed stones. After each load the rows are grouped by
 * abilityLevel and sorted by reqCount, and ApplyStaticBuff() relies on that order to stop at the
 * first milestone out of reach. The buffs of a level add up: each milestone reached gives its own,
 * not just the highest.
 */
#include "data/collections/BrekStoneCompletedCountTable.h"

#include <algorithm>
#include <numeric>

#include "data/csv/CSVCells.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool BrekStoneCompletedCountData::cells(CSVCells& c) {
    c(id);
    c(disabled);
    if (id == 0 || disabled) return false;
    c(abilityLevel);
    c(reqCount);
    c(buff.abilityType);
    c(buff.amount);
    return true;
}

void BrekStoneCompletedCountData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("disabled", disabled);
    s.sync("abilityLevel", abilityLevel);
    s.sync("reqCount", reqCount);
    s.sync("buff", buff);
}

const BrekStoneCompletedCountTable::Milestones* BrekStoneCompletedCountTable::GetDatasByAbilityLevel(
    int32_t level) const {
    const auto found = datasByAbilityLevel_.find(level);
    return found == datasByAbilityLevel_.end() ? nullptr : &found->second;
}

int32_t BrekStoneCompletedCountTable::CalcTotalCompleted(int32_t level, std::span<const int32_t> counts) {
    // Clamping keeps the start within the counts. With {5, 3, 2}, level 1 gives 3 + 2 = 5, level 7
    // gives 0, and level -1 gives the whole sum of 10.
    const auto first = std::clamp<std::ptrdiff_t>(level, 0, std::ssize(counts));
    return std::accumulate(counts.begin() + first, counts.end(), 0);
}

void BrekStoneCompletedCountTable::ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts) const {
    for (const auto& [level, milestones] : datasByAbilityLevel_) {
        // A negative level brings no buff here, although CalcTotalCompleted() would count all
        // stones for it.
        const int32_t total = level < 0 ? 0 : CalcTotalCompleted(level, counts);
        for (const BrekStoneCompletedCountData* milestone : milestones) {
            // The test for 0 keeps a milestone with a reqCount of 0 from a character without
            // stones.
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
        // The sort is stable, so milestones with equal reqCount keep the table's order.
        std::ranges::stable_sort(milestones, {}, &BrekStoneCompletedCountData::reqCount);
    }
}

} // namespace game

/*
 * Reads reward rows from CSV cells and finds the one for a rank. The search uses the pointer list
 * that OnPostLoadData fills, so before that it yields null.
 */
#include "data/modes/GuildPvPRankRewardTable.h"

#include <algorithm>

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool GuildPvPRankRewardData::cells(CSVCells& c) {
    c(rank);
    c(rewardId);
    return true;
}

void GuildPvPRankRewardData::sync(ISynchronizer& s) {
    s.sync("rank", rank);
    s.sync("rewardId", rewardId);
}

const GuildPvPRankRewardData* GuildPvPRankRewardTable::getRankReward(uint32_t rank) const {
    if (rank == 0 || rewards.empty()) return nullptr;
    // With last ranks 1, 3 and 10, rank 2 gets row 3. This needs ascending rows.
    const auto found = std::ranges::find_if(
        rewards, [&](int64_t last) { return last >= rank; }, &GuildPvPRankRewardData::rank);
    return found == rewards.end() ? rewards.back() : *found;
}

void GuildPvPRankRewardTable::OnPostLoadData(bool loadFromTable) {
    rewards.assign(GetAll().begin(), GetAll().end());
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game

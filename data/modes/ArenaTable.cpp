/*
 * Finds the reward for a rank in an arena. The rows come in through sync, getRankRewardInfo picks
 * the entry, and CheckTableError logs entries whose reward the reward table does not have.
 */
#include "data/modes/ArenaTable.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "sync/ISynchronizer.h"

namespace game {

void ArenaRewardInfo::sync(ISynchronizer& s) {
    s.sync("rank", rank);
    s.sync("reward", reward);
}

void ArenaData::sync(ISynchronizer& s) {
    s.sync("ArenaType", arenaType);
    s.sync("rankRewards", rankRewards);
}

const ArenaRewardInfo* ArenaTable::getRankRewardInfo(std::string_view type, uint32_t rank) const {
    const ArenaData* const arena = findArenaData(type);
    if (!arena || rank == 0 || arena->rankRewards.empty()) return nullptr;
    // An entry holds for ranks up to its own, so they must stand in rising order. With 1, 3 and
    // 10, rank 2 gets the entry of 3, and rank 11, beyond all, gets the last.
    const auto found = std::ranges::find_if(
        arena->rankRewards, [&](int64_t last) { return last >= rank; }, &ArenaRewardInfo::rank);
    return found == arena->rankRewards.end() ? &arena->rankRewards.back() : &*found;
}

bool ArenaTable::CheckTableError() const {
    const game::RewardTable* const rewards = Data::RewardTable();
    for (const ArenaData* arena : GetAll()) {
        for (const ArenaRewardInfo& info : arena->rankRewards) {
            // Without a reward table each entry is logged.
            if (rewards && rewards->Get(info.reward)) continue;
            Logger::Error(format("ArenaReward is invalid. ArenaType:{0} Rank:{1} Reward:{2}",
                                 arena->arenaType, info.rank, info.reward.get()));
        }
    }
    return true;
}

} // namespace game

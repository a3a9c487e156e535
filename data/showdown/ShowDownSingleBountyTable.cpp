/*
 * Finds the reward for a rank and syncs the bounty's own fields around those of the settings it
 * builds on.
 */
#include "data/showdown/ShowDownSingleBountyTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

void ShowDownSingleBountyReward::sync(ISynchronizer& s) {
    s.sync("Rank", Rank);
    s.sync("rewardRate", rewardRate);
}

// Compares the Rank field, not the place in the list, so rewards may stand in any order and ranks
// may be left out. The first of two with the same rank wins.
const ShowDownSingleBountyReward* ShowDownSingleBountyTable::getRewardInfo(int32_t position) const {
    const auto found = std::ranges::find(rewards, position, &ShowDownSingleBountyReward::Rank);
    return found == rewards.end() ? nullptr : &*found;
}

void ShowDownSingleBountyTable::doSync(ISynchronizer& s) {
    s.checkVersion(2);
    s.sync("startReqPrice", startReqPrice);
    s.sync("rewards", rewards);
    ShowDownSettings::doSync(s);
    s.sync("playerCountMin", playerCountMin);
    s.sync("playerCountMax", playerCountMax);
}

} // namespace game

/*
 * Finds the share of the pot for a place and hands the bounty settings to a synchronizer.
 */
#include "data/modes/ShowDownSingleBountyTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

void ShowDownSingleBountyReward::sync(ISynchronizer& s) {
    s.sync("Rank", Rank);
    s.sync("rewardRate", rewardRate);
}

const ShowDownSingleBountyReward* ShowDownSingleBountyTable::getRewardInfo(int32_t position) const {
    // Only the exact place counts: with rows for 1 and 3, place 2 gets null.
    const auto reward = std::ranges::find(rewards, position, &ShowDownSingleBountyReward::Rank);
    return reward == rewards.end() ? nullptr : &*reward;
}

void ShowDownSingleBountyTable::doSync(ISynchronizer& s) {
    s.checkVersion(2);
    s.sync("startReqPrice", startReqPrice);
    s.sync("rewards", rewards);
    // The shared rules go between the rewards and the player counts.
    ShowDownRules::doSync(s);
    s.sync("playerCountMin", playerCountMin);
    s.sync("playerCountMax", playerCountMax);
}

} // namespace game

#pragma once

#include <cstdint>
#include <vector>

#include "data/rewards/PriceInfo.h"
#include "data/showdown/ShowDownSettings.h"

namespace game {

class ShowDownSingleBountyReward {
public:
    int32_t Rank = 1;
    float rewardRate = 0.1f; // of all that the players paid
    JSON_MEMBERS(Rank, rewardRate)

    void sync(ISynchronizer& s);
};

// The battle that players pay for, in which the best share the bounty.
class ShowDownSingleBountyTable : public ShowDownSettings {
public:
    std::vector<ShowDownSingleBountyReward> rewards;
    Maybe<PriceInfo> startReqPrice = PriceInfo(RewardType::Crystal, 100);
    int32_t playerCountMin = 5;
    int32_t playerCountMax = 30;
    JSON_MEMBERS_AFTER(ShowDownSettings, rewards, startReqPrice, playerCountMin, playerCountMax)

    // Null for a rank that gets nothing.
    const ShowDownSingleBountyReward* getRewardInfo(int32_t position) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game

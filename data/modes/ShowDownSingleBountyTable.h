#pragma once

#include "data/modes/ShowDownRules.h"
#include "data/rewards/PriceInfo.h"

namespace game {

// What a place brings.
class ShowDownSingleBountyReward {
public:
    int32_t Rank = 1;
    float rewardRate = 0.1f; // of the pot
    JSON_MEMBERS(Rank, rewardRate)

    void sync(ISynchronizer& s);
};

// The battle of all against all for what its players put into the pot.
class ShowDownSingleBountyTable : public ShowDownRules {
public:
    std::vector<ShowDownSingleBountyReward> rewards;
    PriceInfo startReqPrice{RewardType::Crystal, 100}; // what each player pays
    int32_t playerCountMin = 5;
    int32_t playerCountMax = 30;
    JSON_MEMBERS_AFTER(ShowDownRules, rewards, startReqPrice, playerCountMin, playerCountMax)

    // Null for a place that gets nothing.
    const ShowDownSingleBountyReward* getRewardInfo(int32_t position) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game

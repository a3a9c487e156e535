#include "data/rewards/RewardTable.h"

#include "data/framework/Data.h"

namespace game {

std::vector<const RewardData*> RewardTable::BuildRewardList(const List<std::string>& rewardIds) {
    std::vector<const RewardData*> rewards;
    const RewardTable* const table = Data::RewardTable();
    for (const std::string& id : rewardIds) {
        const RewardData* const reward = table ? table->Get(id) : nullptr;
        if (reward) rewards.push_back(reward);
    }
    return rewards;
}

} // namespace game

#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "data/framework/DataTable.h"
#include "data/rewards/RewardData.h"

namespace game {

class RewardTable : public DataTable<RewardData, std::string> {
public:
    // The rows of the loaded table in the order of their ids, without those that are missing.
    static std::vector<const RewardData*> BuildRewardList(const List<std::string>& rewardIds);

    // Which rewards can give an item, by their ids. For one item, whoever asks for it.
    using Cache = std::unordered_map<std::string, bool>;
    // Whether the reward, the rewards that it refers to or the boxes in them can give the item.
    static bool IsItemIncludedInReward(const RewardData* reward, const ItemData& itemData,
                                       Cache& rewardCache);
};

} // namespace game

#pragma once

#include "data/framework/DataTable.h"
#include "data/rewards/RewardData.h"

namespace game {

class RewardTable : public DataTable<RewardData, std::string> {
public:
    // The rows of the loaded table in the order of their ids, without those that are missing.
    static std::vector<const RewardData*> BuildRewardList(const List<std::string>& rewardIds);
};

} // namespace game

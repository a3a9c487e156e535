#include "data/field/spawns/ISpawnInfoData.h"

#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"

namespace game {

// Looked up each time: a patch may replace rewards while the game runs.

std::vector<const RewardData*> ISpawnInfoData::GetRewards() const {
    return RewardTable::BuildRewardList(rewardIds);
}

std::vector<const RewardData*> ISpawnInfoData::GetRewardsByRank() const {
    return RewardTable::BuildRewardList(rewardIdsByRank);
}

const RewardData* ISpawnInfoData::GetRewardByDice() const {
    const RewardTable* const table = Data::RewardTable();
    return table ? table->Get(rewardIdByDice) : nullptr;
}

} // namespace game

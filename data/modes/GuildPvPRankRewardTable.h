#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// What the final rank of a guild in the battles between guilds brings.
class GuildPvPRankRewardData : public CSVTableData, public IData<int32_t> {
public:
    int32_t rank = 0; // the last one that gets it
    Text rewardId;    // a RewardTable row

    int32_t GetId() const override { return rank; }
    void SetId(int32_t value) override { rank = value; }
    bool checkError() const override { return rank > 0; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class GuildPvPRankRewardTable : public DataTable<GuildPvPRankRewardData, int32_t> {
public:
    std::vector<const GuildPvPRankRewardData*> rewards; // all rows, from the first rank on

    // The reward of a rank, from 1 on. The last row serves all ranks behind it. Null for none.
    const GuildPvPRankRewardData* getRankReward(uint32_t rank) const;

    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game

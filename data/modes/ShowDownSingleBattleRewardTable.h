#pragma once

#include <cstdint>

#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

// The points of a rank, and the rate for battles of as many players.
class ShowDownSingleBattleRewardData : public SyncObjectData<int32_t> {
public:
    int32_t id = 0; // the rank and the number of players
    int32_t topaz = 0;
    int32_t gold = 0;
    int32_t skylight = 0;
    float rate = 0;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool isValid() const override { return id != 0; }
    void sync(ISynchronizer& s) override;
};

class ShowDownSingleBattleRewardTable : public DataTable<ShowDownSingleBattleRewardData, int32_t> {
public:
    // Zeros for a rank or a number of players that the table lacks.
    void GetBattleRewards(int32_t position, int32_t membersCount, int32_t& topaz, int32_t& gold,
                          int32_t& skylight) const;
};

} // namespace game

#pragma once

#include <cstdint>
#include <limits>

#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

// How fast a character of one level tires and recovers.
class FatigueData : public SyncObjectData<int32_t> {
public:
    int32_t level = 0; // from 1 on
    float fatigueIncInBattlePerSec = 0;
    float fatigueDecInPeacePerSec = 0;
    float fatigueIncInHarvestPerSec = 0;
    float fatigueDecInNoWorkPerSec = 0;
    float fatigueDecInLoggedOut = 0;

    int32_t GetId() const override { return level; }
    void SetId(int32_t value) override { level = value; }
    bool isValid() const override { return level > 0; }
    void sync(ISynchronizer& s) override;
};

class FatigueTable : public DataTable<FatigueData, int32_t> {
public:
    // Levels outside the table take the one at that end. Null for a gap.
    const FatigueData* GetFatigueData(int32_t level) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    int32_t minLevel_ = std::numeric_limits<int32_t>::max();
    int32_t maxLevel_ = std::numeric_limits<int32_t>::min();
};

} // namespace game

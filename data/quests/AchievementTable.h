#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/framework/DataTable.h"

namespace game {

class AchievementStepData {
public:
    std::string rewardId;
    int32_t requireNum = 0; // the progress that it takes
};

// An achievement or a daily mission.
class AchievementData : public IData<int32_t> {
public:
    int32_t id = 0;
    std::vector<AchievementStepData> stepDatas;

    int32_t getStepCount() const { return static_cast<int32_t>(stepDatas.size()); }
    // A step outside the list counts as the nearest in it.
    int32_t getReqNum(int32_t step) const;

    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

class AchievementTable : public DataTable<AchievementData, int32_t> {};

} // namespace game

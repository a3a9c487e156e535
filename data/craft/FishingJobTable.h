#pragma once

#include <cstdint>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// How well a character fishes, by its fatigue level and job level.
class FishingJobData : public CSVTableData, public IData<int32_t> {
public:
    static constexpr int32_t FatigueCipher = 10000;

    int32_t fatigueLevel = 0;
    int32_t jobLevel = 0; // below FatigueCipher
    // Their product with a fish's level makes it rarer.
    float fishSelect = 0;
    float constVal = 0;
    float waitTime = 0; // of a catch

    static int32_t BuildId(int32_t fatigueLevel, int32_t level) {
        return level + fatigueLevel * FatigueCipher;
    }

    int32_t GetId() const override { return BuildId(fatigueLevel, jobLevel); }
    void SetId(int32_t value) override;
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class FishingJobTable : public DataTable<FishingJobData, int32_t> {
public:
    // A fatigue level outside the table's counts as the nearest one there. Null for a job level without a
    // row.
    const FishingJobData* Find(int32_t fatigueLevel, int32_t level) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    int32_t minFatigueLevel_ = INT32_MAX;
    int32_t maxFatigueLevel_ = INT32_MIN;
};

} // namespace game

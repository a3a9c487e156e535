#pragma once

#include <cstdint>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// What a job level makes of the chances for option slots.
class CraftGradeProbJobData : public CSVTableData, public IData<int32_t> {
public:
    int32_t level = 0;
    float multiple = 0;

    int32_t GetId() const override { return level; }
    void SetId(int32_t value) override { level = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class CraftGradeProbJobTable : public DataTable<CraftGradeProbJobData, int32_t> {
public:
    // 1 for a level without a row.
    float GetProbMultiple(int32_t jobLevel) const;
};

} // namespace game

#pragma once

#include <cstdint>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// How well a job level gathers. 1 leaves the values of HarvestTable as they are.
class HarvestJobData : public CSVTableData, public IData<int32_t> {
public:
    int32_t level = 0;
    float probPower = 0;     // multiplies the chance
    float cooltimePower = 0; // divides the cooltime, always above 0
    float durationPower = 0;

    int32_t GetId() const override { return level; }
    void SetId(int32_t value) override { level = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class HarvestJobTable : public DataTable<HarvestJobData, int32_t> {};

} // namespace game

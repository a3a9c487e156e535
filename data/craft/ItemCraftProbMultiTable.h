#pragma once

#include <cstdint>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// What a crafter's job level makes of the chances of crafting.
class ItemCraftProbMultiData : public CSVTableData, public IData<int32_t> {
public:
    int32_t jobLv = 0;
    float rate = 0;

    int32_t GetId() const override { return jobLv; }
    void SetId(int32_t value) override { jobLv = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemCraftProbMultiTable : public DataTable<ItemCraftProbMultiData, int32_t> {
public:
    // 1 for a level without a row.
    float GetMultiRate(int32_t jobLv) const;
};

} // namespace game

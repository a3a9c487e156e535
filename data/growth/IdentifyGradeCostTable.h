#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/growth/RankTable.h"
#include "data/items/GradeType.h"

namespace game {

// How many tickets it takes to identify items of one rank, by grade from C on.
class IdentifyGradeCostData : public CSVTableData, public IData<int32_t> {
public:
    int32_t rank = 0;
    std::vector<int32_t> normalCounts;
    std::vector<int32_t> highCounts; // with high-class tickets

    int32_t GetId() const override { return rank; }
    void SetId(int32_t value) override { rank = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class IdentifyGradeCostTable : public RankTable<IdentifyGradeCostData> {
public:
    // ItemUpgradeTable::GetIdentifyCostType tells which tickets. 0 for a rank without a row.
    int32_t GetIdentifyCostCount(int32_t rank, GradeType grade, bool highclass) const;
};

} // namespace game

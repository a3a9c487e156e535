#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/growth/RankTable.h"
#include "data/items/GradeType.h"

namespace game {

// How much items of one rank lower or raise the chance to strengthen them, by grade.
class StrengthGradeData : public CSVTableData, public IData<int32_t> {
public:
    static constexpr int32_t GradeCount = static_cast<int32_t>(GradeType::Max);

    int32_t rank = 0;
    std::vector<float> probRates; // from grade C on; the chance is multiplied by them

    int32_t GetId() const override { return rank; }
    void SetId(int32_t value) override { rank = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class StrengthGradeTable : public RankTable<StrengthGradeData> {
public:
    // 0 for a rank without a row.
    float GetProbRate(int32_t rank, GradeType grade) const;
};

} // namespace game

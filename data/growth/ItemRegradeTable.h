#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/growth/RankTable.h"
#include "data/items/GradeType.h"

namespace game {

class MersenneTwister;

// The chances of the grades that a regrade stone gives to items of one rank.
class ItemRegradeData : public CSVTableData, public IData<int32_t> {
public:
    static constexpr int32_t GradeCount = 5;

    int32_t rank = 0;
    std::vector<float> probRates; // from grade C on, each for when the better ones were not drawn

    int32_t GetId() const override { return rank; }
    void SetId(int32_t value) override { rank = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemRegradeTable : public RankTable<ItemRegradeData> {
public:
    // 0 for a rank without a row.
    float GetRate(int32_t rank, GradeType grade) const;

    // Draws a grade from `high` down to `low`, which it is when none comes out, with all chances times
    // `multiple`. One draw for each grade until then.
    GradeType Regrade(int32_t rank, float multiple, MersenneTwister& random, GradeType low,
                      GradeType high) const;
};

} // namespace game

#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/options/OptionSlotNum.h"

namespace game {

class MersenneTwister;

// The chances of a crafted item to have more than one option slot. Recipes name such a row.
class CraftGradeProbData : public CSVTableData, public IData<int32_t> {
public:
    // The order in which the numbers of slots are tried.
    static constexpr std::array optionGradeHeaders{OptionSlotNum::Num4, OptionSlotNum::Num3,
                                                   OptionSlotNum::Num2, OptionSlotNum::Num1};

    int32_t id = 0;
    std::vector<float> probs; // from 0 to 1, in that order

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class CraftGradeProbTable : public DataTable<CraftGradeProbData, int32_t> {
public:
    // `type` is the id of a row and `multiple` what the crafter's job level makes of its chances. One draw
    // for each number of slots that is tried; without a row none, and one slot.
    OptionSlotNum GetRandomOptionSlotNum(MersenneTwister& random, int32_t type, float multiple) const;
};

} // namespace game

#pragma once

#include <array>
#include <string>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeUtil.h"
#include "data/items/options/OptionSlotNum.h"

namespace game {

class MersenneTwister;

// A named set of weights with which rewards make items that are strengthened already.
class StrengthenProbData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    // The weights of each OptionSlotNum, by grade.
    std::array<List<float>, GradeUtil::SupportedItemGradeCount> slotNums;
    std::vector<float> probs; // by strengthen level

    // A strengthen level. One draw.
    uint8_t PickStrengthen(MersenneTwister& random) const;
    // Num1 for a grade without weights. Does not draw from `random`.
    OptionSlotNum PickOptionSlotNum(MersenneTwister& random, GradeType grade) const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class StrengthenProbTable : public DataTable<StrengthenProbData, std::string> {};

} // namespace game

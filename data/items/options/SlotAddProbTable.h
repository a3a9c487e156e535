#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeUtil.h"
#include "data/items/ItemType.h"
#include "data/items/options/OptionSlotNum.h"

namespace game {

// The chances of an item to get one more option slot, and the price of trying.
class SlotAddProbData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0; // the OptionSlotNum that it reaches
    // The chances from 0 to 1, in the order of GradeUtil::SupportedItemGrades.
    std::vector<float> probs = std::vector<float>(GradeUtil::SupportedItemGradeCount);
    int32_t costGold = 0;

    int32_t getCostGold() const { return costGold; }
    float getSlotAddProb(GradeType grade) const { return GradeUtil::GetValue(probs, grade); }

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class SlotAddProbTable : public DataTable<SlotAddProbData, int32_t> {
public:
    // The chance that an expansion item gives an item of that grade one more slot, at most 1.
    float CalcSlotAddSuccessProb(OptionSlotNum curSlotNum, ItemType slotAddItemType, GradeType grade) const;
};

} // namespace game

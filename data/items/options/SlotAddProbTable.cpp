/*
 * Reads the rows that rate and price the gain of one more option slot. The chance of an attempt is
 * the product of the expansion item's own value and the row's chance for the grade.
 */
#include "data/items/options/SlotAddProbTable.h"

#include <algorithm>

#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SlotAddProbData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    for (float& prob : probs) c(prob);
    c(costGold);
    return true;
}

void SlotAddProbData::sync(ISynchronizer& s) {
    s.sync("id", id);
    for (float& prob : probs) s.sync("probs", prob);
    s.sync("costGold", costGold);
}

float SlotAddProbTable::CalcSlotAddSuccessProb(OptionSlotNum curSlotNum, ItemType slotAddItemType,
                                               GradeType grade) const {
    if (curSlotNum >= OptionSlotNum::Num4) return 0;
    // An item at Num2 reads the row of Num3.
    const SlotAddProbData* const row = Get(static_cast<int32_t>(curSlotNum) + 1);
    const ItemData* const item = Data::GetItemData(slotAddItemType);
    if (!row || !item || item->kindType != ItemKindType::SlotExpand) return 0;
    // A value of 2 and a chance of 0.6 make 1.2, cut to 1.
    return std::min(item->exp.val * row->getSlotAddProb(grade), 1.0f);
}

} // namespace game

/*
 * Reads recipes that remake an item, lists them in the table's order and works out what the remade
 * item keeps. The result columns are read without their sign, and calcType then decides whether
 * they are taken off the source item's values or replace them.
 */
#include "data/craft/SpecialCraftTable.h"

#include "core/math/MathHelper.h"
#include "data/csv/CSVCells.h"
#include "records/team/items/ItemSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SpecialCraftData::cells(CSVCells& c) {
    c(craftId);
    c(resultItemType);
    // No result item means no recipe, so the remaining columns are not read.
    if (resultItemType == ItemType::None) return false;
    c(successProb);
    c(priceType, RewardType::Gold);
    c(price);
    c(resItemId);
    c(reqMin_strengthen);
    c(reqMin_tier);
    c(reqMin_slot);
    c(calcType);
    for (int32_t* const result : {&result_strengthen, &result_tier, &result_slot}) {
        c(*result);
        // Dropping the sign lets a table say -2 or 2 for the same reduction, and keeps
        // GetResultValue from ever raising a value by subtracting a negative one. Writing leaves
        // the field as it is.
        if (c.reading()) *result = MathHelper::Abs(*result);
    }
    c(inheritOptions);
    c.multi(resMaterials, SpecialCraftMaterial::MaxCount);
    return true;
}

void SpecialCraftData::sync(ISynchronizer& s) {
    s.sync("craftId", craftId);
    s.syncenum("resultItemType", resultItemType);
    s.sync("successProb", successProb);
    s.syncenum("priceType", priceType);
    s.sync("price", price);
    s.syncenum("resItemId", resItemId);
    s.sync("reqMin_strengthen", reqMin_strengthen);
    s.sync("reqMin_tier", reqMin_tier);
    s.sync("reqMin_slot", reqMin_slot);
    s.syncenum("calcType", calcType);
    s.sync("result_strengthen", result_strengthen);
    s.sync("result_tier", result_tier);
    s.sync("result_slot", result_slot);
    s.sync("inheritOptions", inheritOptions);
    s.sync("resMaterials", resMaterials);
}

SpecialCraftData::ResultValue SpecialCraftData::GetResultValue(const ItemSchema& targetItem) const {
    const auto result = [&](int32_t source, int32_t operand) {
        if (calcType == ResultCalcType::Replace) return operand;
        // Strengthen 7 with an operand of 3 leaves 4, and with an operand of 10 it stops at 0.
        // Replace would give 3 or 10, whatever the item had.
        return MathHelper::Clamp(source - operand, 0, source);
    };
    return {result(targetItem.strengthen, result_strengthen), result(targetItem.tier, result_tier),
            result(targetItem.optionSlotGrade, result_slot), inheritOptions};
}

void SpecialCraftTable::OnPostLoadData(bool) {
    // The list is rebuilt from scratch, so a reload neither doubles recipes nor keeps pointers to
    // earlier rows.
    list_.clear();
    for (const SpecialCraftData* recipe : GetAll()) list_.push_back(recipe);
}

} // namespace game

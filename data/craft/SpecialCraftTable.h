#pragma once

#include <cstdint>
#include <vector>

#include "core/generic/Enum.h"
#include "data/craft/CraftMaterial.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/rewards/RewardType.h"

namespace game {

class ItemSchema;

using SpecialCraftMaterial = CraftMaterial;

// A recipe that remakes an item of the character into one of another kind.
class SpecialCraftData : public CSVTableData, public IData<int32_t> {
public:
    GAME_NESTED_ENUM(ResultCalcType, Subtract, Replace)

    struct ResultValue {
        int32_t strengthen, tier, optionSlotGrade;
        bool inheritOptions;

        bool operator==(const ResultValue&) const = default;
    };

    int32_t craftId = 0;
    ItemType resultItemType = ItemType::None;
    float successProb = 0; // from 0 to 1
    RewardType priceType = RewardType::Gold;
    int32_t price = 0;
    // The item that it takes, and what that must have at least: 0 asks for nothing.
    ItemType resItemId = ItemType::None;
    int32_t reqMin_strengthen = 0;
    int32_t reqMin_tier = 0;
    int32_t reqMin_slot = 0; // a number of option slots
    // What the result has: so much less than that item, or just so much. Never negative.
    ResultCalcType calcType = ResultCalcType::Subtract;
    int32_t result_strengthen = 0;
    int32_t result_tier = 0;
    int32_t result_slot = 0; // an option slot grade
    bool inheritOptions = false;
    std::vector<SpecialCraftMaterial> resMaterials; // besides the item

    // What the recipe makes of an item.
    ResultValue GetResultValue(const ItemSchema& targetItem) const;

    int32_t GetId() const override { return craftId; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class SpecialCraftTable : public DataTable<SpecialCraftData, int32_t> {
public:
    // In the table's order.
    const std::vector<const SpecialCraftData*>& GetList() const { return list_; }

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::vector<const SpecialCraftData*> list_;
};

} // namespace game

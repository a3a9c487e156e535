#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/values/Amount.h"
#include "core/values/Color.h"
#include "data/abilities/MonsterAbilityType.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"

namespace game {

class ItemSchemaBase;

// One option that equipment can have: a bonus to an ability.
class ItemOptionListData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    ItemType itemId = ItemType::None; // the stone that gives it
    MonsterAbilityType abilType = MonsterAbilityType::None;
    Amount value;
    int32_t grade = 0;
    int32_t gradeColor = 0; // see getColor
    float probability = 0;  // its weight among those of the stone

    // The colour of its text. The index does not matter.
    Color getColor(int32_t idx = 0) const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// The options that one stone can give, in the order of the table.
class ItemOptionListUnit {
public:
    ItemType curItemType = ItemType::None;
    std::vector<const ItemOptionListData*> apDataList;
    std::vector<float> apProbabilityList; // their weights

    void insertNewData(const ItemOptionListData& newData);
    const std::vector<const ItemOptionListData*>& getItemOptionListData() const { return apDataList; }
    // Draws one by weight, which nobody has to repeat. Null when none has a weight.
    const ItemOptionListData* getItemOptionDataByRandom() const;
};

class ItemOptionListTable : public DataTable<ItemOptionListData, int32_t> {
public:
    void OnPostLoadData(bool loadFromTable) override;

    // What a stone can give, absent for one without options; and one of these, drawn by weight, or null.
    List<const ItemOptionListData*> GetItemOptionListUnit(ItemType resItemId) const;
    const ItemOptionListData* getItemOptionDataByRandom(ItemType resItemId) const;

    // What an option does. No ability for an id without a row.
    void getBuff(int32_t option, MonsterAbilityType& type, Amount& amount) const;
    // 0 for an id without a row.
    int32_t getGrade(int32_t option) const;
    // Of all options of an item.
    int32_t getGradeTotal(const ItemSchemaBase& item) const;
    // White for an id without a row.
    Color getOptionColor(int32_t option) const;

private:
    Dictionary<ItemType, ItemOptionListUnit> itemDic_;
};

} // namespace game

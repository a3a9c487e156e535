/*
 * Holds the options that items can get, and draws one at random by its weight. After loading,
 * OnPostLoadData() sorts the rows into one unit per item, and the questions about an item go to
 * its unit. Questions about a single option go to its row by id instead. An option without a row
 * is harmless: it has grade 0, no ability and the colour white.
 */
#include "data/items/options/ItemOptionListTable.h"

#include "core/random/RandomSelector.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/growth/ItemUpgradeTable.h"
#include "records/team/items/ItemSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemOptionListData::cells(CSVCells& c) {
    c(id);
    if (id == 0) return false;
    c(itemId);
    c(abilType);
    c(value, Amount::ZeroPoint);
    c(grade);
    c(gradeColor);
    c(probability);
    return true;
}

void ItemOptionListData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.syncenum("itemId", itemId);
    s.syncenum("abilType", abilType);
    s.sync("value", value);
    s.sync("grade", grade);
    s.sync("gradeColor", gradeColor);
    s.sync("probability", probability);
}

Color ItemOptionListData::getColor(int32_t /*idx*/) const {
    const ItemUpgradeTable* const upgrades = Data::GetTable<ItemUpgradeTable>();
    // The colour comes from the shared upgrade settings, with gradeColor as the index; the
    // parameter plays no part.
    return upgrades ? upgrades->getOptionColor(gradeColor) : Color{1, 1, 1, 1};
}

// Both lists must grow together, since an index drawn from the weights is used for the rows. The
// unit keeps a pointer and no copy, so the row has to outlive it.
void ItemOptionListUnit::insertNewData(const ItemOptionListData& newData) {
    curItemType = newData.itemId;
    apDataList.push_back(&newData);
    apProbabilityList.push_back(newData.probability);
}

const ItemOptionListData* ItemOptionListUnit::getItemOptionDataByRandom() const {
    const int32_t index = RandomSelector::select(apProbabilityList);
    // A negative index means that nothing could be drawn, and callers get null.
    return index < 0 ? nullptr : apDataList[index];
}

void ItemOptionListTable::OnPostLoadData(bool loadFromTable) {
    // Emptied first, since insertNewData() only appends: a second load would otherwise list
    // options twice and keep pointers to earlier rows.
    itemDic_.clear();
    DataTable::OnPostLoadData(loadFromTable);
    for (const ItemOptionListData* option : GetAll()) itemDic_[option->itemId].insertNewData(*option);
}

List<const ItemOptionListData*> ItemOptionListTable::GetItemOptionListUnit(ItemType resItemId) const {
    const ItemOptionListUnit* const unit = itemDic_.find(resItemId);
    // An item without options gives an empty list, so callers can loop over it without a test.
    return unit ? List<const ItemOptionListData*>(unit->apDataList) : List<const ItemOptionListData*>();
}

const ItemOptionListData* ItemOptionListTable::getItemOptionDataByRandom(ItemType resItemId) const {
    const ItemOptionListUnit* const unit = itemDic_.find(resItemId);
    return unit ? unit->getItemOptionDataByRandom() : nullptr;
}

int32_t ItemOptionListTable::getGrade(int32_t option) const {
    const ItemOptionListData* const row = Get(option);
    return row ? row->grade : 0;
}

Color ItemOptionListTable::getOptionColor(int32_t option) const {
    const ItemOptionListData* const row = Get(option);
    return row ? row->getColor() : Color{1, 1, 1, 1};
}

int32_t ItemOptionListTable::getGradeTotal(const ItemSchemaBase& item) const {
    // Empty slots need no special case, as an id without a row adds 0: grades 2 and 3 beside two
    // such slots make 5.
    return getGrade(item.option0) + getGrade(item.option1) + getGrade(item.option2) + getGrade(item.option3);
}

// Both results are set in every case, so nothing that the caller had in them before survives an
// unknown option.
void ItemOptionListTable::getBuff(int32_t option, MonsterAbilityType& type, Amount& amount) const {
    const ItemOptionListData* const row = Get(option);
    type = row ? row->abilType : MonsterAbilityType::None;
    amount = row ? row->value : Amount();
}

} // namespace game

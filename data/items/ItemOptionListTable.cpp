/*
 * Reads the options of equipment from table rows, synchronizes them and looks up the bonus behind
 * an option id.
 */
#include "data/items/ItemOptionListTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ItemOptionListData::cells(CSVCells& c) {
    c(id);
    // Id 0 marks a row without an option, so the other cells are not read.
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

void ItemOptionListTable::getBuff(int32_t option, MonsterAbilityType& type, Amount& amount) const {
    const ItemOptionListData* const row = Get(option);
    // Both outputs are written even without a row, so a caller's old values do not remain.
    type = row ? row->abilType : MonsterAbilityType::None;
    amount = row ? row->value : Amount();
}

} // namespace game

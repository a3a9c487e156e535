#include "client/upgrade/options/ItemOptionGrid.h"

#include "client/ui/windows/Window.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "data/items/options/ItemOptionListTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

AUTHORED(ItemOptionElem, Component, icon, tmp_type, tmp_val)
AUTHORED(ItemOptionGrid, Component, rows<ItemOptionElem>(grid))

void ItemOptionElem::Set(const RaceType& raceType, int32_t option) {
    MonsterAbilityType type{};
    Amount amount;
    Data::LoadedTable<ItemOptionListTable>().getBuff(option, type, amount);
    tmp_type->setText(MonsterDescTool::BuildAbilityTypeName(raceType, type));
    tmp_val->setText(MonsterDescTool::BuildAmount(amount));
    MonsterDescTool::setAbilityIcon(icon, type);
}

void ItemOptionGrid::Set(const RaceType& raceType, const ItemSchemaBase& item) {
    std::vector<int32_t> options;
    for (int32_t slot = 0; slot < ItemSchemaBase::MaxTotalSlotCount; ++slot) {
        if (item.GetOption(slot) != 0) options.push_back(item.GetOption(slot));
    }
    grid->SetData2<ItemOptionElem>(
        options, [raceType](int32_t option, ItemOptionElem& elem, bool) { elem.Set(raceType, option); });
}

} // namespace game

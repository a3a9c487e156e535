/*
 * Draws the options of an item as lines with an icon, an ability name and an amount.
 * ItemOptionWidget has a fixed set of lines, one for a slot, and can also show free slots, while
 * ItemOptionGrid lists just the options that are set. Both hand an option id to ItemOptionElem,
 * which looks up the row and keeps the id for later use.
 */
#include "client/upgrade/options/ItemOptionGrid.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

using EngineHelper::setActive;

AUTHORED(ItemOptionElem, Component, icon, tmp_type, tmp_val, optional(eff), optional(empty),
         optional(deleteBtn))
AUTHORED(ItemOptionWidget, Component, options, showEmptySlot)
AUTHORED(ItemOptionGrid, Component, rows<ItemOptionElem>(grid))

void ItemOptionElem::Set(const RaceType& raceType, int32_t option) {
    option_ = option;
    const ItemOptionListData* const row = Data::LoadedTable<ItemOptionListTable>().Get(option);
    // An id without a row still fills the line, with the ability type None and an empty amount.
    const MonsterAbilityType type = row ? row->abilType : MonsterAbilityType::None;
    tmp_type->setText(MonsterDescTool::BuildAbilityTypeName(raceType, type));
    tmp_val->setText(row ? MonsterDescTool::BuildAmount(row->value) : "");
    setActive(icon, true);
    MonsterDescTool::setAbilityIcon(icon, type);
    setActive(deleteBtn, true);
}

void ItemOptionElem::Clear() {
    option_ = 0;
    tmp_type->setText("");
    tmp_val->setText("");
    setActive(icon, false);
    setActive(deleteBtn, false);
    SetEnableEff(false);
}

void ItemOptionElem::SetEnableEff(bool on) {
    setActive(eff, on);
}

void ItemOptionWidget::Set(const RaceType& raceType, const ItemSchemaBase& item) {
    const int32_t slots = Data::LoadedTable<ItemUpgradeTable>().getMaxOptionNum(item.optionSlotGrade);
    for (int32_t slot = 0; slot < std::ssize(options); ++slot) {
        ItemOptionElem& line = *options[slot];
        const int32_t option = item.GetOption(slot);
        // With 3 slots allowed and options in slots 0 and 1, slot 2 shows as free and slot 3 is
        // hidden. An option that is set is shown even beyond the allowed number.
        const bool isFree = option == 0 && slot < slots && showEmptySlot;
        setActive(line.empty, isFree);
        setActive(&line, option != 0 || isFree);
        option != 0 ? line.Set(raceType, option) : line.Clear();
    }
}

void ItemOptionWidget::ClearEffect() {
    for (const auto& each : options) each->SetEnableEff(false);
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

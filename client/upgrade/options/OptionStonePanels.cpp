/*
 * Shows what an option stone can add, taken from its list in ItemOptionListTable: one panel sums
 * it up in a single ability line, the other lists the options with their chances. Both leave their
 * grid as it was if the stone has no options.
 */
#include "client/upgrade/options/OptionStonePanels.h"

#include <numeric>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/options/ItemOptionListTable.h"

namespace game {

AUTHORED(GetAbilityWidget, Component, rows<ItemAbilityWidgetElem>(grid))
AUTHORED(ItemOptionStoneRateElem, Component, tmp_type, tmp_prob, tmp_val)
AUTHORED(ItemOptionStoneRateWindow, WidgetBase, rows<ItemOptionStoneRateElem>(probGridNormal))

void GetAbilityWidget::SetItem(ItemType type, const RaceType& raceType) {
    // This is a copy, because entries are erased below and the list in the table must stay whole.
    ItemAbilityWidgetElem::Options options =
        *Data::LoadedTable<ItemOptionListTable>().GetItemOptionListUnit(type);
    if (options.empty()) return;
    const ItemOptionListData& first = *options.front();
    const auto others = std::erase_if(options, [&](const ItemOptionListData* each) {
        return each->abilType != first.abilType || each->value.type != first.value.type;
    });
    // Options that differ from the first in ability or value type are gone by now. If just the
    // first is left of several, the list is emptied; a stone that had a single option from the
    // start keeps it.
    if (others > 0 && options.size() == 1) options.clear(); // no span
    const ItemAbilityWidget::AbilityData line{first.abilType, first.value.type, first.value.val,
                                              first.value.val};
    grid->SetData2<ItemAbilityWidgetElem>(std::vector{line},
                                          [=](const auto& each, ItemAbilityWidgetElem& elem, bool) {
                                              elem.Set(each, false, false, raceType, options);
                                          });
}

void ItemOptionStoneRateWindow::DoInvalidate() {
    const auto options = Data::LoadedTable<ItemOptionListTable>().GetItemOptionListUnit(stone);
    if (options->empty()) return;
    // The probabilities are weights, not percentages: 1, 1 and 2 add up to 4 and show as 25, 25
    // and 50. A total of 0 shows 0 and avoids the division.
    const float total = std::accumulate(options->begin(), options->end(), 0.f,
                                        [](float sum, const auto* each) { return sum + each->probability; });
    probGridNormal->SetData2<ItemOptionStoneRateElem>(
        *options, [=](const ItemOptionListData* each, ItemOptionStoneRateElem& elem, bool) {
            elem.tmp_type->setText(MonsterDescTool::BuildAbilityTypeName(mine().raceType(), each->abilType));
            elem.tmp_val->setText(each->value.ToString());
            elem.tmp_prob->setText(GUIHelper::buildFloat(total > 0 ? each->probability / total * 100 : 0, 3) +
                                   "%");
        });
}

} // namespace game

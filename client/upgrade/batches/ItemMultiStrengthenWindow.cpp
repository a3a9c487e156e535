/*
 * Lets the player choose a stone and a target level, and offers the items that can take this
 * stone. A chosen level tab sets targetStrengthen and calls onChanged, after which isBelowTarget
 * compares with the new level. SendRequest sends no message of its own: it hands items, stone and
 * level to ItemMultiStrengthenResultWindow.
 */
#include "client/upgrade/batches/ItemMultiStrengthenWindow.h"

#include <algorithm>

#include "client/inventory/bag/InventorySort.h"
#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/batches/ItemMultiStrengthenResultWindow.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(ItemMultiStrengthenWindow, ItemBatchWindow, TargetStrengthenMin, TargetStrengthenMax, strBtns)

std::vector<ItemType> ItemMultiStrengthenWindow::stones() const {
    std::vector<ItemType> types;
    for (const ItemData* const each : Data::LoadedTable<ItemTable>().getStrengthenStonesByStrengthenType(
             EnumUtil<StrengthenType>::GetValues())) {
        if (each->level >= 0) types.push_back(each->id);
    }
    // Stones with an equal sort index keep the order in which the table gave them.
    std::ranges::stable_sort(types, {}, &InventorySort::GetSortIndex);
    return types;
}

void ItemMultiStrengthenWindow::offerTargets() {
    std::vector<std::shared_ptr<TabDataStrengthen>> levels;
    for (int32_t level = TargetStrengthenMin; level <= TargetStrengthenMax; ++level) {
        levels.push_back(std::make_shared<TabDataStrengthen>(level));
    }
    // The first call lifts the initial 0 to the lowest level, while later calls keep the player's
    // choice. The tab index below therefore can't be negative: with a minimum of 1, level 7 is tab
    // 6.
    targetStrengthen = std::max(targetStrengthen, TargetStrengthenMin);
    const auto chosen = [this](const std::shared_ptr<TabDataStrengthen>& tab) {
        targetStrengthen = tab->strengthen;
        onChanged();
    };
    strBtns->init<TabDataStrengthen>(chosen, targetStrengthen - TargetStrengthenMin, levels);
}

bool ItemMultiStrengthenWindow::FilterItem(const ItemSchema& item) const {
    const ItemData* const data = item.data();
    // The data pointer is tested first because the stone check is called through it.
    return data && data->IsValidStrengthenStone(Data::GetItemData(stone())) &&
           !item.GetFlag(ItemFlag::Locked, false) && !item.unidentified() && !item.noStrengthen() &&
           !item.broken();
}
bool ItemMultiStrengthenWindow::isBelowTarget(const ItemSchema& item) const {
    return item.strengthen < targetStrengthen;
}

void ItemMultiStrengthenWindow::offerButton(const Items& chosen) {
    GUIHelper::SetInteractable(Btn_Confirm, !chosen.empty());
}

void ItemMultiStrengthenWindow::SendRequest(const Items& items) {
    ItemMultiStrengthenResultWindow::ShowWnd(items, stone(), targetStrengthen);
}

} // namespace game

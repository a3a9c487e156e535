/*
 * Adds two tabs to the batch page, one for each method of identifying. The chosen tab decides
 * which tickets are shown, which items are offered and what they cost, so a change of tab goes
 * through onChanged and all of it is worked out anew. Confirming only opens the result window,
 * which sends the request.
 */
#include "client/upgrade/batches/ItemMultiIdentifyWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "client/upgrade/batches/ItemMultiIdentifyResultWindow.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Improvement.h"

namespace game {

AUTHORED(ItemMultiIdentifyWindow, ItemBatchWindow, Tab_Normal, Tab_HighClass)

void ItemMultiIdentifyWindow::Show(bool show) {
    // The method has to be settled first, because the base class fills its grids by it.
    if (show) chooseMethod(getParam<const ItemData*>());
    ItemBatchWindow::Show(show);
}

// Selects the method that the ticket pays for. Without a ticket the present one stays.
void ItemMultiIdentifyWindow::chooseMethod(const ItemData* ticket) {
    if (tabs.tabs.empty()) {
        tabs.init({Tab_Normal, Tab_HighClass});
        tabs.setSelected(Tab_Normal);
        // Attached after the first tab is selected, so that this selection does not call
        // onChanged.
        tabs.OnTabChanged = [this](TabMenu&) { onChanged(); };
    }
    if (!ticket) return;
    const auto& better = Data::LoadedTable<ItemUpgradeTable>().GetIdentifyCostType(true);
    const bool isBetter = std::ranges::find(better, ticket->id) != better.end();
    tabs.setSelected(isBetter ? Tab_HighClass : Tab_Normal);
}

std::vector<ItemType> ItemMultiIdentifyWindow::stones() const {
    return Data::LoadedTable<ItemUpgradeTable>().GetIdentifyCostType(UseHighClass());
}

bool ItemMultiIdentifyWindow::FilterItem(const ItemSchema& item) const {
    return !item.GetFlag(ItemFlag::Locked, false) && Improvement::identifyCost(item, UseHighClass()) > 0;
}

// The tickets are only shown: there is nothing to choose.
void ItemMultiIdentifyWindow::DoInvalidate() {
    // The tickets differ by tab, so the grid is filled again at each redraw, before the base class
    // draws it.
    stoneGrid->Init(stones(), this);
    ItemBatchWindow::DoInvalidate();
}

// Costs differ by item, so they are added up: items at 1 and 3 need 4 tickets. All kinds that the
// method takes count together. The way to the shop leads to the first kind, so the list must not
// be empty.
void ItemMultiIdentifyWindow::offerButton(const Items& chosen) {
    int32_t needed = 0;
    for (const auto& each : chosen) needed += Improvement::identifyCost(*each, UseHighClass());
    const auto tickets = stones();
    int64_t owned = 0;
    for (const ItemType each : tickets) owned += mine().inventory.countMaterial(static_cast<int32_t>(each));
    GUIHelper::setRate(reqStoneCount, owned, needed);
    GUIHelper::setInt(price, 0);
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(Btn_Confirm, Checker(needed > 0), Checker(tickets, needed, [tickets] {
                                   return ButtonHandler::OnGoToShop_Material(tickets.front());
                               }));
}

void ItemMultiIdentifyWindow::SendRequest(const Items& items) {
    ItemMultiIdentifyResultWindow::ShowWnd(items, UseHighClass());
}

} // namespace game

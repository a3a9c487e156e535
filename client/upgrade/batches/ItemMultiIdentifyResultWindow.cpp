/*
 * Sends items to be identified and plays the outcome. ShowWnd opens the window, sets the method,
 * draws the count of tickets and sends the request. The answer fills the grid, where each row
 * shows the old item with an effect and, after a delay, the new one.
 */
#include "client/upgrade/batches/ItemMultiIdentifyResultWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/growth/ItemUpgradeTable.h"
#include "messages/growth/IdentifyItem.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(ItemMultiIdentifyResultListItem, ItemBatchListItem, showResultDelay)
AUTHORED(ItemMultiIdentifyResultWindow, WidgetWindow, stoneRemainCount,
         rows<ItemMultiIdentifyResultListItem>(grid), Btn_Close)

void ItemMultiIdentifyResultListItem::Set(const std::shared_ptr<ItemSchema>& item,
                                          const std::shared_ptr<ItemSchema>& result) {
    // Also stops a step still pending in this row, which would otherwise put an earlier result
    // over the new item.
    ItemBatchListItem::Set(item);
    PlayEffect();
    later(showResultDelay, [this, result] { ItemBatchListItem::Set(result); });
}

void ItemMultiIdentifyResultWindow::onCreate() {
    onClick(Btn_Close, [this] { Close(); });
}

void ItemMultiIdentifyResultWindow::ShowWnd(const std::vector<std::shared_ptr<ItemSchema>>& items,
                                            bool useHighClass) {
    auto* const window = WindowManager::open<ItemMultiIdentifyResultWindow>();
    if (!window || !window->isActive()) return;
    // Has to be set before the next two calls, since both the count and the request depend on it.
    window->useHighClass = useHighClass;
    window->DoInvalidate();
    window->SendRequest(items);
}

void ItemMultiIdentifyResultWindow::SendRequest(const std::vector<std::shared_ptr<ItemSchema>>& items) {
    NetMsg::IdentifyItem request;
    request.highclass = useHighClass;
    for (const auto& each : items) request.itemUids.edit().push_back(each->Id);
    const auto answered = [this, items](const NetMsg::IdentifyItem::Result& reply) {
        // The results are copied into the function, so it does not depend on how long the reply
        // lives.
        const auto show = [results = *reply.result](const std::shared_ptr<ItemSchema>& item,
                                                    ItemMultiIdentifyResultListItem& row) {
            // Matched by id, so the order of the results does not matter. Null entries are passed
            // over.
            const auto found =
                std::ranges::find_if(results, [&](const auto& each) { return each && each->Id == item->Id; });
            row.Set(item, found == results.end() ? nullptr : *found);
        };
        grid->SetData<ItemMultiIdentifyResultListItem>(items, show);
    };
    ask(this, request, answered);
}

void ItemMultiIdentifyResultWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    int64_t left = 0;
    // Adds up all kinds of ticket that the method takes: 3 of one and 4 of another show as 7.
    for (const ItemType each : Data::LoadedTable<ItemUpgradeTable>().GetIdentifyCostType(useHighClass)) {
        left += mine().inventory.countMaterial(static_cast<int32_t>(each));
    }
    GUIHelper::setInt(stoneRemainCount, left, true);
}

} // namespace game

/*
 * Sends the chosen items with one stone type to be regraded, then puts what the reply names in
 * their place in the selection. The wanted grade filters twice: FilterItem demands that the item
 * has a variant of that grade, and isBelowTarget compares its present grade with it.
 */
#include "client/upgrade/batches/ItemRegradeWindow.h"

#include <algorithm>

#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/growth/IdentifyItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Improvement.h"

namespace game {

AUTHORED(ItemRegradeWindow, ItemBatchWindow, TargetGradeMin, TargetGradeMax, restoreBtns)

void ItemRegradeWindow::offerTargets() {
    restoreBtns->init<TabDataGrade>([this](const auto& tab) { OnTargetGradeChanged(*tab); }, 0,
                                    TabDataGrade::getGradesRange(TargetGradeMin, TargetGradeMax));
}
void ItemRegradeWindow::OnTargetGradeChanged(const TabDataGrade& tab) {
    targetGrade = tab.grade;
    onChanged();
}

bool ItemRegradeWindow::FilterItem(const ItemSchema& item) const {
    return Improvement::canRegrade(item) && Improvement::variantOf(item, targetGrade);
}
bool ItemRegradeWindow::isBelowTarget(const ItemSchema& item) const {
    return item.data()->grade < targetGrade;
}

void ItemRegradeWindow::SendRequest(const Items& items) {
    NetMsg::RegradeItem request;
    request.stoneType = stone();
    request.itemUids = idsOf(items);
    ask(this, request, [this, items](const NetMsg::RegradeItem::Result& reply) {
        // Here now takes each item of the reply that the inventory still finds, and better only
        // those whose type has changed.
        Items now, better;
        for (const auto& each : *reply.results) { // a server may give them new ids
            const auto item = each ? mine().inventory.findItem(each->Id) : nullptr;
            if (!item) continue;
            now.push_back(item);
            const auto isIt = [&](const auto& before) { return before->Id == item->Id; };
            const auto isLikeIt = [&](const auto& before) { return before->type == item->type; };
            const auto before = std::ranges::find_if(items, isIt);
            // An item that kept its id is compared with itself as it was. If item 5 comes back as
            // item 9, no earlier one has that id, so it counts as unchanged when any of the items
            // sent had its type.
            const bool isAsBefore =
                before == items.end() ? std::ranges::any_of(items, isLikeIt) : isLikeIt(*before);
            if (!isAsBefore) better.push_back(item);
        }
        // The old ids go first, since an item that kept its id would otherwise be added and then
        // removed again.
        for (const auto& each : items) itemSelectGrid->RemoveSelected(each->Id);
        itemSelectGrid->AddSelecteds(*idsOf(now));
        celebrate(now, better);
    });
}

} // namespace game

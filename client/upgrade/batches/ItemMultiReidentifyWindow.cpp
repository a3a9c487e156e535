/*
 * Draws item tiers anew, for one stone each, until they reach the tier chosen in the tabs. The
 * page supplies the target, the filter and the request; the base class drops finished items when
 * it redraws after a reply.
 */
#include "client/upgrade/batches/ItemMultiReidentifyWindow.h"

#include <algorithm>

#include "client/ui/tabs/ItemTabs.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemTierTable.h"
#include "messages/growth/IdentifyItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Improvement.h"

namespace game {

AUTHORED(ItemMultiReidentifyWindow, ItemBatchWindow, tierBtns)

void ItemMultiReidentifyWindow::offerTargets() {
    std::vector<std::shared_ptr<TabDataTier>> tiers;
    for (int32_t tier = 1; tier <= ItemTierTable::MaxTier; ++tier) {
        tiers.push_back(std::make_shared<TabDataTier>(tier));
    }
    const auto chosen = [this](const std::shared_ptr<TabDataTier>& tab) {
        tierFilter = tab->tier;
        onChanged();
    };
    // Tiers count from 1 and tabs from 0, so a wanted tier of 10 selects the tab with index 9.
    tierBtns->init<TabDataTier>(chosen, tierFilter - 1, tiers);
}

bool ItemMultiReidentifyWindow::FilterItem(const ItemSchema& item) const {
    return Improvement::canReidentify(item);
}
bool ItemMultiReidentifyWindow::isBelowTarget(const ItemSchema& item) const {
    return item.tier < tierFilter;
}
void ItemMultiReidentifyWindow::sort(Items& items) const {
    std::ranges::stable_sort(items, {}, &ItemSchema::tier);
}

void ItemMultiReidentifyWindow::offerButton(const Items& chosen) {
    offerForStones(chosen, true);
}

void ItemMultiReidentifyWindow::SendRequest(const Items& items) {
    NetMsg::ReidentifyItem request;
    request.stoneType = stone();
    request.itemUids = idsOf(items);
    // Each item that was sent gets the effect, whatever its new tier. The reply is not read here;
    // reidentified() puts its items into the bag.
    ask(this, request, [this, items](const NetMsg::ReidentifyItem::Result&) { celebrate(items, items); });
}

} // namespace game

/*
 * Shows what a try on each chosen item costs in stones and gold, and sends the items off with the
 * chosen stone. SendRequest checks the stones again before anything goes out, and celebrates once
 * the reply is there.
 */
#include "client/upgrade/batches/ItemSlotAddWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "messages/growth/ItemOptions.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Improvement.h"

namespace game {

AUTHORED(ItemSlotAddWindow, ItemBatchWindow)

bool ItemSlotAddWindow::FilterItem(const ItemSchema& item) const {
    return Improvement::canAddSlot(item);
}
bool ItemSlotAddWindow::isBelowTarget(const ItemSchema& item) const {
    return item.optionSlotGrade < Improvement::MaxSlotGrade;
}

void ItemSlotAddWindow::offerButton(const Items& chosen) {
    const auto needed = static_cast<int32_t>(chosen.size());
    // Stones beyond MaxSelectCount aren't counted. With a maximum of 15, 40 stones and 6 items
    // give 15/6, while 4 stones and 6 items give 4/6 with the 4 in red.
    const int32_t usable = std::min(stoneCount(), MaxSelectCount);
    const std::string owned = usable < needed ? format("<color=#ff0000>{0}</color>", usable) : toText(usable);
    GUIHelper::setText(reqStoneCount, format("{0}/{1}", owned, needed));
    int64_t gold = 0;
    for (const auto& each : chosen) gold += Improvement::slotPrice(*each);
    GUIHelper::setLong(price, gold, true);
}

void ItemSlotAddWindow::SendRequest(const Items& items) {
    if (stone() == ItemType::None) return Toast::ShowMsg(Toast::Key("slotadd.nomaterial"));
    if (stoneCount() < static_cast<int32_t>(items.size())) {
        return Toast::ShowMsg(Toast::Key("slotadd.notenoughmaterial"));
    }
    NetMsg::ItemSlotAdds request;
    request.sloatAddMaterialType = static_cast<int32_t>(stone());
    request.itemIds = idsOf(items);
    // Started before the request and ended in both the answer and the error handler, so that
    // neither outcome leaves it on.
    showTry(true);
    const auto answered = [this, items](const NetMsg::ItemSlotAdds::Result& reply) {
        Items better;
        for (const auto& each : *reply.results) {
            // A result without an item adds nothing to better, but celebrate still gets all the
            // items that were sent.
            if (each && each->item) better.push_back(mine().inventory.findItem(each->item->Id));
        }
        showTry(false);
        celebrate(items, better);
    };
    ask(this, request, answered, [this](const ReqError&) { showTry(false); });
}

} // namespace game

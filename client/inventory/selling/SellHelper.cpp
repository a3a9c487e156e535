/*
 * Collects which kinds of precious things are in a sale and asks the player to confirm if there
 * are any. CheckSpecialItems fills four checkers from the items and passes them on to
 * CheckSellingSpecialItem, which names those that were found.
 */
#include "client/inventory/selling/SellHelper.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"

namespace game {

std::string SellHelper::Checker::GetDispTitle() const {
    return LocalStringMgr::getString("messagewindow", text);
}

void SellHelper::CheckSellingSpecialItem(std::function<void()> callback, const std::string& sellconfirmmsg,
                                         const std::vector<Checker>& checkers) {
    std::string titles;
    for (const Checker& each : checkers) {
        // Two found kinds give "A, B"; the comma is left out before the first one.
        if (each.val) titles += (titles.empty() ? "" : ", ") + each.GetDispTitle();
    }
    MessageWindow::ShowConfirmWindowIf(!titles.empty(), sellconfirmmsg, std::move(callback), {titles});
}

void SellHelper::CheckSpecialItems(std::function<void()> callback, const std::string& confirmmsg,
                                   const std::vector<std::shared_ptr<ItemSchema>>& items) {
    Checker great{"sellspecialitem.rs"}, slots{"sellspecialitem.slot4"}, strong{"sellspecialitem.str10"},
        fine{"sellspecialitem.tier10"};
    for (const auto& item : items) {
        // SetFound only ever adds, so one precious item is enough and plain ones after it don't
        // undo it. An item without data can still count by its slots, strength or tier.
        great.SetFound(item->data() && item->data()->grade >= GradeType::RS);
        slots.SetFound(item->optionSlotGrade >= 3);
        strong.SetFound(item->strengthen >= 10);
        fine.SetFound(item->tier >= 10);
    }
    CheckSellingSpecialItem(std::move(callback), confirmmsg, {great, slots, strong, fine});
}

} // namespace game

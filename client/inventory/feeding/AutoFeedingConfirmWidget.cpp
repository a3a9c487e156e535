/*
 * Asks for a confirmation of automatic feeding and shows the items concerned. Set keeps the
 * setting and the callback until the button is clicked; the click hands the setting back unchanged
 * and closes the widget.
 */
#include "client/inventory/feeding/AutoFeedingConfirmWidget.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(AutoFeedingConfirmWidget, WidgetBase, rows<ItemIconWidget>(itemGrid), Btn_Confirm)

void AutoFeedingConfirmWidget::onCreate() {
    onClick(Btn_Confirm, [this] {
        // The callback may be empty, and then the click only closes. It runs before Close, while
        // the widget is still open.
        if (callback_) callback_(setting_);
        Close();
    });
}

void AutoFeedingConfirmWidget::Set(const AutoFeedSetting& setting, const Items& itemsToFeed,
                                   Callback callback) {
    setting_ = setting;
    callback_ = std::move(callback);
    items_ = itemsToFeed;
    itemGrid->SetData2<ItemIconWidget>(
        items_, [](const auto& item, ItemIconWidget& icon, bool force) { icon.Set(item, force); });
}

} // namespace game

/*
 * Opens the filter for its purpose, and is lit while the saved one is not empty. That is read
 * again when the tab is enabled and when the filter closes.
 */
#include "client/inventory/filter/ItemFilterTab.h"

#include "client/inventory/filter/ItemFilterOptionWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ItemFilterTab, TabMenu, widgetType, lock)

void ItemFilterTab::showState() {
    setSelected(!ItemFilter::saved(widgetType).empty());
}

void ItemFilterTab::onEnable() {
    showState();
}

void ItemFilterTab::OnClick() {
    if (lock != ContentLockType::None && ContentLocks::get().isLock(lock, true)) return;
    ItemFilterOptionWidget* const filter = filterWidget_.Get(true);
    if (!filter) return;
    // Must precede Show, as the widget loads the saved filter by this type when enabled.
    filter->widgetType = widgetType;
    filter->containAction = [this, filter] {
        filter->Close();
        if (containAction) containAction();
    };
    const auto closed = [self = Ref(this)] {
        // The tab may be gone by then.
        if (self) self->showState();
    };
    Modal::instance()->Show(*filter->object(), object(), closed, true);
}

} // namespace game

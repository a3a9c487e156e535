/*
 * Lists unidentified items in a picker and opens the tapped one in a detail window, which has this
 * list redrawn when it closes.
 */
#include "client/upgrade/identify/ItemIdentifyWindow.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ItemIdentifyWindow, WidgetWindow, itemSelect, detailWindowPivot)

void ItemIdentifyWindow::Show(bool show) {
    if (show) {
        // Details left open from an earlier showing are hidden before the list starts anew.
        detailWindow()->Show(false);
        itemSelect->SetHandler(itemSelect->Tab_Equip, this, {}, false);
    }
    WidgetWindow::Show(show);
}

void ItemIdentifyWindow::onSelected(const std::shared_ptr<ItemSchema>& item) {
    detailWindow()->showGrade = true;
    detailWindow()->onClosed = [this] { Invalidate(); };
    detailWindow()->ShowRow(item);
    Invalidate();
}

void ItemIdentifyWindow::DoInvalidate() {
    if (detailWindow()->isActive()) detailWindow()->DoInvalidate();
    itemSelect->DoInvalidate();
}

} // namespace game

/*
 * Joins the crest board with the two lists of what it gives, one of them visible at a time by tab.
 * Taps on the board, tab changes and inventory changes all end in DoInvalidate, which refreshes
 * the three parts together.
 */
#include "client/collections/crests/CrestWindow.h"

#include "client/collections/crests/CrestBuffListWidget.h"
#include "client/collections/crests/CrestSlotsWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(CrestWindow, WidgetWindow, Tab_BingoBuff, Tab_JewelBuff, list, buffList, bingoBuffList)

void CrestWindow::onCreate() {
    tabs_.init({Tab_JewelBuff, Tab_BingoBuff});
    // Selected before the callback is set, so this first choice does not refresh the window from
    // within onCreate.
    tabs_.setSelected(Tab_BingoBuff);
    tabs_.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(tab); };
    list->onSlotClicked = [this] { Invalidate(); };
}

void CrestWindow::onEnable() {
    listen(Session::onModifiedInventory, [this] { Invalidate(); });
}

void CrestWindow::OnTabChanged(TabMenu&) {
    InvalidateNow();
}

void CrestWindow::DoInvalidate() {
    EngineHelper::setActive(buffList, Tab_BingoBuff->selected());
    EngineHelper::setActive(bingoBuffList, Tab_JewelBuff->selected());
    // The hidden list is refreshed too, so both match the board.
    list->DoInvalidate();
    buffList->DoInvalidate();
    bingoBuffList->DoInvalidate();
}

} // namespace game

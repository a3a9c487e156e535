/*
 * Holds the batch pages and shows one of them at a time, with a tab for each kind of work that
 * isn't locked. Show builds the tabs anew at each opening and settles which one is selected; the
 * tab's callback stores that choice in selectedTab and lets OpenWndControl switch the pages.
 */
#include "client/upgrade/batches/ItemTotalWorkWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ItemTotalWorkWindow, WidgetWindow, mainTabs, wndMultiStrengthen, wndMultiIdentify,
         wndMultiReidentify, wndSlotAdd, wndRegrade)

class ItemTotalWorkWindow::TabData : public ITabData {
public:
    const ItemTotalWorkType itemWorkType;

    explicit TabData(ItemTotalWorkType type) : itemWorkType(type) {}
    std::string getText() const override { return textOf("ItemTotalWorkWindow", itemWorkType); }
};

std::vector<ItemBatchWindow*> ItemTotalWorkWindow::pages() const {
    return {wndMultiStrengthen, wndMultiIdentify, wndMultiReidentify, wndSlotAdd, wndRegrade};
}

void ItemTotalWorkWindow::onCreate() {
    for (ItemBatchWindow* const each : pages()) addChildWindow(each); // wherever the template has them
}

bool ItemTotalWorkWindow::checkOpenAble(ItemTotalWorkType type) {
    return !ContentLocks::get().isLock(lockOf(type), true);
}

std::vector<std::shared_ptr<ItemTotalWorkWindow::TabData>> ItemTotalWorkWindow::buildTabs() {
    std::vector<std::shared_ptr<TabData>> tabs;
    for (const ItemTotalWorkType each : EnumUtil<ItemTotalWorkType>::GetValues()) {
        if (checkOpenAble(each)) tabs.push_back(std::make_shared<TabData>(each));
    }
    return tabs;
}

void ItemTotalWorkWindow::Show(bool show) {
    // Closing returns before buildTabs, whose lock checks could otherwise give the player notices.
    if (!show) return WidgetWindow::Show(false);
    const auto tabs = buildTabs();
    if (tabs.empty()) return void(Close());
    if (paramEx.has_value()) {
        selectedTab = getParamEx<ItemTotalWorkType>();
        paramEx.reset(); // the next time it is where the player has left it
        // The page must have its parameter before it is shown, and it is shown only through the
        // selection at the end.
        for (ItemBatchWindow* const each : pages()) {
            if (each->work == selectedTab) each->param = param;
        }
    }
    // The wanted page may be locked by now, in which case the first open one takes its place.
    // There is one, as an empty list has already returned.
    auto tab = std::ranges::find(tabs, selectedTab, &TabData::itemWorkType);
    if (tab == tabs.end()) tab = tabs.begin();
    const auto opened = [this](const std::shared_ptr<TabData>& chosen) {
        selectedTab = chosen->itemWorkType;
        OpenWndControl(selectedTab);
    };
    // No tab is chosen yet: -1 is no valid index, and SetSelected follows once the window itself
    // is shown.
    mainTabs->init<TabData>(opened, -1, tabs);
    WidgetWindow::Show(true);
    mainTabs->SetSelected(*tab);
}

// Hides the other pages first, which then forget their parameters, and shows the selected one.
void ItemTotalWorkWindow::OpenWndControl(ItemTotalWorkType type) {
    // A single loop would show the page before those behind it in the list are hidden: for the
    // second of the five, three could still be open.
    for (ItemBatchWindow* const each : pages()) {
        if (each->work != type) each->Show(false);
    }
    for (ItemBatchWindow* const each : pages()) {
        if (each->work == type) each->Show(true);
    }
}

} // namespace game

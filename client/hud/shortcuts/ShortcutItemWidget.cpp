/*
 * Runs the bar of quick slots: a grid whose cells are pages of buttons, a page number and a panel
 * with the potion sliders. Init hands the grid its data, and until then DoInvalidate does nothing.
 * After that, events on slots, inventory and rewards lead to a redraw, in which the grid fills its
 * cells through Set. The visible page is polled each frame, and buttonAt and UseShortcutItem count
 * their index within that page.
 */
#include "client/hud/shortcuts/ShortcutItemWidget.h"

#include "client/hud/shortcuts/ShortcutManageWindow.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/SmartGrid_Magnetic.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ShortcutItemBtnGroup, Component, several(6, apBtnsList))
AUTHORED(ShortcutItemWidget, WidgetWindow, controlPanel, grid, ctrlBtn, Btn_Arrange, hpPortionRate,
         mpPortionRate, pageNumUI)

ShortcutSlotIdx ShortcutItemBtnGroup::Set(int32_t page) {
    pageNum = page;
    // Pages follow one another without gaps. With six buttons, page 2 covers slots 12 to 17 and
    // returns 18.
    int32_t slot = page * static_cast<int32_t>(apBtnsList.size());
    for (const auto& button : apBtnsList) button->Set(ShortcutSlotIdx{slot++});
    return ShortcutSlotIdx{slot};
}

// --- Its life ---

void ShortcutItemWidget::onCreate() {
    GUIHelper::AddButtonHandler(ctrlBtn, [this] { onClickCtrlOpen(); });
    GUIHelper::AddButtonHandler(Btn_Arrange, [] {
        auto* const window = WindowManager::open<ShortcutManageWindow>();
        if (window) window->initShortcutManage();
    });
    // A moved slider asks for a redraw of the whole bar, which also redraws both sliders.
    potionRates_.bind(*hpPortionRate, *mpPortionRate, [this] { Invalidate(); });
    tempTargetMagetic_ = object()->getInTree<SmartGrid_Magnetic>(true);
    hideControlPanel();
    showPage(0);
}

void ShortcutItemWidget::onEnable() {
    // Just active bars listen, so whatever happened while this one was off is caught up by the
    // Invalidate at the end.
    listen(ShortcutSlotDataMgr::onShortcutChanged, [this] { DoInvalidate(); });
    listen(Session::onModifiedInventory, [this] { Invalidate(); });
    listen(Session::onApplyReward, [this](const RewardInfo&) { Invalidate(); }); // potions among materials
    WindowManager::RegisterWindowOpenAction(this, [this] { hideControlPanel(); });
    Invalidate(); // the player may have arranged them meanwhile
}
void ShortcutItemWidget::onDisable() {
    WindowManager::UnRegisterWindowOpenAction(this);
    // Hiding the bar may come before the second after the last move is over, so a waiting choice
    // is sent now.
    potionRates_.send();
}

void ShortcutItemWidget::Init() {
    // Has to come before DoInvalidate, which returns at once while the grid has no data.
    grid->SetData(this, false);
    potionRates_.show();
    hideControlPanel();
    DoInvalidate();
    // An observer has no use for the bar. This comes last, after the bar has been set up.
    if (ObserverManager::Instance && ObserverManager::Instance->IsObserver) object()->setActive(false);
}

// --- Its pages ---

void ShortcutItemWidget::Set(int32_t idx, SceneObject& obj, bool) {
    obj.get<ShortcutItemBtnGroup>()->Set(idx);
}

void ShortcutItemWidget::DoInvalidate() {
    if (!grid->HasData()) return;
    grid->Refresh(true);
    hpPortionRate->DoInvalidate();
    mpPortionRate->DoInvalidate();
}

void ShortcutItemWidget::onFrame() {
    WidgetWindow::onFrame();
    // Without a magnetic grid in the tree the bar stays on page 0.
    const int32_t page = tempTargetMagetic_ ? tempTargetMagetic_->getCurPage() : 0;
    if (page != pageNum_) showPage(page);
}
void ShortcutItemWidget::showPage(int32_t page) {
    pageNum_ = page;
    GUIHelper::setInt(pageNumUI, page + 1);
}

ShortcutItemBtnGroup* ShortcutItemWidget::activeShortcutGroup() const {
    for (SceneObject* const cell : grid->Objs()) {
        auto* const group = cell->get<ShortcutItemBtnGroup>();
        // An inactive cell can still carry the number of a page it showed earlier, so the number
        // alone does not decide. A group that was never filled has -1 and matches no page.
        if (cell->activeSelf() && group && group->pageNum == pageNum_) return group;
    }
    return nullptr;
}
ShortcutItemBtn* ShortcutItemWidget::buttonAt(int32_t idx) const {
    const ShortcutItemBtnGroup* const group = activeShortcutGroup();
    // An index out of range gives null, as does a page that has no active cell. With six buttons,
    // 0 to 5 are valid.
    return group && idx >= 0 && idx < std::ssize(group->apBtnsList) ? group->apBtnsList[idx].get() : nullptr;
}
void ShortcutItemWidget::UseShortcutItem(int32_t idx) {
    // Goes through onTab, so while slots are arranged this may also place or remove an item.
    if (ShortcutItemBtn* const button = buttonAt(idx)) button->onTab();
}

// --- When potions are drunk ---

void ShortcutItemWidget::onClickCtrlOpen() {
    const bool opens = !controlPanel->activeSelf();
    controlPanel->setActive(opens);
    if (opens) {
        // Opening reads the rates again, since they may have been changed in ShortcutManageWindow,
        // which has sliders of its own. Closing sends without waiting for the delay.
        potionRates_.show();
    } else {
        potionRates_.send();
    }
}
// Another window closes the panel. Then the choice is sent when the bar is hidden.
void ShortcutItemWidget::hideControlPanel() {
    controlPanel->setActive(false);
}

} // namespace game

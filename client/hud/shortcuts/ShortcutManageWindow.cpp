/*
 * Lets the player fill, empty and switch the quick slots from a grid of the items that may go
 * there. curSelectSlotNum_ is the shared state: a tap on a slot sets it, and the grid and the
 * three buttons act on whatever it holds at that moment. Edits go to ShortcutSlotDataMgr, whose
 * onShortcutChanged event brings the redraw through refreshSlots. The item list and the potion
 * sliders are renewed apart from that, by refreshInfos.
 */
#include "client/hud/shortcuts/ShortcutManageWindow.h"

#include <algorithm>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/items/ShortcutType.h"
#include "data/items/sets/ItemSkillTable.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ShortcutManageSlot, Component, icon, smallicon, selectObj, autoObj, btnSelect)
AUTHORED(ShortcutManageWindow, WidgetWindow, grid, btnRemoveSlot, btnAutouse, btnAutouseStop, hpPortionRate,
         mpPortionRate, bgClose, several(18, shortcutManageSlots))

// --- A slot ---

void ShortcutManageSlot::onCreate() {
    GUIHelper::AddButtonHandler(btnSelect, [this] { onClick_Select(); });
}
void ShortcutManageSlot::onClick_Select() {
    if (parentWindow_) parentWindow_->onClick_SlotSelect(slot_);
}

void ShortcutManageSlot::initSlot(ShortcutManageWindow& parent, ShortcutSlotIdx slotNum) {
    parentWindow_ = &parent;
    slot_ = slotNum;
    // Draws the slot at once, which needs both the parent and the number set above.
    refreshSlotInfo();
}

// The item in a slot; null for a skill, an empty slot, or when the player has used up the item.
static const ItemData* itemIn(ShortcutSlotIdx slot) {
    const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(slot);
    return unit && unit->Count() > 0 ? Data::GetItemData(ItemType{unit->targetId}) : nullptr;
}

void ShortcutManageSlot::refreshSlotInfo() {
    // The choice lives in the window, so each slot compares its own number with it, and moving the
    // frame means refreshing them all.
    selectObj->setActive(parentWindow_ && parentWindow_->getCurSelectSlotNum() == slot_);
    const ItemData* const item = itemIn(slot_);
    icon->object()->setActive(item);
    autoObj->setActive(item && ShortcutSlotDataMgr::IsSlotAutoUse(slot_));
    if (item) GUIHelper::setSprite(icon, ItemDescTool::getIcon(item));
    const ItemSkillData* const skill =
        item && item->itemSkill > 0 ? Data::ItemSkillTable()->Get(item->itemSkill) : nullptr;
    // An item without a skill asks for the picture of buff type 0, and the small icon shows just
    // when setSprite succeeds.
    smallicon->object()->setActive(
        item &&
        GUIHelper::setSprite(smallicon, ItemIconWidget::GetSpriteByBuffType(skill ? skill->buffType : 0)));
}

// --- The window ---

void ShortcutManageWindow::onCreate() {
    GUIHelper::AddButtonHandler(bgClose, [this] { Close(); });
    GUIHelper::AddButtonHandler(btnRemoveSlot, [this] { onClick_RemoveSlot(); });
    GUIHelper::AddButtonHandler(btnAutouse, [this] { switchAutouse(true); });
    GUIHelper::AddButtonHandler(btnAutouseStop, [this] { switchAutouse(false); });
    potionRates_.bind(*hpPortionRate, *mpPortionRate, [this] { Invalidate(); });
}
void ShortcutManageWindow::onEnable() {
    // Adding, removing and switching redraw nothing themselves. They rely on this event.
    listen(ShortcutSlotDataMgr::onShortcutChanged, [this] { refreshSlots(); });
}

void ShortcutManageWindow::initShortcutManage() {
    object()->toLast();
    // Comes before refreshInfos, which refreshes the grid and needs this window as its data
    // source.
    grid->SetData(this, false);
    // Just sets a flag. The scrolling happens in the next DoInvalidate.
    setGridPosFirst();
    refreshInfos();
    int32_t slot = 0;
    // Numbers the slots from 0 in list order, so the 18 entries stand for slots 0 to 17, the same
    // ones that the three pages of six on the bar cover.
    for (const auto& each : shortcutManageSlots) each->initSlot(*this, ShortcutSlotIdx{slot++});
    // Also sets the buttons for the chosen slot, which initSlot does not touch.
    refreshSlots();
}

void ShortcutManageWindow::refreshInfos() {
    shortcutAbleUnits_.clear();
    // Copies shared pointers, so the entries stay valid for the grid even if the inventory drops a
    // stack before the next refresh.
    std::ranges::copy_if(mine().inventory.stackables, std::back_inserter(shortcutAbleUnits_),
                         [](const auto& stack) {
                             const ItemData* const item = Data::GetItemData(ItemType{stack->itemType()});
                             return item && item->isShortcutAble();
                         });
    grid->Refresh(true);
    // A choice not yet sent is not lost here, since a moved slider has already written it to the
    // options that show reads. Nor does this loop: show does not count as a move.
    potionRates_.show();
}

void ShortcutManageWindow::DoInvalidate() {
    WidgetWindow::DoInvalidate();
    refreshInfos();
    // Done after the grid has its new contents, and once per request, so that later redraws leave
    // the player's scroll position alone.
    if (std::exchange(gridPosReset_, false)) grid->setPos(0);
}

void ShortcutManageWindow::Set(int32_t idx, SceneObject& obj, bool force) {
    auto& icon = *obj.get<ItemIconWidget>();
    // The grid may ask for cells beyond the list. With four items, index 4 and up become empty
    // frames, and the list is not read out of range.
    if (idx >= count()) return icon.Clear(ItemIconWidget::State::Empty2);
    icon.Set(shortcutAbleUnits_[idx], -1, force);
    icon.callback = [this](const ItemIconWidget& tapped) {
        // The chosen slot is read when the icon is tapped, not when the cell is filled, so
        // choosing another slot needs no refresh of the grid.
        ShortcutSlotDataMgr::setSlot(curSelectSlotNum_, static_cast<int32_t>(tapped.itemType()));
    };
}

// --- The chosen slot ---

void ShortcutManageWindow::onClick_SlotSelect(ShortcutSlotIdx slot) {
    curSelectSlotNum_ = slot;
    // The old slot loses its frame and the new one gains it, and the buttons follow the new slot.
    refreshSlots();
}
void ShortcutManageWindow::onClick_RemoveSlot() {
    ShortcutSlotDataMgr::removeSlotBySlotNum(curSelectSlotNum_, true);
}
void ShortcutManageWindow::switchAutouse(bool on) {
    ShortcutSlotDataMgr::setSlotAutoUse(curSelectSlotNum_, on);
}

void ShortcutManageWindow::refreshSlots() {
    for (const auto& each : shortcutManageSlots) each->refreshSlotInfo();
    const ItemData* const item = itemIn(curSelectSlotNum_);
    // False for an empty slot or a used-up item too, since itemIn gives null for them.
    const bool canSwitch = item && item->shortcutType != ShortcutType::NotAutoGroup;
    const bool isOn = canSwitch && ShortcutSlotDataMgr::IsSlotAutoUse(curSelectSlotNum_);
    GUIHelper::SetInteractable(btnAutouse, canSwitch);
    // One of the two buttons shows at a time. With an item that cannot be switched, isOn is false,
    // so btnAutouse shows but does not react.
    btnAutouse->object()->setActive(!isOn);
    btnAutouseStop->object()->setActive(isOn);
    GUIHelper::SetInteractable(btnRemoveSlot, item);
}

} // namespace game

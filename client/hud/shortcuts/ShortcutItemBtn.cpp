/*
 * Shows the item of one quick slot with its stock, cooldown and automatic use, and turns taps,
 * long presses and drops into calls on ShortcutSlotDataMgr. Input does not redraw the button
 * itself: the new look comes when Set or DoInvalidate reads the slot again. Set looks up the item
 * and caches it in itemData_, while DoInvalidate reads stock and automatic use afresh but relies
 * on that cached item. A long press leaves its wish in asked_ until a redraw finds the slot in
 * that state.
 */
#include "client/hud/shortcuts/ShortcutItemBtn.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/shortcuts/ItemUsageMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/platform/AppProgram.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ShortcutItemBtn, WidgetBase, icon, smallicon, num, cooltimeSlider, autoIcon, minus, plus,
         longTouchEff)

void ShortcutItemBtn::onCreate() {
    GUIHelper::AddLongButtonAndAddListener(
        object(), [this] { onTab(); }, [this] { onHold(); }, {});
    dropSlot_ = &object()->need<DropSlot>();
    // The drop slot hands over a bare number, which OnDrop reads as an item type.
    dropSlot_->callback = [this](int32_t dropData) { OnDrop(dropData); };
    longTouchEff->setActive(false);
}
void ShortcutItemBtn::onDisable() {
    longTouchEff->setActive(false);
    // A switch that is confirmed while the button is hidden then gives no vibration or effect
    // later.
    asked_.reset();
}

// --- What it shows ---

void ShortcutItemBtn::Set(ShortcutSlotIdx slot) {
    // A refresh calls this again for the same slot, and the pending wish must survive that, or
    // tellSwitched would never see it fulfilled. For another slot the wish means nothing.
    if (slot != std::exchange(curSlotNum_, slot)) asked_.reset();
    // Cleared first because SetSub returns early for an empty slot and would leave the former item
    // in place.
    itemData_ = nullptr;
    buffItemSlotType_ = 0;
    SetSub(slot);
    updateCooltime();
    DoInvalidate();
}

void ShortcutItemBtn::SetSub(ShortcutSlotIdx slot) {
    const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(slot);
    if (!unit) return;
    if (slot == ShortcutSlotIdx::QuickSlot1 &&
        !TutorialMgr::judgeTutorialPassed(TutorialInfoType::Info_01_2)) {
        // The action is kept by TutorialMgr and may run after this button is gone, hence the Ref
        // that is tested before use.
        TutorialMgr::registerLinkAction(TutorialInfoType::Info_01_2, 1, [self = Ref(this)] {
            if (self) self->onHold();
        });
    }
    itemData_ = Data::GetItemData(ItemType{unit->targetId});
    // An itemSkill of 0 or less means no skill, so buffItemSlotType_ stays 0.
    const ItemSkillData* const skill =
        itemData_ && itemData_->itemSkill > 0 ? Data::ItemSkillTable()->Get(itemData_->itemSkill) : nullptr;
    if (skill) buffItemSlotType_ = skill->buffType;
}

void ShortcutItemBtn::DoInvalidate() {
    const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(curSlotNum_);
    // Stays 0 without a unit, so a stock above 0 proves that unit is not null. The autoIcon line
    // below relies on this.
    const int32_t stock = itemData_ && unit ? unit->Count() : 0;
    const bool picked = dropSlot_ && dropSlot_->IsPicked(); // nobody picks one that was never shown
    icon->object()->setActive(itemData_);
    num->object()->setActive(stock > 0);
    minus->setActive(itemData_ && DragHandler::dragMode() && !picked);
    plus->setActive(DragHandler::dragMode() && picked);
    autoIcon->setActive(stock > 0 && unit->autoUse);
    if (itemData_) {
        GUIHelper::setSprite(icon, ItemDescTool::getIcon(itemData_));
        // An item that has run out keeps its place in the slot, grey and without a number.
        GUIHelper::setGrayScale(icon, stock == 0);
        GUIHelper::setInt(num, stock);
    }
    smallicon->object()->setActive(
        itemData_ && GUIHelper::setSprite(smallicon, ItemIconWidget::GetSpriteByBuffType(buffItemSlotType_)));
    // Each redraw may be the one that brings the answer to a long press.
    if (unit) tellSwitched(unit->autoUse);
}

void ShortcutItemBtn::onFrame() {
    WidgetBase::onFrame();
    // The cooldown moves on without any event, so it is read each frame, but just for a slot with
    // an item.
    if (itemData_) updateCooltime();
}
void ShortcutItemBtn::updateCooltime() {
    const auto* const running = itemData_ && ItemUsageMgr::Instance
                                    ? ItemUsageMgr::Instance->getItemUsageData(itemData_->id)
                                    : nullptr;
    cooltimeSlider->setQuietly(running ? running->getRate() : 0);
}

// --- What the player does ---

void ShortcutItemBtn::onTab() {
    // The drop slot comes first: if it takes the tap, nothing is removed or used. Next comes
    // removal, which is on offer exactly while minus shows, and use is what remains.
    if (dropSlot_->onTab()) return;
    if (minus->activeSelf()) return ShortcutSlotDataMgr::removeSlotBySlotNum(curSlotNum_, true);
    use();
}

void ShortcutItemBtn::use() const {
    const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(curSlotNum_);
    if (!itemData_ || !unit || unit->Count() < 1) return Toast::ShowMsg(Toast::Key("shortcut.notitem"));
    // Without buffCheck, a buff that still runs leads to a question to the player instead of a
    // refusal.
    ShortcutSlotDataMgr::useSlotItem(curSlotNum_, false, true, 1);
}

void ShortcutItemBtn::onHold() {
    const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(curSlotNum_);
    if (!unit) return;
    // Noted before the call, so that a redraw during it already finds the wish.
    asked_ = !unit->autoUse;
    ShortcutSlotDataMgr::setSlotAutoUse(curSlotNum_, *asked_);
}

void ShortcutItemBtn::tellSwitched(bool autoUse) {
    // An empty optional equals neither true nor false, so without a long press this returns. After
    // a press on a slot with autoUse false, asked_ is true: redraws that still read false pass by,
    // and the first that reads true vibrates and plays the effect.
    if (asked_ != autoUse) return;
    asked_.reset();
    AppProgram::DoVibrate();
    coPlayEffShortcut_.stop();
    coPlayEffShortcut_ = start(playEffShortcut());
}
Routine ShortcutItemBtn::playEffShortcut() {
    // A routine that was stopped midway has left the effect on. Switching it off first makes it
    // start anew.
    longTouchEff->setActive(false);
    longTouchEff->setActive(true);
    co_await seconds(1.2f);
    longTouchEff->setActive(false);
}

void ShortcutItemBtn::OnDrop(int32_t dropData) {
    const ItemData* const item = Data::GetItemData(ItemType{dropData});
    // An unknown type is dropped silently, whereas a known item that may not go into a slot gets a
    // toast.
    if (!item) return;
    if (!item->isShortcutAble()) return Toast::ShowMsg(Toast::Key("invalid_shortcutitem"));
    ShortcutSlotDataMgr::setSlot(curSlotNum_, dropData);
}

} // namespace game

/*
 * Shows the crest board and lets the player lock slots and draw new crests for the rest.
 * DoInvalidate rebuilds the lists by slot from the player's data, and the grid then asks Set for
 * each cell. Locks live only in this widget until DoComplete packs them into the request. The
 * reply raises fxOn_, which the next DoInvalidate uses for its cells and lowers again.
 */
#include "client/collections/crests/CrestSlotsWidget.h"

#include <algorithm>

#include "client/collections/crests/CrestBingoLines.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "messages/achievements/CrestComplete.h"

namespace game {

AUTHORED(CrestSlotsWidget, WidgetBase, rows<CrestSlotItem>(grid), Btn_AllComplete, Tab_LockOn,
         Btn_LockRelease, txt_LockAmount, materialIcon, tmp_price, tmp_amount, lines,
         notNegative(reclickDelay))

using EngineHelper::setActive;

void CrestSlotsWidget::onCreate() {
    onClick(Btn_AllComplete, [this] { OnAllComplete(); });
    onClick(Btn_LockRelease, [this] { LockReleaseAll(); });
    Tab_LockOn->callback = [](TabMenu& tab) {
        TabMenu::Toggle(tab);
        WindowManager::Invalidate();
    };
}

// --- What is shown ---

void CrestSlotsWidget::DoInvalidate() {
    const TeamInfo& team = mine();
    slotList_.clear();
    for (int32_t slot = 0; slot < CollectionInfo::MaxCrestSlotIdx; ++slot) {
        // Starts at 0 for every slot, so no slot can inherit the crest of the one before.
        int32_t crest = 0;
        team.GetCrestValue(slot, crest);
        slotList_.push_back(Data::CrestBuffTable()->Get(crest));
    }
    bingoSlotList_ = team.collection.GetAllBingoStatus(Data::CrestBuffTable());
    // Runs before the grid and the price, because it may clear the locks that both of them read.
    showLocks();
    grid->SetData(this, true);
    showPrice();
    // Lines are switched on before the celebration is considered, so that it plays on objects that
    // are already active.
    lines->CheckBingo(team.collection);
    lines->AllBingoAnim(team.GetCrestAllBingo());
    // Lowered after the cells were filled, so a later refresh does not replay the effect.
    fxOn_ = false;
}

void CrestSlotsWidget::Set(int32_t slot, SceneObject& cell, bool) {
    auto& item = cell.need<CrestSlotItem>();
    const auto i = static_cast<std::size_t>(slot);
    item.Set({slotList_[i], lockedIdx_[i], bingoSlotList_[i]}, fxOn_);
    onClick(&item, [this, slot] { OnClicked(slot); });
}

void CrestSlotsWidget::showLocks() {
    // Locks are offered only on a full board. When the offer ends, the tab is switched off and all
    // locks are dropped, or hidden locks would still count in the price and the request.
    const bool isOffered =
        !ContentLocks::get().isLock(ContentLockType::CrestLockSlot, false) && mine().AllCrestSlotFilled();
    setActive(Tab_LockOn, isOffered);
    if (!isOffered) {
        Tab_LockOn->setSelected(false);
        lockedIdx_.assign(lockedIdx_.size(), false);
    }
    setActive(Btn_LockRelease, Tab_LockOn->selected());
    setActive(txt_LockAmount, Tab_LockOn->selected());
    GUIHelper::setRate(txt_LockAmount, lockedCount(), Data::CrestTable()->maxLockedSlot);
}

void CrestSlotsWidget::showPrice() {
    // The price depends on how many slots are locked, so it is looked up again on each refresh.
    // Without one its parts are hidden and the button is disabled.
    const CrestPrice* const price = mine().GetCrestPrice(lockedCount());
    for (Component* const part : std::initializer_list<Component*>{materialIcon, tmp_amount, tmp_price})
        setActive(part, price);
    if (!price) return GUIHelper::SetInteractable(Btn_AllComplete, false);
    const ItemType jewel = Data::CrestTable()->materialItemType;
    materialIcon->Set(jewel, false);
    tmp_amount->setText(
        format("{0}/{1}", mine().inventory.countMaterial(static_cast<int32_t>(jewel)), price->materialCount));
    GUIHelper::setInt(tmp_price, price->gold, true);
    // Besides jewels and gold, the button needs the lock tab to be off: the player has to finish
    // choosing locks first.
    GUIHelper::SetInteractable(Btn_AllComplete, ButtonHandler::Checker(jewel, price->materialCount),
                               needGold(price->gold), ButtonHandler::Checker(!Tab_LockOn->selected()));
}

// --- Locks ---

int32_t CrestSlotsWidget::lockedCount() const {
    return static_cast<int32_t>(std::ranges::count(lockedIdx_, true));
}

void CrestSlotsWidget::OnClicked(int32_t slot) {
    const auto i = static_cast<std::size_t>(slot);
    if (Tab_LockOn->selected() && slotList_[i]) {
        const bool hasRoom = lockedCount() < Data::CrestTable()->maxLockedSlot;
        // A locked slot always opens, since the first half is then false. An open one locks only
        // while there is room: with a limit of 3 and 3 locked, a tap on a fourth leaves it open.
        lockedIdx_[i] = !lockedIdx_[i] && hasRoom;
    }
    // Called even when no lock changed, as for an empty slot.
    if (onSlotClicked) onSlotClicked();
}

void CrestSlotsWidget::LockReleaseAll() {
    lockedIdx_.assign(lockedIdx_.size(), false);
    WindowManager::Invalidate();
}

// --- New crests ---

void CrestSlotsWidget::OnAllComplete() {
    if (ContentLocks::get().isLock(ContentLockType::Crest, true) || !clickable_) return;
    // Blocks further requests for reclickDelay seconds, whether or not the reply has come.
    // onEnable lifts the block as well, so it does not outlast a reopening.
    clickable_ = false;
    start(EngineHelper::delayed(reclickDelay, [this] { clickable_ = true; }));
    DoComplete();
}

void CrestSlotsWidget::DoComplete() {
    NetMsg::CrestComplete request;
    request.lockedIdx = NetMsg::CrestComplete::CompressBoolArray(lockedIdx_);
    ask(this, request, [this](const NetMsg::CrestComplete::Result&) {
        fxOn_ = true;
        // Without this, a board of one colour that follows another would find celebrated_ still
        // set and stay still.
        lines->celebrateAgain();
    });
}

} // namespace game

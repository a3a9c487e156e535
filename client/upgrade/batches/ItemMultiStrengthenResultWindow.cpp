/*
 * Strengthens a list of items step by step with one kind of stone. A step takes only the items at
 * the lowest level still in play, so those behind catch up before the others go on. Confirming
 * sends that group, and the answer gives each item a result and an effect to play once. Items that
 * were downgraded, damaged or destroyed drop out. ShowWnd fills the list before it opens the
 * window; each redraw first prunes the list, then works out the next step with its cost and risk,
 * and refreshes the rows.
 */
#include "client/upgrade/batches/ItemMultiStrengthenResultWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/growth/ItemStrengthenTable.h"
#include "messages/growth/StrengthenItem.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Strengthening.h"

namespace game {

AUTHORED(ItemMultiStrengthenResultWindow, WidgetWindow, priceGold, priceStone, stones,
         rows<ItemMultiStrengthenResultListItem>(grid), status, risk, Btn_Confirm, Btn_Close, notenough1,
         notenough2)
AUTHORED(ItemMultiStrengthenResultListItem, ItemBatchListItem, selected, disabled, destroyEff, damagedEff,
         downEff, failed, hideIconDelay)

using EngineHelper::setActive;
using enum ItemStrengthenResult;

// --- The items ---

// Whether the item takes no further steps. It may also have broken elsewhere, or in a step whose answer was
// lost: the server would refuse every further request for all items.
bool ItemMultiStrengthenResultWindow::Elem::disabled() const {
    // Failed is not among these: such an item stays in play and may be sent again.
    return result == Downgraded || result == Destroyed || result == Damaged || item->broken();
}
bool ItemMultiStrengthenResultWindow::Elem::IsAvailable(int32_t strengthen) const {
    return !disabled() && item->strengthen + 1 == strengthen;
}

// Items at 7, 5 and 9 give 6 as the next step. With none in play the starting value remains and 16
// comes out, which is no real step, so offerStep and Set look at isOver() as well.
int32_t ItemMultiStrengthenResultWindow::GetCurTargetStrengthen() const {
    int32_t lowest = 15; // the highest that can be aimed at
    for (const Elem& each : elems_) {
        if (!each.disabled()) lowest = std::min<int32_t>(lowest, each.item->strengthen);
    }
    return lowest + 1;
}

std::vector<std::shared_ptr<ItemSchema>> ItemMultiStrengthenResultWindow::GetItems(int32_t strengthen) const {
    std::vector<std::shared_ptr<ItemSchema>> items;
    for (const Elem& each : elems_) {
        if (each.IsAvailable(strengthen)) items.push_back(each.item);
    }
    return items;
}

// --- Opening ---

void ItemMultiStrengthenResultWindow::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Close, [this] { Close(); });
}

void ItemMultiStrengthenResultWindow::ShowWnd(const std::vector<std::shared_ptr<ItemSchema>>& items,
                                              ItemType stone, int32_t targetStrengthen) {
    // Fetched first and opened last, so that the items, the stone and the target are in place when
    // the window appears.
    auto* const window = WindowManager::get<ItemMultiStrengthenResultWindow>(true);
    if (!window) return;
    window->elems_.clear();
    for (const auto& each : items) window->elems_.push_back({each});
    window->selectedStone = stone;
    window->targetStrengthen = targetStrengthen;
    // Lets tellIfOver show its message again for the new list.
    window->isCompleted = false;
    window->grid->SetData(window, false);
    WindowManager::open<ItemMultiStrengthenResultWindow>();
}

// --- What it shows ---

// Removes items that were sold or used up meanwhile. Those that were destroyed here stay in the list.
void ItemMultiStrengthenResultWindow::leaveOutWhatIsGone() {
    std::erase_if(elems_, [](const Elem& each) {
        return each.result != Destroyed && !mine().inventory.findItem(each.item->Id);
    });
}

void ItemMultiStrengthenResultWindow::tellIfOver() {
    // The exchange keeps the message to one for each list, however often the window is redrawn.
    if (isOver() && !std::exchange(isCompleted, true))
        Toast::ShowMsg(Toast::Key("ItemMultiStrengthenResultWindow", "complete"));
}

void ItemMultiStrengthenResultWindow::DoInvalidate() {
    if (!Session::getTeamInfo() || selectedStone == ItemType::None) return;
    leaveOutWhatIsGone();
    tellIfOver();
    // Set by tellIfOver just above, so the close button appears in the same redraw in which the
    // work ends.
    setActive(Btn_Close, isCompleted);
    const bool goesOn = !isOver();
    setActive(status, goesOn);
    setActive(Btn_Confirm, goesOn);
    offerStep();
    grid->Refresh(true);
}

// Counts this step only and not the way to the final target: three items in the group need three
// stones, and the gold is the sum of their prices. Once it is over the group is empty, and both
// come to 0.
void ItemMultiStrengthenResultWindow::offerStep() {
    const int32_t next = GetCurTargetStrengthen();
    const auto items = isOver() ? std::vector<std::shared_ptr<ItemSchema>>() : GetItems(next);
    const auto needed = static_cast<int32_t>(items.size());
    int64_t gold = 0;
    for (const auto& each : items) gold += Strengthening::price(*each);
    const int32_t owned = mine().inventory.countMaterial(static_cast<int32_t>(selectedStone));
    priceGold->Set({RewardType::Gold, gold}, 1);
    priceStone->Set(selectedStone, true);
    GUIHelper::setRate(stones, owned, needed, notenough1, notenough2);
    GUIHelper::setFormat(status, next);
    warn(items, next);
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(Btn_Confirm, Checker(selectedStone, needed), Checker(RewardType::Gold, gold));
}

// Tells the worst that can happen to one of them.
void ItemMultiStrengthenResultWindow::warn(const std::vector<std::shared_ptr<ItemSchema>>& items,
                                           int32_t next) {
    const auto& table = Data::LoadedTable<ItemStrengthenTable>();
    // Ordered from harmless to worst, and `worst` points into this array, so the greater pointer
    // is the graver risk: of a damageable and a destroyable item, the second decides the text. If
    // it stays at the empty entry, the label is hidden.
    const std::string_view risks[] = {"", "strengthen.damageable", "strengthen.downable",
                                      "strengthen.destroyable"};
    const auto* worst = std::begin(risks);
    for (const auto& each : items) {
        if (!table.HasVulnerabilityProb(next, *each->data())) continue;
        const std::string_view one = table.getStrengthenMessageType(next, *each->data());
        worst = std::max(worst, std::ranges::find(risks, one));
    }
    if (setActive(risk, !worst->empty())) risk->setText(textOf("batches", std::string(*worst)));
}

void ItemMultiStrengthenResultWindow::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const row = obj.get<ItemMultiStrengthenResultListItem>();
    obj.setActive(row);
    if (!row) return;
    // Taken by reference, because the row resets playEff in it.
    Elem& elem = elems_[idx];
    row->Set(elem);
    setActive(row->disabled, elem.disabled());
    setActive(row->selected, !isOver() && elem.IsAvailable(GetCurTargetStrengthen()));
}

// --- A step ---

void ItemMultiStrengthenResultWindow::OnConfirm() {
    isOver() ? void(Close()) : SendRequest();
}

void ItemMultiStrengthenResultWindow::SendRequest() {
    // Clears the results of the step before. Items that are out keep theirs, since it is what
    // keeps them out.
    for (Elem& each : elems_) {
        if (!each.disabled()) each.result = Max;
    }
    NetMsg::StrengthenItemMulti request;
    // This is the step now due, such as 6 for items at 5, and not the window's own
    // targetStrengthen.
    request.targetStrengthen = GetCurTargetStrengthen();
    for (const auto& each : GetItems(request.targetStrengthen)) request.itemIds.edit().push_back(each->Id);
    request.stone = selectedStone;
    ask(this, request, [this](const NetMsg::StrengthenItemMulti::Result& reply) {
        for (const auto& each : *reply.results) {
            // A null entry matches no item, and an item may have left the list since the request;
            // both are passed over.
            const auto elem = std::ranges::find_if(
                elems_, [&](const Elem& one) { return each && one.item->Id == each->itemId; });
            if (elem == elems_.end()) continue;
            elem->result = each->result;
            elem->playEff = true;
        }
        InvalidateNow();
    });
}

// --- Its rows ---

SceneObject* ItemMultiStrengthenResultListItem::effectOf(ItemStrengthenResult result) const {
    const std::pair<ItemStrengthenResult, SceneObject*> effects[] = {{Success, successEff},
                                                                     {Failed, failed},
                                                                     {Downgraded, downEff},
                                                                     {Destroyed, destroyEff},
                                                                     {Damaged, damagedEff}};
    for (const auto& [each, effect] : effects) {
        if (each == result) return effect;
    }
    // Max, which SendRequest gives to items still in play, ends up here and has no effect.
    return nullptr;
}

void ItemMultiStrengthenResultListItem::ClearEffect() {
    // Goes through the values of the enum, so an effect added to effectOf is cleared without a
    // change here.
    for (const ItemStrengthenResult each : EnumUtil<ItemStrengthenResult>::GetValues()) {
        setActive(effectOf(each), false);
    }
}

// The list draws its rows anew at any time, and gives them to other items while the player scrolls.
void ItemMultiStrengthenResultListItem::Set(ItemMultiStrengthenResultWindow::Elem& elem) {
    // Notes the new item and tells whether the row held another one until now.
    const bool isOther = std::exchange(shown_, elem.item) != elem.item;
    // A destroyed item counts as gone only once its effect has been started. The first draw still
    // has playEff set, so it shows the icon and starts the delay; later draws find it reset.
    const bool isGone = elem.result == Destroyed && !elem.playEff;
    // Going on would stop the pending step in the base Set, and the icon would vanish at once and
    // not after hideIconDelay.
    if (isGone && !isOther && isWaiting()) return; // it vanishes by itself
    ItemBatchListItem::Set(elem.item);
    // Only for another item: on a mere redraw the running effect goes on.
    if (isOther) ClearEffect();
    setActive(icon, !isGone);
    if (!std::exchange(elem.playEff, false)) return;
    play(effectOf(elem.result));
    if (elem.result == Destroyed) later(hideIconDelay, [this] { setActive(icon, false); });
}

} // namespace game

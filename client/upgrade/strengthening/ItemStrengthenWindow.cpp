/*
 * Strengthens one item with a chosen stone and, where the step allows it, a guard stone. Show sets
 * the item and fills both stone lists; each change of choice leads to DoInvalidate, which works
 * out levels, chances, guard and button anew. OnBtn asks for confirmation where needed,
 * SendRequest sends the attempt, and answered shows the reply in place, in a window of its own, or
 * as a toast if this window is no longer active. A tap on the result or the closing of its window
 * leads to onClickBlock, which decides by result_ whether this window stays open.
 */
#include "client/upgrade/strengthening/ItemStrengthenWindow.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/InventorySort.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/CanvasLayers.h"
#include "client/upgrade/strengthening/ItemStrengthenResultEff.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "state/growth/Strengthening.h"

namespace game {

AUTHORED(ItemStrengthenWindow, ItemUpgradeWindow, canvas_array, tmp_name, tmp_before, tmp_after,
         tmp_successRate, damageProb, downProb, destroyProb, damageProbGuarded, downProbGuarded,
         destroyProbGuarded, selectGrid, guardGrid, durabledownGuardItem, optional(tmp_durabledownGuardItem),
         abilBefore, abilAfter, tabShortMode, successEff, failEff, tmp_success, tmp_fail, damagedEff, downEff,
         destroyEff, btnSuccess, btnDamaged, btnDown, btnDestoryed, delayForDestroyEffect)

using EngineHelper::setActive;
using enum ItemStrengthenResult;

void ItemStrengthenWindow::onCreate() {
    ItemUpgradeWindow::onCreate();
    // Done once at creation and not in Show, so the player's choice of the short mode lasts while
    // the window object does.
    tabShortMode->setSelected(false);
    for (SceneObject* const each : {btnSuccess.get(), btnDamaged.get(), btnDown.get(), btnDestoryed.get()}) {
        onClick(each, [this] { onClickBlock(); });
        InnerPanel::on(*each, [this] { onClickBlock(); });
    }
}

// --- Opening ---

// Makes the label as wide as the name, but not beyond the panel.
static void showName(Label& label, const std::string& name) {
    GUIHelper::setTextStretchableParent(&label, name, 0);
    constexpr float edge = 16;
    Rect& place = Rect::of(*label.object()->parent());
    SceneObject* const panel = place.object()->parent();
    // The room from the box's left edge to the panel's right one, in the box's own coordinates.
    // With the edges at -20 and 300 it is 300 + 20 - 16 = 304: a name 350 wide is cut to 304, one
    // of 200 keeps its width.
    const float room = place.toLocal(Rect::of(*panel).max()).x - place.low().x - edge;
    place.setSize({std::min(place.size().x, room), place.size().y});
}

void ItemStrengthenWindow::Show(bool show) {
    if (show) {
        // A result left from an earlier item could make onClickBlock close the window. Success is
        // the neutral value there.
        result_ = Success;
        isGuardUsedUp_ = false;
        // Must come before offerStones, which picks the stones by the item's strengthen type.
        Set(getParam<std::shared_ptr<ItemSchema>>(), true);
        offerStones();
        showName(*tmp_name, mainItem() ? ItemDescTool::BuildName(ItemType{mainItem()->type}, true) : "");
        showResult(false);
        raiseOverHud(canvas_array);
    }
    ItemUpgradeWindow::Show(show);
    if (show) offerTutorials();
}

// Lists the stones for this kind of item, the weakest first.
void ItemStrengthenWindow::offerStones() {
    // Stays empty without item data, so Init is not given stones meant for another item.
    std::vector<ItemType> stones;
    if (mainItemData()) {
        const auto& items = Data::LoadedTable<ItemTable>();
        for (const ItemData* const each :
             items.getStrengthenStonesByStrengthenType(mainItemData()->GetStrengthenType())) {
            if (each->level >= 0) stones.push_back(each->id);
        }
        // Stable, so stones with an equal sort index keep the order of the table.
        std::ranges::stable_sort(stones, {}, &InventorySort::GetSortIndex);
    }
    selectGrid->Init(std::move(stones), this);
    guardGrid->Init(Data::LoadedTable<ItemTable>().getGuardStones(), this);
}

bool ItemStrengthenWindow::Close() {
    TutorialMgr::activateTriggerTutorial(TutorialInfoType::Info_09_2);
    return ItemUpgradeWindow::Close();
}

// --- What it shows ---

bool ItemStrengthenWindow::isMax() const {
    // Needs a main item. The uses in this file come after DoInvalidate has made sure of one.
    return mainItem()->strengthen >= ItemStrengthenTable::MaxStrengthen;
}

// The table row of the next level: an item at 7 reads the row for 8. Callers must expect null,
// without an item or without such a row.
static const ItemStrengthenData::UpgradeData* stepOf(const ItemUpgradeWindow& window) {
    const ItemData* const data = window.mainItemData();
    return data ? Data::ItemStrengthenTable()->GetUpgradeData(window.mainItem()->strengthen + 1, *data)
                : nullptr;
}

bool ItemStrengthenWindow::IsGuardItemAvailable() const {
    const auto* const step = stepOf(*this);
    return step && step->IsGuardItemAvailable();
}
// The chosen guard as far as the next step accepts it. Chances, risk and request go by this one,
// so a refused guard is neither counted nor sent.
ItemType ItemStrengthenWindow::usableGuard() const {
    return IsGuardItemAvailable() ? GetGuardStoneType() : ItemType::None;
}
void ItemStrengthenWindow::ShowCannotGuardWarning() {
    // Cleared even when the other warning wins, so the news of the last guard is told at most
    // once.
    const bool wasLast = std::exchange(isGuardUsedUp_, false);
    // The two differ just when a guard is chosen that the step refuses; with none chosen both are
    // None.
    if (GetGuardStoneType() != usableGuard()) return Toast::ShowMsg(Toast::Key("strengthenitem.cannotguard"));
    if (wasLast) Toast::ShowMsg(hint("strengthenitem.noguardleft"));
}
void ItemStrengthenWindow::OnDurabledownGuardClicked() {
    ShowCannotGuardWarning();
    Invalidate();
}

void ItemStrengthenWindow::DoInvalidate() {
    // The parts below use the item and its data without further checks.
    if (!Session::getTeamInfo() || !mainItemData()) return;
    const bool there = isThere();
    const bool guards = !ContentLocks::get().isLock(ContentLockType::ItemStrengthenProtect, false);
    setActive(guardGrid, guards);
    setActive(durabledownGuardItem, guards);
    selectGrid->DoInvalidate();
    guardGrid->DoInvalidate();
    // An unusable choice is dropped before showChances and showGuard read it.
    if (!guards) guardGrid->setSelectItem(ItemType::None);
    if (mainItemData()->isCashAccessory() && GetGuardStoneType() != ItemType::None) {
        Toast::ShowMsg(Toast::Key("strengthenitem.cannotguard_cashacc"));
        guardGrid->setSelectItem(ItemType::None);
    }
    showLevels(there);
    showChances(there);
    showGuard();
    offerButton(there);
    ItemUpgradeWindow::DoInvalidate();
    // shortResult sets this tick. A redraw before it leaves the icon alone.
    if (!there && TimeUtil::GetCurrentTick() >= destroyAfterTick_) {
        icon->Clear(ItemIconWidget::State::Empty2);
    }
}

void ItemStrengthenWindow::showLevels(bool there) {
    const ItemSchema& item = *mainItem();
    GUIHelper::setInt(tmp_before, item.strengthen);
    if (setActive(tmp_after, there && !isMax())) GUIHelper::setInt(tmp_after, item.strengthen + 1);
    abilBefore->SetItem(mine().level(), item, mine().raceType());
    if (!setActive(abilAfter, !isMax())) return;
    // Raises a copy, so the player's item keeps its level. The isMax check above keeps the copy
    // within the highest level.
    ItemSchema better = item;
    ++better.strengthen;
    abilAfter->SetItem(mine().level(), better, mine().raceType());
}

void ItemStrengthenWindow::showChances(bool there) {
    const ItemType guard = usableGuard();
    const Strengthening attempt{GetStrengthenStoneType(), guard, GlobalDropManager::hotTimes()};
    const float success = there ? attempt.successRate(*mainItem()) : 0.0f;
    GUIHelper::setPercentWithAutoPlaces(tmp_successRate, success);

    // Stands in when there is no next step, so the lambda below needs no null check.
    const ItemStrengthenData::UpgradeData none;
    const auto* const step = stepOf(*this);
    const auto& chances = step ? *step : none;
    const auto show = [&](Label* label, SceneObject* guarded, auto chance) {
        // The plain chance decides whether the label appears, the real one what it says. With 0.1
        // plain and 0 under guard, the label stays, shows 0 and gets the guard mark; without a
        // guard both are equal and the mark is off.
        const float plain = (chances.*chance)(false), real = (chances.*chance)(guard != ItemType::None);
        if (setActive(label, plain > 0)) GUIHelper::setPercentWithAutoPlaces(label, real);
        setActive(guarded, plain > real);
    };
    using Chances = ItemStrengthenData::UpgradeData;
    show(damageProb, damageProbGuarded, &Chances::GetDamageProb);
    show(downProb, downProbGuarded, &Chances::GetDownProb);
    show(destroyProb, destroyProbGuarded, &Chances::GetDestroyProb);
}

void ItemStrengthenWindow::showGuard() {
    const ItemType guard = GetGuardStoneType();
    durabledownGuardItem->Set(guard, true);
    durabledownGuardItem->callback = [this](ItemIconWidget&) { OnDurabledownGuardClicked(); };
    // Gray means that this step takes no guard. The icon can still be clicked, and the click tells
    // why.
    GUIHelper::setGrayScale(durabledownGuardItem->icon, !IsGuardItemAvailable());
    if (setActive(tmp_durabledownGuardItem, guard != ItemType::None)) {
        GUIHelper::setText(tmp_durabledownGuardItem, ItemDescTool::BuildName(guard, true));
    }
}

void ItemStrengthenWindow::offerButton(bool there) {
    const bool able = there && !isMax();
    // Without a possible step the price is 0, which passes the check for a negative cost; the
    // first checker is the one that refuses.
    const int32_t cost = able ? Strengthening::price(*mainItem()) : 0;
    GUIHelper::setInt(tmp_price, cost, true);
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(btn, Checker(able),
                               Checker(GetStrengthenStoneType() != ItemType::None,
                                       Toast::Key("itemoption.needstone"), ButtonHandler::OnGoToShop_Package),
                               need(!mainItem()->broken(), "item_damaged"),
                               need(cost >= 0, "itemrestore.invalidcost"), needGold(cost));
}

void ItemStrengthenWindow::onChanged() {
    // The failure effect has no tap area of its own, so the next choice or press must hide it.
    setActive(failEff, false);
    ShowCannotGuardWarning();
    Invalidate();
}

// --- The attempt ---

void ItemStrengthenWindow::OnBtn() {
    setActive(failEff, false);
    if (!mainItemData() || ContentLocks::get().isLock(ContentLockType::ItemStrengthen, true)) return;
    const auto& table = *Data::ItemStrengthenTable();
    const int32_t target = mainItem()->strengthen + 1;
    // A chosen guard that the step refuses does not count here, so the player is still warned.
    const bool risky = usableGuard() == ItemType::None && table.HasVulnerabilityProb(target, *mainItemData());
    // An earlier answer may come while he is asked: another step has other risks.
    const auto answered = [self = Ref(this), asked = mainItem(), target](MessageWindowResultType answer) {
        if (!self || answer == MessageWindowResultType::No) return;
        // If he was asked at level 7, the target is 8. Should the item have reached 8 meanwhile, 8
        // + 1 no longer matches and nothing is sent.
        if (self->mainItem() != asked || asked->strengthen + 1 != target || !self->isThere()) return;
        // This answer also agrees to the attempt: it stores the day and then goes on to send.
        if (answer == MessageWindowResultType::Other)
            ClientSaveData::ItemStrengthenHideWarningToday.set(TimeUtil::getGameDay());
        self->SendRequest();
    };
    // The stored day is compared with the current one, so the warning returns by itself on the
    // next game day.
    const bool isToldToday = ClientSaveData::ItemStrengthenHideWarningToday.get() == TimeUtil::getGameDay();
    MessageWindow::ShowConfirmOtherWindowIf(
        risky && !isToldToday, std::string(table.getStrengthenMessageType(target, *mainItemData())),
        textOf("ItemStrengthenWindow", "dontshowwarning"), answered);
}

void ItemStrengthenWindow::SendRequest() {
    NetMsg::StrengthenItem request;
    request.itemId = mainItem()->Id;
    request.stone = GetStrengthenStoneType();
    request.durabledownGuardType = usableGuard();
    // The level is copied before the request leaves, because the item may have its new level when
    // the reply is handled.
    ask(this, request, [this, before = mainItem()->strengthen, request](const Result& reply) {
        const ItemType guard = request.durabledownGuardType;
        // Asked after the reply, when the guard may have been spent, and before answered, which in
        // the short mode shows the warning at once.
        isGuardUsedUp_ =
            guard != ItemType::None && !mine().inventory.hasMaterial(static_cast<int32_t>(guard), 1);
        return answered(reply, before, request.stone);
    });
}

// For who has gone on meanwhile: the window of results would lie over his fight.
static void tell(ItemStrengthenResult result, int32_t before, const ItemSchema& after) {
    const std::pair<ItemStrengthenResult, const char*> words[] = {{Success, "succeeded"},
                                                                  {Failed, "failed"},
                                                                  {Damaged, "damaged"},
                                                                  {Downgraded, "lowered"},
                                                                  {Destroyed, "destroyed"}};
    const auto* const found = std::ranges::find(words, result, [](const auto& each) { return each.first; });
    // A result that is not in the list is passed over silently.
    if (found == std::end(words)) return;
    // The texts get the level tried and the one below the former: 8 and 6 for an item that was at
    // 7.
    Toast::ShowMsg(ItemDescTool::BuildName(ItemType{after.type}, true) + ": " +
                   textOf("strengthen", found->second, {before + 1, before - 1}));
}

// Returns the routine of the result window, or an empty one when there is no such window to wait
// for.
GlobalRoutine ItemStrengthenWindow::answered(const Result& reply, int32_t before, ItemType stone) {
    using enum TutorialInfoType;
    TutorialMgr::onTutorialInfoPassed(Info_09_1);
    // A reply without an item changes neither the item nor result_.
    if (!reply.item) return {};
    Set(reply.item, false);
    result_ = reply.result;
    // Redraws with the new item and result at once, before a result is laid over the window.
    InvalidateNow();
    WindowManager::InvalidateImmediate();
    if (!object()->active()) return tell(result_, before, *reply.item), GlobalRoutine();
    if (tabShortMode->selected()) {
        shortResult(before, *reply.item);
        ShowCannotGuardWarning();
        return {};
    }
    // Registered before the result window opens, since its Close sets off Info_09_3. The actions
    // may run late, hence the checks of self.
    for (const TutorialInfoType each : {Info_E_Strengthen_3, Info_09_3}) {
        TutorialMgr::setTriggerTutorial(each, [self = Ref(this), each] {
            if (!self) return;
            TutorialMgr::ShowTutorial(self->object(), each);
            if (each != Info_09_3) return;
            TutorialMgr::registerLinkAction(each, 1, [self] {
                if (self) self->Close();
            });
        });
    }
    auto* const effect = WindowManager::open<ItemStrengthenResultEff>();
    if (!effect) return {};
    // Set before Play, so that it is in place however early the player closes the effect.
    effect->onClosed = [self = Ref(this)] {
        if (self) self->OnResultEffClosed();
    };
    return effect->Play(reply.result, before, reply.item, stone);
}

// --- How it went, in short ---

void ItemStrengthenWindow::shortResult(int32_t before, const ItemSchema& after) {
    // The delay is added for a destroyed item alone; for the other results the tick is already
    // reached.
    destroyAfterTick_ = TimeUtil::GetCurrentTick();
    if (result_ == Destroyed) destroyAfterTick_ += TimeUtil::SecondsToTicks(delayForDestroyEffect);
    // DoInvalidate compares the tick just when it runs, so a redraw has to be ordered for that
    // moment.
    InvalidateAtTick(destroyAfterTick_);
    WindowManager::InvalidateAtTick(destroyAfterTick_);
    showResult(true);
    GUIHelper::setFormat(tmp_success, after.strengthen);
    GUIHelper::setFormat(tmp_fail, before + 1);
    GUIHelper::setFormat(damagedEff, before + 1);
    GUIHelper::setFormat(downEff, before + 1, before - 1);
    GUIHelper::setFormat(destroyEff, before + 1);
    SoundPlayer::PlaySfx(ItemStrengthenResultEff::soundOf(result_));
}

// Shows the effect of the last result, and the area whose tap ends it.
void ItemStrengthenWindow::showResult(bool shown) {
    // An effect needs both shown and its own result. Passing false therefore hides all five, and
    // passing true leaves the one that matches result_. The catcher may be null.
    const auto show = [&](ItemStrengthenResult result, SceneObject* effect, SceneObject* catcher) {
        const bool on = shown && result_ == result;
        setActive(effect, on);
        setActive(catcher, on);
    };
    show(Success, successEff, btnSuccess);
    show(Failed, failEff, nullptr); // the next tap may go on
    show(Damaged, damagedEff->object(), btnDamaged);
    show(Downgraded, downEff->object(), btnDown);
    show(Destroyed, destroyEff->object(), btnDestoryed);
}

void ItemStrengthenWindow::onClickBlock() {
    showResult(false);
    // After a success, a failure or a lost level the window stays open for another attempt.
    if (result_ != Damaged && result_ != Destroyed) return;
    // Damage that broke the item leads on to its restoration, with the item as param, before this
    // window closes.
    if (result_ == Damaged && mainItem() && mainItem()->broken()) leadTo({"ItemRestoreWindow"}, mainItem());
    Close();
}

void ItemStrengthenWindow::OnResultEffClosed() {
    onClickBlock();
    // Comes after the result has been seen; isGuardUsedUp_ has kept the news since the reply.
    ShowCannotGuardWarning();
}

// --- Tutorials ---

void ItemStrengthenWindow::offerTutorials() {
    using enum TutorialInfoType;
    constexpr ItemType firstStone{6973}; // the first one for weapons
    // The beginner series goes first. Info_09_1 is offered at each opening until answered marks it
    // as passed.
    if (ShowStrengthenBeginnerTutorial() || TutorialMgr::judgeTutorialPassed(Info_09_1)) return;
    // The first link selects this very stone, so the player must own one.
    if (!mine().inventory.hasMaterial(static_cast<int32_t>(firstStone), 1)) return;
    TutorialMgr::ShowTutorial(object(), Info_09_1);
    TutorialMgr::registerLinkAction(Info_09_1, 1, [self = Ref(this)] {
        if (self) self->selectGrid->setSelectItem(firstStone);
    });
    TutorialMgr::registerLinkAction(Info_09_1, 2, [self = Ref(this)] {
        if (self) self->press();
    });
}

// Returns true when it has taken over, which stops the ordinary tutorial in offerTutorials.
bool ItemStrengthenWindow::ShowStrengthenBeginnerTutorial() {
    using enum TutorialInfoType;
    if (TutorialMgr::curDoneTutorialType != Info_E_Strengthen_1) return false;
    TutorialMgr::ForceShowTutorial(object(), Info_E_Strengthen_2);
    // Given as a function, so the stone is looked up when its place is needed and not at
    // registration.
    TutorialMgr::registerDynamicTransform(Info_E_Strengthen_2, 1, [self = Ref(this)]() -> Rect* {
        ItemIconWidget* const stone = self ? self->FindSelectableStone() : nullptr;
        return stone ? &Rect::of(*stone->object()) : nullptr;
    });
    TutorialMgr::registerLinkAction(Info_E_Strengthen_2, 1, [self = Ref(this)] {
        // Looked up again at the tap, because the owned stones may have changed since the place
        // was shown.
        ItemIconWidget* const stone = self ? self->FindSelectableStone() : nullptr;
        if (stone) self->selectGrid->setSelectItem(stone->itemType());
    });
    TutorialMgr::registerLinkAction(Info_E_Strengthen_2, 2, [self = Ref(this)] {
        if (self) self->press();
    });
    return true;
}

// The first stone that the player has, or else the first one of the list.
ItemIconWidget* ItemStrengthenWindow::FindSelectableStone() const {
    ItemIconWidget* first = nullptr;
    for (SceneObject* const each : selectGrid->listGrid->Objs()) {
        auto* const stone = each->activeSelf() ? each->get<ItemIconWidget>() : nullptr;
        if (!stone) continue;
        // Kept as the fallback. The result stays null when no active entry has an icon.
        if (!first) first = stone;
        const auto* const handler = each->get<ButtonHandler>();
        // A stone counts as owned when its button can be pressed, or when it has no handler that
        // could forbid it.
        if (!handler || handler->interactable()) return stone;
    }
    return first;
}

// Presses the button as the player does, with all that this needs.
void ItemStrengthenWindow::press() {
    // offerButton sets the button's state during a redraw. Without this one, a stone selected just
    // before might not count yet.
    InvalidateNow();
    auto* const handler = btn->object()->get<ButtonHandler>();
    // A missing handler means no press here, unlike in FindSelectableStone.
    if (handler && handler->interactable()) OnBtn();
}

} // namespace game

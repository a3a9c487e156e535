/*
 * Lists the collections for which the player has materials, adds up the price, and on confirmation
 * works through them one by one. RefreshList builds `list_` and `totalPrice_` from the stock and
 * the two tabs. OnConfirm starts completeAll, which runs give for each collection; give sends one
 * request at a time and waits for its answer. `wasRefused_` carries a refusal from these answers
 * back to completeAll, and `block` is active during the run.
 */
#include "client/collections/sets/CollectionAutoCompleteWidget.h"

#include "client/answers/Unanswered.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/collections/sets/CollectionImprintWidget.h"
#include "client/collections/sets/CollectionListItem.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/ui/windows/UnderWay.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "messages/achievements/Collections.h"
#include "state/collections/CollectionStock.h"

namespace game {

AUTHORED(CollectionAutoCompleteWidget, WidgetBase, rows<CollectionListItem>(grid), Btn_Confirm, price, block,
         optional(Tab_IncludeEquip), Tab_RemainCheck, optional(nothing))

void CollectionAutoCompleteWidget::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    for (TabMenu* const each : {Tab_IncludeEquip.get(), Tab_RemainCheck.get()}) {
        // The equipment tab is optional and may be null.
        if (!each) continue;
        each->callback = [this](TabMenu& tab) {
            TabMenu::Toggle(tab);
            RefreshList();
        };
    }
}

void CollectionAutoCompleteWidget::Set() {
    EngineHelper::setActive(block, false);
    EngineHelper::setActive(Tab_IncludeEquip, false);
    if (Tab_IncludeEquip) Tab_IncludeEquip->setSelected(false);
    // The tabs are set before the list is built, as IsCompletable reads them.
    Tab_RemainCheck->setSelected(true);
    RefreshList();
}

// --- Which collections ---

// Whether the collection is open now and the player has something for it.
bool CollectionAutoCompleteWidget::IsCompletable(const CollectionData& data,
                                                 const CollectionStock& stock) const {
    // With the tab absent or not selected, collections of type Item are left out.
    const bool takesEquip = Tab_IncludeEquip && Tab_IncludeEquip->selected();
    return data.AutoCompletable() && (takesEquip || data.type != CollectionType::Item) &&
           !data.IsContentLocked() && data.IsInEventTime(TimeUtil::Now()) &&
           stock.HasImprintableMaterial(data, Tab_RemainCheck->selected());
}

void CollectionAutoCompleteWidget::RefreshList() {
    list_.clear();
    const TeamInfo* const team = Session::getTeamInfo();
    const CollectionTable* const table = Data::GetTable<CollectionTable>();
    // The old list is already gone here, so a missing character or table leaves it empty.
    if (!team || !table) return;
    const CollectionStock stock(*team);
    for (const CollectionData* const each : table->GetAll()) {
        if (IsCompletable(*each, stock)) list_.push_back(each);
    }
    totalPrice_ = CalcTotalPrice();
    EngineHelper::setActive(nothing, list_.empty());
    // The grid asks this widget for its rows, through Set with an index into `list_`.
    grid->SetData(this, true);
    grid->setPos(0);
    GUIHelper::setInt(price, totalPrice_, true);
    EngineHelper::setActive(price, totalPrice_ > 0);
    using Checker = ButtonHandler::Checker;
    // Confirming takes both enough gold for the whole price and at least one collection.
    GUIHelper::SetInteractable(Btn_Confirm,
                               Checker(RewardType::Gold, totalPrice_, ButtonHandler::OnGoToShop_Gold),
                               Checker(!list_.empty()));
}

// Takes each thing from a copy of the stock, since what one collection gets is gone for the next.
int64_t CollectionAutoCompleteWidget::CalcTotalPrice() const {
    CollectionStock stock(mine());
    int64_t total = 0;
    for (const CollectionData* const data : list_) {
        bool isFull = true;
        for (int32_t i = 0; i < std::ssize(data->materials); ++i) {
            const CollectionMaterial& mat = data->materials[i];
            // Say 5 are needed, 2 are in place and each costs 100. Missing are 3; if the stock has
            // 2, they cost 200 and the collection isn't full. With all 3 it is 300, and
            // collectCost comes on top if the other materials are complete too.
            const int32_t missing = mat.count - mine().getCollectionImprinted(*data, i);
            if (missing < 1) continue;
            const auto units = stock.FindItems(*data, mat, missing, Tab_RemainCheck->selected());
            stock.take(mat, units);
            // Widened before the multiplication, so that a large count times the cost doesn't
            // overflow 32 bits.
            total += int64_t{units.count()} * mat.imprintCost;
            isFull = isFull && units.count() == missing;
        }
        if (isFull) total += data->collectCost;
    }
    return total;
}

void CollectionAutoCompleteWidget::Set(int32_t idx, SceneObject& cell, bool force) {
    cell.need<CollectionListItem>().Set({.data = list_[static_cast<std::size_t>(idx)]}, force);
}

void CollectionAutoCompleteWidget::DoInvalidate() {
    // Redraws the rows but keeps the list and its price; these change in RefreshList.
    if (Session::getTeamInfo()) grid->Refresh(true);
}

// --- The work ---

void CollectionAutoCompleteWidget::OnConfirm() {
    if (ContentLocks::get().isLock(ContentLockType::Collection, true)) return;
    start(completeAll());
}

Routine CollectionAutoCompleteWidget::completeAll() {
    const BattlePowerUpHelper powerUp;
    EngineHelper::setActive(block, true);
    // A copy, because a tab or another call of RefreshList could rebuild `list_` while this
    // routine waits.
    const auto all = list_;
    wasRefused_ = false;
    for (std::size_t i = 0; i < all.size(); ++i) {
        grid->setPos(static_cast<int32_t>(i));
        // Asked just before its turn, since the collection may have been completed in the
        // meantime.
        if (!mine().isCollectionCompleted(all[i]->id)) co_await start(give(all[i]));
        grid->Refresh(true);
    }
    if (!wasRefused_) Toast::ShowMsg(Toast::Key("collection.autocomplete_confirmed")); // else he reads why
    // The list is built anew before the owner is told, and `block` goes last, so it stays up until
    // both are done.
    RefreshList();
    if (OnInvalidate) OnInvalidate();
    EngineHelper::setActive(block, false);
}

// False while an earlier request of this kind still waits for its answer. Another one would then do nothing,
// and its callbacks would never be called.
template <class Message>
static bool isAnswered() {
    return !UnderWay<Message>::isAny();
}

// Gives the materials one request after the other. When one is refused, its place in the collection stays as
// it was. Whoever loses the line goes on once he is back, with what is missing then.
Routine CollectionAutoCompleteWidget::give(const CollectionData* row) {
    const CollectionData& data = *row;
    // Shared with the callback, which may come when this routine has already ended and its own
    // variables are gone.
    const auto answered = std::make_shared<bool>();
    const auto onAnswer = [answered, self = Ref(this)](bool isDone) {
        // A lost line doesn't count as a refusal, since the request is tried again. The flag
        // gathers refusals over all collections of the run.
        if (self) self->wasRefused_ |= !isDone && !isLineLost();
        *answered = true;
        return GlobalRoutine();
    };
    bool isFull = true;
    // The step is at the end of the body, so that `continue` after a lost line repeats the same
    // material.
    for (int32_t i = 0; i < std::ssize(data.materials);) {
        co_await FieldBattleSceneParam::untilBack();
        co_await until(isAnswered<NetMsg::CollectionImprint>);
        const CollectionMaterial& mat = data.materials[i];
        // Worked out anew at each call: before the request to know what to look for, and after the
        // answer to see what really arrived.
        const auto missing = [&] { return mat.count - mine().getCollectionImprinted(data, i); };
        const auto units =
            CollectionStock(mine()).FindItems(data, mat, missing(), Tab_RemainCheck->selected());
        if (units.count() > 0) {
            *answered = false;
            CollectionImprintWidget::DoImprint(this, data, i, units, onAnswer);
            co_await until([&] { return *answered; });
            // The answer is unknown after a lost line. The next round counts what is missing
            // again, so materials that did arrive aren't given twice.
            if (isLineLost()) continue;
        }
        // One material left short is enough to skip the completion below, while the others are
        // still given. With 5 needed, 2 in place and 2 found, 1 stays missing.
        isFull = isFull && missing() < 1;
        ++i;
    }
    // Repeats after a lost line alone. If the completion had reached the character's data by then,
    // the condition ends the loop without another request.
    while (isFull && !mine().isCollectionCompleted(data.id)) {
        co_await until(isAnswered<NetMsg::CollectionComplete>);
        *answered = false;
        CollectionDetailWidget::DoComplete(this, data, onAnswer);
        co_await until([&] { return *answered; });
        // Any real answer ends the work here, a refusal too, so a refused completion isn't sent
        // again and again.
        if (!isLineLost()) co_return;
        co_await FieldBattleSceneParam::untilBack();
    }
}

bool CollectionAutoCompleteWidget::Close() {
    // The owner is told on closing as well, since materials may have been given before a run came
    // to its end.
    if (OnInvalidate) OnInvalidate();
    EngineHelper::setActive(block, false);
    return WidgetBase::Close();
}

} // namespace game

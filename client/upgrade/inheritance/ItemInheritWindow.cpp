/*
 * Pairs a strengthened source item with a suitable target and a ticket, shows the chances and the
 * price, and sends the request once an effect has played. Pickers and icons change source_ and
 * target_ and then call Invalidate; DoInvalidate redraws the window from these two and from the
 * selection of the ticket grid. Confirming starts a coroutine for the effect and the request, and
 * the reply opens the result panel, whose closing also closes the window. Show has to run first,
 * since it reads the param and gives the pickers their filters.
 */
#include "client/upgrade/inheritance/ItemInheritWindow.h"

#include <cmath>

#include "client/answers/Unanswered.h"
#include "client/net/stores/IStore.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/lock/LockUI.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemInheritTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "messages/growth/InheritItem.h"
#include "state/growth/Inheritance.h"

namespace game {

AUTHORED(ItemInheritProbElem, Component, tmp_level, tmp_prob)
AUTHORED(ItemInheritWindow, WidgetWindow, srcSelect, targetSelect, selectBoostGrid, srcItem, targetItem,
         optional(srcItemName), optional(targetItemName), optional(boostItemName), optional(probabilityTitle),
         rows<ItemInheritProbElem>(probDescGrid), priceWidget, btnConfirm, ItemInheritEff, InheritEffDuration,
         resultRoot, resultWord, resultIcon, resultName, Btn_CloseResult)

using EngineHelper::setActive;

namespace {

// The window could implement filter and onSelected just once, so the two pickers, which follow
// different rules, get an adapter that holds a pair of functions.
struct Choice : ItemSelectWidget::Handler<ItemSchema> {
    std::function<bool(const ItemSchema&)> suits;
    std::function<void(const std::shared_ptr<ItemSchema>&)> take;

    Choice(decltype(suits) suits, decltype(take) take) : suits(std::move(suits)), take(std::move(take)) {}
    int32_t filter(const ItemSchema& item) override { return suits(item); }
    void onSelected(const std::shared_ptr<ItemSchema>& item) override { take(item); }
};

// Asks before leaving for the shop; an answer other than Yes does nothing. The ticket is captured
// by value because the answer may come after this function has returned.
void GoToShop(ItemType ticket) {
    const auto answered = [ticket](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        ButtonHandler::DoGoToShop(IStore::get().FindMenuCategory(ticket, StoreMenuCategory::Consumption),
                                  nullptr);
    };
    MessageWindow::ShowYesNo("gotoshop_insufficientitem", answered, {ItemDescTool::BuildName(ticket, true)});
}

} // namespace

void ItemInheritWindow::onCreate() {
    onClick(btnConfirm, [this] { OnConfirm(); });
    onClick(Btn_CloseResult, [this] { Close(); });
    // A tap takes the same path as a choice, with null as the item. Releasing the source therefore
    // drops the target too, while releasing the target keeps the source.
    srcItem->callback = [this](ItemIconWidget&) { OnSelectSrcItem(nullptr); };
    targetItem->callback = [this](ItemIconWidget&) { OnSelectTargetItem(nullptr); };
}

void ItemInheritWindow::Show(bool show) {
    if (show) {
        setActive(resultRoot, false);
        setActive(ItemInheritEff, false);
        // The pointer form of any_cast gives null if param holds another type, so a ticket row or
        // an empty param leaves the window without a source instead of throwing.
        const auto* const item = std::any_cast<std::shared_ptr<ItemSchema>>(&param);
        source_ = item ? *item : nullptr;
        target_ = nullptr;
        listItems();
        selectBoostGrid->Init(Data::LoadedTable<ItemUpgradeTable>().inheritTickets, this, GoToShop);
        // The other form of the param. Both tests are needed, since the param may hold a ticket
        // pointer that is itself null. This comes after Init, which hands the grid its tickets.
        if (const auto* const ticket = std::any_cast<const ItemData*>(&param); ticket && *ticket) {
            selectBoostGrid->setSelectItem((*ticket)->id);
        }
    }
    WidgetWindow::Show(show);
}

// --- The items ---

void ItemInheritWindow::listItems() {
    const auto isStrong = [](const ItemSchema& item) { return item.strengthen != 0; };
    // Suitability is judged against the source, so without one no item passes. The item already
    // chosen as target is left out. The lambda reads source_ and target_ when it is called, so a
    // filter set once in Show follows later choices.
    const auto isBetter = [this](const ItemSchema& item) {
        return source_ && (!target_ || item.Id != target_->Id) && Inheritance::suits(*source_, item);
    };
    // The window keeps no pointer to the two Choice objects, so their lifetime rests with the
    // shared_ptr given to the picker. They capture this and must not be called once the window is
    // gone.
    srcSelect->SetHandler(
        srcSelect->Tab_Equip,
        std::make_shared<Choice>(isStrong, [this](const auto& item) { OnSelectSrcItem(item); }), {}, false);
    targetSelect->SetHandler(
        targetSelect->Tab_Equip,
        std::make_shared<Choice>(isBetter, [this](const auto& item) { OnSelectTargetItem(item); }), {},
        false);
}

void ItemInheritWindow::OnSelectSrcItem(const std::shared_ptr<ItemSchema>& item) {
    source_ = item;
    // The old target was judged against the old source, so it cannot be kept. Choosing the same
    // source again clears it as well.
    target_ = nullptr;
    Invalidate();
}
void ItemInheritWindow::OnSelectTargetItem(const std::shared_ptr<ItemSchema>& item) {
    target_ = item;
    Invalidate();
}

// --- What it shows ---

static void show(const std::shared_ptr<ItemSchema>& item, ItemIconWidget& icon, Label* name) {
    item ? icon.Set(item, true) : icon.Clear(ItemIconWidget::State::Empty1);
    // The name labels may be absent from the layout; then the icon alone is set.
    if (!name) return;
    setActive(name, item != nullptr);
    name->setText(item ? ItemDescTool::BuildName(item->type, true) : "");
}

void ItemInheritWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    // Drops a choice that has left the bag, so that neither the price nor the request refers to
    // it. This comes before the pickers are redrawn, because their filter reads both fields.
    for (auto* const each : {&source_, &target_}) {
        if (*each && !mine().inventory.findItem((*each)->Id)) *each = nullptr;
    }
    selectBoostGrid->DoInvalidate();
    srcSelect->DoInvalidate();
    targetSelect->DoInvalidate();
    show(source_, *srcItem, srcItemName);
    show(target_, *targetItem, targetItemName);
    const ItemType ticket = GetBoostType();
    if (setActive(boostItemName, ticket != ItemType::None)) {
        boostItemName->setText(ItemDescTool::BuildName(ticket, true));
    }
    showChances();
    offerButton();
}

void ItemInheritWindow::showChances() {
    const ItemType ticket = GetBoostType();
    // Chances need both items and a ticket. With the items but no ticket, the title is shown with
    // an empty text and the list is cleared.
    const bool isKnown = source_ && target_ && ticket != ItemType::None;
    if (setActive(probabilityTitle, source_ && target_)) {
        GUIHelper::setFormat(probabilityTitle, isKnown ? ItemDescTool::BuildName(ticket, true) + " " : "");
    }
    if (!isKnown) return probDescGrid->Clear();
    const ItemData &from = *source_->data(), &to = *target_->data();
    auto chances = Data::LoadedTable<ItemInheritTable>().GetProbToDisplay(
        from.rank, from.grade, to.rank, to.grade, source_->strengthen, target_->strengthen, true, ticket);
    // Lines from two levels below the source upwards get the bright colour. For a source at +10
    // the limit is 8, so +8, +9 and +10 are bright and +7 is dull.
    const int32_t thirdBest = source_->strengthen - 2;
    probDescGrid->SetData<ItemInheritProbElem>(
        chances, [thirdBest](const std::pair<int32_t, float>& chance, ItemInheritProbElem& line) {
            const auto& [level, prob] = chance;
            line.tmp_level->setText(format("+{0}", level));
            // prob is a fraction, capped at 1 and rounded to tenths of a percent: 0.1234 becomes
            // 123.4, then 123, then 12.3. A tie such as 0.0625 gives 62.5, which rounds to 62 and
            // shows as 6.2%.
            const float percent = std::nearbyint(std::min(prob, 1.0f) * 1000) / 10; // halves to even
            line.tmp_prob->setText(format("{0:F1}%", percent));
            line.tmp_prob->color = level >= thirdBest ? Color{1, 1, 0.6f, 1} : Color{0.6f, 0.6f, 0.4f, 1};
        });
}

void ItemInheritWindow::offerButton() {
    using Checker = ButtonHandler::Checker;
    const int32_t price = source_ && target_ ? Inheritance::price(*source_, *target_) : 0;
    priceWidget->Set(PriceInfo(RewardType::Topaz, price), 1);
    // The checks further down dereference both items, so this return has to come first. If both
    // are lacking, the source is asked for.
    if (!source_ || !target_) {
        return GUIHelper::SetInteractable(btnConfirm,
                                          need(false, source_ ? "inherit.notarget" : "inherit.nosource"));
    }
    GUIHelper::SetInteractable(btnConfirm, need(source_->strengthen != 0, "inherit.src_nostrengthen"),
                               need(!source_->broken(), "inherit.src_item_damaged"),
                               need(!target_->broken(), "inherit.target_item_damaged"),
                               need(GetBoostType() != ItemType::None, "inherit.need_boostitem"),
                               Checker(RewardType::Topaz, price, ButtonHandler::OnGoToShop_Topaz));
}

// --- What it does ---

void ItemInheritWindow::OnConfirm() {
    if (working_ || ContentLocks::get().isLock(ContentLockType::ItemStrengthen, true)) return;
    if (mustWait<NetMsg::InheritItem>()) return; // the answer may come while he watches the next work
    // The ids and the ticket are copied now, so a choice that changes during the effect does not
    // alter the request.
    if (source_ && target_) working_ = start(CoOnConfirm(source_->Id, target_->Id, GetBoostType()));
}

Routine ItemInheritWindow::CoOnConfirm(uint64_t source, uint64_t target, ItemType ticket) {
    {
        // The lock lives in this inner block and is released when the effect is over, before the
        // request is sent. It is given one second more than the effect takes: 4.1 for the default
        // 3.1.
        const auto lock = LockUI::Lock(InheritEffDuration + 1, false);
        setActive(ItemInheritEff, true);
        co_await seconds(InheritEffDuration);
        setActive(ItemInheritEff, false);
    }
    NetMsg::InheritItem request;
    request.srcItemUid = source;
    request.targetItemUid = target;
    request.useBoost = ticket != ItemType::None;
    request.boostItemType = ticket;
    // The level is noted before the request goes out, since the bag may already hold the new one
    // when the reply arrives. A target that is no longer found counts as level 0.
    const auto better = mine().inventory.findItem(target);
    const auto answered = [this, before = better ? better->strengthen
                                                 : 0](const NetMsg::InheritItem::Result& reply) {
        shortResult(reply.targetItem, before);
    };
    ask(this, request, answered, tellsIfLost(Toast::Key("unanswered")));
}

void ItemInheritWindow::shortResult(const std::shared_ptr<ItemSchema>& after, int32_t before) {
    if (!after) return;
    // Success is read from the levels: 5 before and 7 after gives the text for done, 5 and 5 the
    // one for nothing.
    resultWord->setText(textOf("inheritance", after->strengthen > before ? "done" : "nothing"));
    resultIcon->Set(after, true);
    resultName->setText(ItemDescTool::BuildName(ItemType{after->type}, true));
    // The window may be gone by the time the modal calls back, so a Ref is captured and tested
    // instead of a bare this.
    const auto close = [self = Ref(this)] {
        if (self) self->Close();
    };
    if (Modal* const modal = Modal::instance()) modal->Show(*resultRoot, object(), close, true);
}

} // namespace game

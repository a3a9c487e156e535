/*
 * Runs the player's own side of the market: his offers, the bag he picks new goods from, and a run
 * that collects all finished offers at once. Goods picked in itemSelect reach registerWidget
 * through onSelected and ShowRegister. News from the server leads to RefreshMyStatus, which asks
 * for the first page again; when a page arrives the list calls Invalidate, and DoInvalidate
 * redraws the parts. The button and the routine share collecting_, which keeps a second run from
 * starting.
 */
#include "client/store/market/ExchangeMyStatusWindow.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/net/LostLine.h"
#include "client/store/market/ExchangeWindow.h"
#include "client/ui/lock/LockUI.h"
#include "client/ui/windows/Window.h"
#include "data/quests/AchievementTable.h"
#include "state/market/Trading.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

using namespace NetMsg;

AUTHORED(ExchangeMyStatusWindow, WidgetBase, accumEarned, list, itemSelect, registerWidget,
         optional(Btn_WithdrawAll), within(objWithdrawAll, textWithdrawAll))

void ExchangeMyStatusWindow::onCreate() {
    onClick(Btn_WithdrawAll, [this] { OnWithdrawAll(); });
    list->onReceived = [this] { Invalidate(); };
}

// --- Shown and hidden ---

void ExchangeMyStatusWindow::Show(bool show) {
    WidgetBase::Show(show);
    if (!show) return;
    registerWidget->Show(false);
    // ExchangeSchemaWidgetList::Show empties the rows, so the first page is asked for only after
    // it.
    list->Show(true);
    RefreshMyStatus();
    // The page is passed twice because it is the handler for both ItemSchema and MaterialSchema.
    itemSelect->SetHandler(itemSelect->Tab_Equip, this, this, false);
    itemSelect->Show(true);
}

void ExchangeMyStatusWindow::onEnable() {
    GameClient* const client = GameClient::Instance;
    if (client) client->SubscribePacket(this, &ExchangeMyStatusWindow::OnNotifyState, true);
    listen(Session::onModifiedInventory, [this] { Invalidate(); });
    // After a lost connection the player has missed what was sold meanwhile.
    listen(FieldBattleSceneParam::begun, [this](const FieldBattleSceneParam&) { RefreshMyStatus(); });
}
void ExchangeMyStatusWindow::onDisable() {
    // Has to name the same handler as onEnable, or the subscription made there would not end.
    GameClient* const client = GameClient::Instance;
    if (client) client->SubscribePacket(this, &ExchangeMyStatusWindow::OnNotifyState, false);
}

void ExchangeMyStatusWindow::DoInvalidate() {
    const AchievementData* const earnings =
        Data::AchievementTable()->GetAchievementByType(AchievementTaskType::ExchangeAccumEarned);
    if (earnings) GUIHelper::setInt(accumEarned, mine().achievement.getProgress(earnings->GetId()), true);
    objWithdrawAll->setActive(static_cast<bool>(collecting_));
    list->DoInvalidate();
    itemSelect->DoInvalidate();
    GUIHelper::SetInteractable(Btn_WithdrawAll, HasListToClean());
    // This may close the register widget, if the goods in it are gone from the inventory by now.
    if (registering()) registerWidget->DoInvalidate();
}

// --- What he may offer ---

int32_t ExchangeMyStatusWindow::filter(const ItemSchema& item) {
    return Trading::isTradable(item) ? 1 : 0;
}
int32_t ExchangeMyStatusWindow::filter(const MaterialSchema& stack) {
    return Trading::countTradable(stack);
}
void ExchangeMyStatusWindow::onSelected(const std::shared_ptr<ItemSchema>& item) {
    ShowRegister(item);
}
void ExchangeMyStatusWindow::onSelected(const std::shared_ptr<MaterialSchema>& stack) {
    ShowRegister(stack);
}

void ExchangeMyStatusWindow::ShowRegister(const std::shared_ptr<IBelongItem>& goods) {
    // Set has to come first: Show asks for the market price of the goods that Set stores. The
    // list's count is later checked against limitCount.
    registerWidget->Set(goods, list->count(), this);
    registerWidget->Show(true);
}

// --- All that waits for him ---

void ExchangeMyStatusWindow::OnWithdrawAll() {
    if (collecting_) return;
    auto work = list->GetListToClean();
    if (work.empty()) return Toast::ShowMsg(Toast::Key("exchange.notablewithdrawall"));
    collecting_ = start(processWithdraw(std::move(work)));
    Invalidate();
}

// Takes back several offers, one after the other. It ends with the page, which also unlocks the screen.
Routine ExchangeMyStatusWindow::processWithdraw(std::vector<Row> work) {
    constexpr float secondsEach = 15;
    // Allows 15 seconds for each offer, so 4 offers give 60.
    const auto lock = LockUI::Lock(secondsEach * static_cast<float>(work.size()), true);
    // Shared, since the callbacks of each request write to it and may come after this routine has
    // ended.
    const auto result = std::make_shared<CleanResult>();
    for (const Row& offer : work) {
        // Without a connection all others would fail, too, and he would see a list from before.
        if (ExchangeWindow::isClosed() || isLineLost()) break;
        textWithdrawAll->setText(
            textOf("ExchangeWindow", "progress", {result->workCountDone, work.size(), result->errorCount}));
        // Whatever is not sold, so cancelled or out of time, takes the second way, which adds no
        // crystals to the sums.
        const bool isSold = offer->state == static_cast<uint8_t>(ExchangeState::SOLD_OUT);
        co_await (isSold ? DoCleanWithdraw(offer, result) : DoCleanReclaimCanceled(offer, result));
    }
    collecting_ = {};
    RefreshMyStatus();
    Invalidate();
    // Also reached after a break, so the sums cover only the offers handled until then.
    MessageWindow::ShowOk(
        "exchange.withdrawallresult", {},
        {result->workCountDone, result->totalPrice, result->totalfee, result->totalcrystal});
}

// Collects one sold offer and adds it to the sums. With a price of 1000 and 950 crystals in the
// reply, totalPrice grows by 1000, totalfee by 50 and totalcrystal by 950. A failure only raises
// errorCount, so the run can go on with the next offer. The routine waits until one of the two
// callbacks has set isDone, which they share with it.
Routine ExchangeMyStatusWindow::DoCleanWithdraw(Row offer, std::shared_ptr<CleanResult> result) {
    const auto isDone = std::make_shared<bool>(false);
    const auto collected = [=](const Exchange_Withdraw::Result& reply) {
        const auto credited = static_cast<int32_t>(RewardInfoUtil::GetCrystal(reply.reward.get()));
        result->totalPrice += offer->price;
        result->totalfee += offer->price - credited;
        result->totalcrystal += credited;
        ++result->workCountDone;
        *isDone = true;
    };
    list->DoWithdraw(offer->Id, collected, [=](const ReqError&) {
        ++result->errorCount;
        *isDone = true;
    });
    co_await until([isDone] { return *isDone; });
}

// Waits in the same way as DoCleanWithdraw, but only the counts change, as nothing was sold.
Routine ExchangeMyStatusWindow::DoCleanReclaimCanceled(Row offer, std::shared_ptr<CleanResult> result) {
    const auto isDone = std::make_shared<bool>(false);
    const auto takenBack = [=](const Exchange_Cancel::Result&) {
        ++result->workCountDone;
        *isDone = true;
    };
    list->DoCancel(offer->Id, takenBack, [=](const ReqError&) {
        ++result->errorCount;
        *isDone = true;
    });
    co_await until([isDone] { return *isDone; });
}

} // namespace game

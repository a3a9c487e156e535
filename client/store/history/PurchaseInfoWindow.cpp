/*
 * Lists the account's purchases, receives the waiting ones in one go and shows the details of a
 * single one. DoInvalidate draws everything from InAppMgr::purchases and runs again whenever
 * purchasesChanged fires, the tab is switched, or receiving starts or ends. Receiving them all is
 * a coroutine: receiving_ tells that it runs, and receiveAllWork_ asks it to go on. historyItem_
 * decides whether the details are open, so closing them means clearing it, not just hiding the
 * panel.
 */
#include "client/store/history/PurchaseInfoWindow.h"

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/store/InAppMgr.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/TopPanel.h"
#include "client/ui/windows/Window.h"
#include "data/store/StoreTable.h"

namespace game {

AUTHORED(PurchaseInfoWindow, ModalWindow, tabReceiveOnly, purchaseGrid, nothing, Btn_ReceiveAll, Btn_Close,
         within(objReceiveAllProgress, txtProgress, Btn_CancelReceiveAll),
         within(history, historyName, historyDesc, historyTimes))

using EngineHelper::setActive;

static std::string say(const std::string& key, std::initializer_list<FormatArg> args = {}) {
    return textOf("PurchaseInfoWindow", key, args);
}

void PurchaseInfoWindow::ShowWnd(bool fromSelectWindow) {
    WindowManager::open<PurchaseInfoWindow>(false, fromSelectWindow);
}

void PurchaseInfoWindow::onCreate() {
    SoundPlayer::PlaySfx("message_box");
    onClick(Btn_Close, [this] { Close(); });
    onClick(Btn_ReceiveAll, [this] { OnReceiveAll(); });
    onClick(Btn_CancelReceiveAll, [this] { OnCancelReceiveAll(); });
    // Used for a tap and for the back button. Without clearing historyItem_, the next redraw would
    // open the details again.
    const auto closeHistory = [this] {
        historyItem_ = nullptr;
        history->setActive(false);
    };
    onClick(history, closeHistory);
    history->need<TopPanel>().onBack = closeHistory;
    tabReceiveOnly->setSelected(true);
    // The tab works as a switch: each tap turns it over and draws the list by the new setting.
    tabReceiveOnly->callback = [this](TabMenu& tab) {
        tab.setSelected(!tab.selected());
        DoInvalidate();
    };
}

// Draws itself by DoInvalidate, because it is also used before a character is chosen: the other ways wait for
// one.
void PurchaseInfoWindow::onEnable() {
    ModalWindow::onEnable();
    showProcessing(false); // the list tells how far each purchase is
    // Each opening starts with the list, not with details left from the last time.
    historyItem_ = nullptr;
    listen(InAppMgr::purchasesChanged, [this] { DoInvalidate(); });
}

// --- The list ---

static bool isMine(const PaidPurchase& purchase) {
    bool isRepurchase = false;
    InAppMgr::purchases.GetPurchaseState(*purchase, isRepurchase);
    // Repurchases are left out here, because they are confirmed one by one with a question of
    // their own in the list item.
    return purchase->teamId == Session::teamId() && !isRepurchase;
}
static std::vector<PaidPurchase> receivable() {
    auto list = InAppMgr::purchases.GetMainPurchaseInfos_ReceiveAble();
    std::erase_if(list, [](const PaidPurchase& each) { return !isMine(each); });
    return list;
}

void PurchaseInfoWindow::DoInvalidate() {
    const bool isWaitingOnly = tabReceiveOnly->selected();
    auto list = InAppMgr::purchases.GetMainPurchaseInfos_InfoList(!isWaitingOnly);
    if (!isWaitingOnly) { // what is done comes last
        // Stable, so that both groups keep their order: with A and C confirmed, A B C D becomes B
        // D A C.
        std::ranges::stable_partition(
            list, [](const PaidPurchase& each) { return each->GetState() != PurchaseState::Confirmed; });
    }
    purchaseGrid->SetData<PurchaseInfoListItem>(list);
    // Matters only for an empty list: the text then says that there are refunded purchases, which
    // the full list shows.
    const bool hidesRefunded = isWaitingOnly && InAppMgr::purchases.HasVoidedPurchase();
    if (setActive(nothing, list.empty())) nothing->setText(say(hidesRefunded ? "refundedonly" : "nothing"));
    // The type is tested first, because the window may have been opened with a parameter that is
    // not a bool; that counts as not coming from the choice of characters.
    const bool isFromSelectWindow = param.type() == typeid(bool) && getParam<bool>();
    setActive(Btn_ReceiveAll, !isFromSelectWindow && !receiving_ && !receivable().empty());
    setActive(objReceiveAllProgress, static_cast<bool>(receiving_));
    showHistory();
}

// --- All that waits for this character ---

void PurchaseInfoWindow::OnReceiveAll() {
    auto list = receivable();
    if (receiving_ || list.empty()) return;
    // Has to be set before the start, since the loop reads it before its first purchase.
    receiveAllWork_ = true;
    receiving_ = start(progressReceiveAll(std::move(list)));
    DoInvalidate();
}

// Takes the goods of all purchases, one after the other, as long as the window is open. Those that fail stay
// in the list.
Routine PurchaseInfoWindow::progressReceiveAll(std::vector<PaidPurchase> list) {
    // The list is the coroutine's own copy, so redraws and finished purchases do not shift it
    // during the run. The flag is read between two purchases, so cancelling still waits for the
    // one under way.
    for (std::size_t i = 0; i < list.size() && receiveAllWork_; ++i) {
        txtProgress->setText(say("receiveprogress", {i + 1, list.size()}));
        // Shared with the callback, which may be called when the coroutine no longer exists. The
        // result code is ignored: a failure also counts as an answer, and the next purchase
        // follows.
        const auto isAnswered = std::make_shared<bool>(false);
        InAppMgr::ReceivePurchase(list[i], [isAnswered](int32_t) { *isAnswered = true; });
        co_await until([isAnswered] { return *isAnswered; });
    }
    // Cleared before the redraw, which otherwise would still show the progress and hide
    // Btn_ReceiveAll.
    receiving_ = {};
    DoInvalidate();
}

// --- One purchase in detail ---

void PurchaseInfoWindow::ShowHistory(const PaidPurchase& purchase) {
    historyItem_ = purchase;
    showHistory();
}

static std::string contentsOf(const StoreData& entry) {
    std::string lines;
    for (const std::string& each : StoreDescTool::BuildDescLines(entry))
        lines += (lines.empty() ? "" : "\n") + each;
    return lines;
}

static std::string timesOf(const PurchaseInfoSchema& purchase) {
    std::string lines;
    const auto add = [&](const char* what, uint32_t time) {
        // A time of 0 means that the step has not happened, and its line is left out. A purchase
        // that was created and paid but not completed gets two lines.
        if (time == 0) return;
        lines += (lines.empty() ? "" : "\n") +
                 say(what, {TimeUtil::FromUSecToLocal(time).text("yyyy-MM-dd HH:mm")});
    };
    add("createtime", purchase.createTime);
    add("purchasetime", purchase.purchaseTime);
    add("completetime", purchase.completeTime);
    add("voidedtime", purchase.voidedTime);
    // Each later payment adds its own times below those of the first one.
    for (const PaidPurchase& each : InAppMgr::purchases.GetRepurchaseInfos(purchase.payload.get(), false)) {
        add("repurchasetime", each->purchaseTime);
        add("repurchasecompletetime", each->completeTime);
        add("voidedtime", each->voidedTime);
    }
    return lines;
}

void PurchaseInfoWindow::showHistory() {
    const StoreData* const entry =
        historyItem_ ? Data::LoadedTable<StoreTable>().Get(historyItem_->storeId.get()) : nullptr;
    // The entry is null when no purchase is chosen or the table does not know its id. The panel is
    // then hidden, and the lines below, which need the entry, are not reached.
    if (!setActive(history, entry)) return;
    historyName->setText(StoreDescTool::BuildName(*entry));
    historyDesc->setText(contentsOf(*entry));
    historyTimes->setText(timesOf(*historyItem_));
}

// --- While a server is asked ---

// Tells at the edge of the screen that a purchase is being processed.
class PurchaseProcessing : public Component {
public:
    COMPONENT
};
AUTHORED(PurchaseProcessing, Component)

void PurchaseInfoWindow::showProcessing(bool show) {
    // One display for the whole program, loaded when it is first shown. Hiding it before that
    // loads nothing.
    static Ref<PurchaseProcessing> processing;
    if (show && !processing) processing = LoadUI<PurchaseProcessing>("ui/PurchaseProcessing");
    setActive(processing.get(), show);
}

} // namespace game

/*
 * Shows one purchase and offers the action that fits its state. Set hides the action buttons and
 * fills in the name; showState then turns on one button at most and colours the background to
 * match. The click handlers read purchase_ when they are clicked, so they act on whatever Set
 * stored last. Cancelling, paying again and the test refund pass through askFor, which checks the
 * state a second time after the player's answer.
 */
#include "client/store/history/PurchaseInfoListItem.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/net/login/LoginModule.h"
#include "client/store/InAppMgr.h"
#include "client/store/history/PurchaseInfoWindow.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "data/store/StoreTable.h"
#include "messages/system/ServerCommand.h"

namespace game {

AUTHORED(PurchaseInfoListItem, WidgetBase, storeName, status, Btn_Receive, Btn_Cancel, Btn_Pending,
         Btn_Repurchase, Btn_RepurchaseConfirm, Btn_ErrorUserNotify, Btn_History, iconBG, crBase, crReceive,
         crCancel, crPending, crRepurchase, crRepurchaseConfirm, crErrorUserNotify)

static std::string say(const std::string& key) {
    return textOf("PurchaseInfoWindow", key);
}

static PurchaseState stateOf(const PaidPurchase& purchase) {
    // The record in the list may be older than the one the payment system knows, so the latter is
    // looked up by payload and preferred. Without one, the given record decides.
    const PaidPurchase known = IAPSystemBase::findPurchase(purchase->payload.get());
    bool isRepurchase = false;
    return InAppMgr::purchases.GetPurchaseState(known ? *known : *purchase, isRepurchase);
}

static std::string nameOf(const PaidPurchase& purchase) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(purchase->storeId.get());
    // An entry the table does not have still gets a readable name: the text for unknown ids with
    // the id in brackets, as in "(abc)".
    return entry ? StoreDescTool::BuildName(*entry)
                 : textOf("etcmsg", "unknownstoreid") + "(" + purchase->storeId.get() + ")";
}

// The player agrees to something about that purchase. It may be paid before he does.
template <class Then>
static void askFor(const char* question, const PaidPurchase& purchase, Then then) {
    // The state is noted when the question opens and compared when the answer comes. If a purchase
    // was waiting for its receipt and became ready meanwhile, a Yes to cancelling it does nothing.
    // The purchase is captured by value, so the answer does not depend on the list item, which may
    // show another one by then.
    const auto answered = [=, asked = stateOf(purchase)](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes && stateOf(purchase) == asked) then(purchase);
    };
    MessageWindow::ShowYesNo(question, answered, {nameOf(purchase)});
}

void PurchaseInfoListItem::onCreate() {
    onClick(Btn_Receive, [this] { OnReceive(); });
    onClick(Btn_Cancel, [this] { OnCancel(); });
    onClick(Btn_Pending, [] { MessageWindow::ShowOk("purchase.pendingpayment"); });
    onClick(Btn_Repurchase, [this] { OnRepurchase(); });
    onClick(Btn_RepurchaseConfirm, [this] { OnRepurchaseConfirm(); });
    onClick(Btn_ErrorUserNotify, [this] { OnErrorUserNotify(); });
    onClick(Btn_History, [this] {
        if (auto* const window = getParent<PurchaseInfoWindow>()) window->ShowHistory(purchase_);
    });
    // For everyone but managers setup ends here, so the name does not react to taps.
    if (!Session::IsManager()) return;
    storeName->catchesPointer = true;
    onClick(storeName, [this] {
        if (testClick_.click()) TestRefund();
    });
}

// --- What it shows ---

void PurchaseInfoListItem::Set(const PaidPurchase& purchase, bool) {
    purchase_ = purchase;
    for (Button* const each : {Btn_Receive.get(), Btn_Cancel.get(), Btn_Pending.get(), Btn_Repurchase.get(),
                               Btn_RepurchaseConfirm.get(), Btn_ErrorUserNotify.get()}) {
        // An item can be given another purchase, so the button of the previous one has to go
        // before showState picks a new one.
        EngineHelper::setActive(each, false);
    }
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(purchase_->storeId.get());
    EngineHelper::setActive(Btn_History, entry);
    iconBG->color = crBase;
    storeName->setText(nameOf(purchase_));
    status->setText("");
    // For an entry missing from the table the status stays empty and no action is offered.
    if (entry) showState();
}

void PurchaseInfoListItem::showState() {
    using enum PurchaseState;
    bool isRepurchase = false;
    // GetPurchaseState also fills isRepurchase, which the text and the choice of button below
    // depend on.
    const PurchaseState state = InAppMgr::purchases.GetPurchaseState(*purchase_, isRepurchase);
    const bool isPending = state == WaitingForReceipt && InAppMgr::isPending(*purchase_);
    const bool isOfRepurchase = isRepurchase && (state == ReadyForConfirm || state == WaitingForReceipt);
    // Pending goes before the state's own text. The ending "Repurchase" is added in two states; a
    // voided purchase keeps its plain text even when isRepurchase is set.
    status->setText(say(isPending ? "pending" : toText(state) + (isOfRepurchase ? "Repurchase" : "")));
    const auto offerTo = [this](Button* button, const Color& color) {
        EngineHelper::setActive(button, true);
        iconBG->color = color;
    };
    switch (state) {
        case WaitingForReceipt:
            return isPending ? offerTo(Btn_Pending, crPending) : offerTo(Btn_Cancel, crCancel);
        case ReadyForConfirm:
            if (isRepurchase) return offerTo(Btn_RepurchaseConfirm, crRepurchaseConfirm);
            offerTo(Btn_Receive, crReceive);
            // Before a character is chosen the button can be seen but not used, since goods need
            // someone to receive them.
            return GUIHelper::SetInteractable(Btn_Receive, Session::getTeamInfo() != nullptr,
                                              hint("purchase.receiveingame"));
        case Voided:
            return offerTo(Btn_Repurchase, crRepurchase);
        case ErrorUserNotify:
            return offerTo(Btn_ErrorUserNotify, crErrorUserNotify);
        default:
            return;
    }
}

// --- What can be done ---

// Takes the goods. Only the character who has bought them can do so.
void PurchaseInfoListItem::OnReceive() {
    if (!Session::getTeamInfo()) return;
    if (purchase_->teamId == Session::teamId()) return InAppMgr::ReceivePurchase(purchase_);
    const auto login = LoginModule::Instance;
    const auto characters = login ? login->teamList() : nullptr;
    // Stands in when there is no login or no character list, so that the search below runs over an
    // empty list and ends in the general message.
    const std::vector<std::shared_ptr<SimpleTeamInfo>> none;
    const auto& mine = characters ? characters->teamlist : none;
    const auto buyer = std::ranges::find(mine, purchase_->teamId, &SimpleTeamInfo::teamId);
    // The buyer is named only if he is among the account's characters and has a name.
    if (buyer == mine.end() || (*buyer)->teamName.empty()) {
        MessageWindow::ShowOk("purchaseinfo.receive.other");
    } else {
        MessageWindow::ShowOk("purchaseinfo.receive.team", {}, {(*buyer)->teamName});
    }
}

void PurchaseInfoListItem::OnCancel() {
    const uint32_t delay = VersionCheckModule::serverstatus().PurchaseCancelCheck.MaxCheckDelay;
    // A fresh purchase cannot be cancelled yet, as it may still be in processing. With createTime
    // 1000 and a delay of 300 it is refused up to 1299, and from 1300 on the question appears. A
    // delay of 0 turns the wait off.
    if (delay != 0 && TimeUtil::GetCurrentUSec() < purchase_->createTime + delay) {
        MessageWindow::ShowOk("purchase.waitprocess");
        return;
    }
    askFor("purchase.confirm_cancel", purchase_,
           [](const PaidPurchase& each) { InAppMgr::cancelPuchase(each, "inapppurchase.canceled"); });
}

void PurchaseInfoListItem::OnRepurchase() {
    askFor("purchase.repurchase", purchase_, InAppMgr::RebuyQuery);
}
void PurchaseInfoListItem::OnRepurchaseConfirm() {
    askFor("purchase.repurchaseconfirm", purchase_, InAppMgr::RebuyConfirmPurchase);
}
void PurchaseInfoListItem::OnErrorUserNotify() {
    MessageWindow::ShowOk("purchase.errorusernotify", {}, {storeName->text});
}

// Acts for game masters as if the platform had taken the purchase back.
void PurchaseInfoListItem::TestRefund() {
    const auto repurchases = InAppMgr::purchases.GetRepurchaseInfos(purchase_->payload.get(), true);
    // The refund applies to the latest payment: if the purchase was paid again, that is the last
    // of its repurchases, otherwise the purchase itself.
    const PaidPurchase last = repurchases.empty() ? purchase_ : repurchases.back();
    const PurchaseState state = last->GetState();
    // Nothing is left to take back in these states.
    if (state == PurchaseState::Voided || state == PurchaseState::Canceled ||
        state == PurchaseState::ErrorUserNotify)
        return;
    askFor("purchase.confirm_testrefund", last, [](const PaidPurchase& each) {
        NetMsg::CheatServerCommand request;
        request.cmd = "purchasetest_setvoided";
        request.arg0 = each->payload;
        NetMsgExtension::Request(request, [each](const NetMsg::CheatServerCommand::Result&) {
            // The local record is changed only after the server has replied, and then
            // purchasesChanged lets an open list redraw itself.
            each->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
            each->voidedTime = TimeUtil::GetCurrentUSec();
            InAppMgr::purchasesChanged();
        });
    });
}

} // namespace game

// What was paid is shown to the platform server, one receipt after the other.
#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "client/net/stores/MailStock.h"
#include "client/net/web/PurchasePackets.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/store/InAppMgr.h"
#include "client/store/payment/IAPSystemBase.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"

namespace game {

using WebPlatform::Request;

static auto sameAs(const IIAPReceipt& receipt) {
    // The id is read once and copied, so the predicate does not depend on the receipt. Reading it
    // may throw.
    return [id = receipt.GetTransactionId()](const IAPSystemBase::Receipt& each) {
        return each->CheckTransactionId(id);
    };
}

static void tellFailure(const IIAPReceipt& receipt) {
    if (receipt.isPopupErrorMsg()) Toast::ShowMsg(Toast::Key("inapppurchase.platformfail"));
}

// --- The line of receipts ---

void IAPSystemBase::startValidating() {
    // May be called at any time: it does nothing until the player is signed in and the store is
    // connected, or while a loop already runs.
    if (isSignedIn_ && inappSystemAble && !coValidateReceipt)
        coValidateReceipt = startForLife(ValidateReceipt());
}

bool IAPSystemBase::CanValidateReceipt() const {
    return IsAbleInAppSystem() && Session::userNid() != 0;
}

// Looks once a second. A receipt that makes trouble does not keep the others waiting.
Routine IAPSystemBase::ValidateReceipt() {
    for (;;) {
        // The wait stands at the top, so that the continue below also costs a second. Otherwise
        // the loop would spin while nobody is signed in.
        co_await seconds(1);
        if (!CanValidateReceipt()) continue;
        try {
            if (IsUpdateAble()) {
                UpdateSub();
            } else if (const Receipt receipt = takeDueReceipt()) {
                // Waits for the end of this charge, so two receipts are not sent at the same time
                // and one curWorkTransactionId is enough.
                co_await validate(receipt);
            }
        } catch (const std::exception& e) {
            Logger::Exception(e, "A receipt cannot be charged");
            Toast::ShowMsg(Toast::Key("inapppurchase.platformfail"));
        }
        // Also reached after an exception. An id left here would make completePayment ignore that
        // transaction.
        curWorkTransactionId.clear();
    }
}

// The one that is due first leaves the line; null while none is.
IAPSystemBase::Receipt IAPSystemBase::takeDueReceipt() {
    const auto first = std::ranges::min_element(iapReceipts, {},
                                                [](const Receipt& each) { return each->getNextCheckTime(); });
    // With receipts due at 1150 and 1200, none is taken at 1140, and at 1160 the first one goes.
    // The other waits for a later round.
    if (first == iapReceipts.end() || TimeUtil::GetCurrentUSec() < (*first)->getNextCheckTime())
        return nullptr;
    const bool isLocked = ContentLocks::get().isLock(ContentLockType::Purchase_PendingCheck, true);
    // An unpaid receipt stays in the line with a later time, and this round ends without a charge.
    // While the content is locked the question is not asked, and the receipt goes to the platform
    // server like the others.
    if (!isLocked && (*first)->isPending()) {
        (*first)->recalcNextCheckTime(ReceiptErrorType::Pending);
        return nullptr;
    }
    const Receipt receipt = *first;
    // Leaves the line before its id is read: if that throws, the loop does not meet the same
    // receipt again every second.
    iapReceipts.erase(first);
    curWorkTransactionId = receipt->GetTransactionId();
    return receipt;
}

Routine IAPSystemBase::validate(Receipt receipt) {
    const bool isReward = DoCheckRewardPurchase(*receipt);
    // With a count of 0 rewards are switched off. The receipt leaves the line without being
    // consumed at the store.
    if (isReward && VersionCheckModule::serverstatus().PreOrderSetting.MaxTryCount == 0) co_return;
    if (isReward && Session::teamId() == 0) { // it belongs to a character
        curWorkTransactionId.clear();
        if (!isHasPurchaseByTransactionID(receipt->GetTransactionId())) iapReceipts.push_back(receipt);
        // The receipt went back with its old time and would be due again in the next round, so the
        // loop pauses until a character may have been chosen.
        co_await seconds(10);
        co_return;
    }
    // The receipt is dropped from the line here. Its id stays refused until consumeReceipt removes
    // it or a new connection clears the list.
    if (isBadTransaction(curWorkTransactionId)) {
        Log("It was refused before: " + curWorkTransactionId);
        co_return;
    }
    // Shared with the callback, because the answer may come when this routine has long ended.
    const auto isDone = std::make_shared<bool>(false);
    const Done done = [isDone](const std::string& error) {
        if (!error.empty()) Log(error);
        *isDone = true;
    };
    // False means that nothing was posted and no callback will come, so the wait is ended here.
    if (!DoValidateReceipt(receipt, done)) done("ProcessPurchaseNormal Fail");
    // Counted in real time: started at 100 with a longestCharge of 60, the wait ends at 160,
    // looking once a second.
    const double end = FrameLoop::realTime() + longestCharge;
    while (!*isDone && FrameLoop::realTime() < end) co_await seconds(1);
    // A purchase goes back into the line to be tried again. A reward does not, and comes back when
    // the store delivers it anew.
    if (!*isDone && !isReward) OnError("no answer", receipt, done);
}

bool IAPSystemBase::DoValidateReceipt(const Receipt& receipt, const Done& onDone) {
    return DoCheckRewardPurchase(*receipt) ? ProcessPurchaseReward(receipt, onDone)
                                           : ProcessPurchaseNormal(receipt, onDone);
}

// Comes after the platform server has accepted the receipt. Consumed earlier, it would no longer
// be delivered again if the charge broke off.
void IAPSystemBase::consumeReceipt(const Receipt& receipt, bool useAdEvent) {
    DoConsume(receipt, useAdEvent);
    unregisterBadTransaction(receipt->GetTransactionId());
}

void IAPSystemBase::chargeLater(const Receipt& receipt, ReceiptErrorType why) {
    tellFailure(*receipt);
    receipt->recalcNextCheckTime(why);
    // The receipt may be in the line already, put there by a timeout before a late failure, or
    // delivered again as another object with the same id. It is not added twice, and the queued
    // object gets the later time too.
    const auto queued = std::ranges::find_if(iapReceipts, sameAs(*receipt));
    if (queued == iapReceipts.end()) {
        iapReceipts.push_back(receipt);
    } else if (*queued != receipt) {
        (*queued)->recalcNextCheckTime(why);
    }
}

// --- A purchase ---

Request IAPSystemBase::platformRequest(std::string_view path) {
    const std::string& known = Request::platformServerAddr;
    return Request::Build(known.empty() ? ownPlatformServer : known, path);
}

static void insertFields(Request& request, const IIAPReceipt::Fields& fields) {
    for (const auto& [name, value] : fields) request.insertParam(name, value);
}

// False means that nothing was sent and onDone was not called. After true the result comes through
// onCharged or OnError, and both call onDone.
bool IAPSystemBase::ProcessPurchaseNormal(const Receipt& receipt, const Done& onDone) {
    const std::string marketId = receipt->GetMarketProductId();
    // The way goes from the store's product id to the market row, and from its storeid to the row
    // with the price and the points.
    const auto* const product = Data::LoadedTable<StoreTable_Market>().findByMarketId(marketId);
    const StoreData* const row = product ? Data::LoadedTable<StoreTable>().Get(product->storeid) : nullptr;
    const IIAPReceipt::Fields fields = receipt->GetParamsForPurchaseNormal();
    if (!row || fields.empty() || !WebPlatformClient::Instance) {
        LogWarning(
            format("It cannot be charged: {0}, {1}", marketId, row ? "no receipt" : "not in the store"));
        return false;
    }
    Request request = platformRequest(Request::Url_Purchase);
    request.insertParam("marketType", static_cast<int32_t>(marketType))
        .insertParam("packageName", PackageName())
        .insertParam("deviceId", PlatformUtil::deviceId())
        .insertParam("gameItemId", row->id)
        .insertParam("marketItemId", marketId)
        .insertParam("orderId", receipt->GetTransactionId())
        .insertParam("user_nid", Session::userNid())
        .insertParam("price", GetMarketPriceForPlatformSvr(*this, *row))
        .insertParam("product_name", row->id)
        .insertParam("cash", row->priceInfo.price)
        .insertParam("real_charge", row->pointCount)
        .insertParam("bonus_charge", 0);
    insertFields(request, fields);
    // Set after the checks, because the return above does not take it back. onCharged and OnError
    // do.
    InAppMgr::processing(true);
    const Ref<IAPSystemBase> self(this);
    const auto failed = [=](const std::string& error) {
        if (self) self->OnError(error, receipt, onDone);
    };
    WebPlatformClient::Instance->PostForm<PacketPlatformPurchase>(
        request,
        [=](const PacketPlatformPurchase* reply) {
            if (!reply) throw FormatException("The answer cannot be read");
            if (self) self->onCharged(*reply, receipt, *row, onDone);
        },
        failed, [=](const std::exception& error) { failed(error.what()); });
    return true;
}

void IAPSystemBase::onCharged(const PacketPlatformPurchase& reply, const Receipt& receipt,
                              const StoreData& row, const Done& onDone) {
    InAppMgr::processing(false);
    // The progress is taken over whatever the result code says, since the reply may tell of the
    // purchase even when it refuses the receipt.
    if (!reply.payloadKey.empty()) updatePurchaseInfo(reply.payloadKey, ePurchaseProgress{reply.progress});
    if (reply.resultCode == PacketPlatformPurchase::Result_SUCC) {
        onAccepted(reply, receipt, row);
    } else if (reply.resultCode == PacketPlatformPurchase::Result_RetryReceiptLater) {
        chargeLater(receipt, ReceiptErrorType::Normal);
    } else {
        Toast::ShowMsg(Toast::Key("inapppurchase.platformfail"));
        // Refused for good: the receipt is neither queued nor consumed, and if the store delivers
        // it again, validate stops at this id.
        registerBadTransaction(receipt->GetTransactionId());
    }
    InAppMgr::offerChanged(row.id);
    const bool isOk = reply.resultCode == PacketPlatformPurchase::Result_SUCC;
    // The text goes to the log. For validate it is the call that counts, which ends its wait.
    onDone(isOk ? "" : format("ProcessPurchaseNormal Fail {0}", reply.resultCode));
}

void IAPSystemBase::onAccepted(const PacketPlatformPurchase& reply, const Receipt& receipt,
                               const StoreData& row) {
    // If no answer came within 60 seconds, OnError has queued the receipt again. When success
    // arrives at second 70, it has to leave the line, or it would be charged once more.
    std::erase_if(iapReceipts, sameAs(*receipt)); // this answer may come late
    consumeReceipt(receipt, true);
    InvalidatePurchaseUI();
    askWhenFree([] { MessageWindow::ShowOk("purchase.success"); }); // some pay hours before it comes
    InAppMgr::paid(row.id);
    // The payload may belong to another account, whose record is not here. Then the game server is
    // not asked on behalf of this one.
    if (findPurchase(reply.payloadKey)) PurchaseBuyReadyForConfirm(reply.payloadKey);
}

void IAPSystemBase::OnError(const std::string& error, const Receipt& receipt, const Done& onDone) {
    InAppMgr::processing(false);
    // Queued before onDone, so the receipt already waits in the line when validate ends its round.
    chargeLater(receipt, ReceiptErrorType::NetworkFail);
    onDone(error);
}

// --- A reward for ordering the game before it was there, which comes by mail ---

bool IAPSystemBase::ProcessPurchaseReward(const Receipt& receipt, const Done& onDone) {
    const IIAPReceipt::Fields fields = DoGetParamsForPurchaseReward(*receipt);
    // As with a purchase, false means that nothing was posted, and validate ends the wait itself.
    if (fields.empty() || !WebPlatformClient::Instance) return false;
    Request request = platformRequest(Request::Url_CouponGift);
    request.insertParam("server_nid", LoginStep::User::selectedGameServerIdx())
        .insertParam("marketType", static_cast<int32_t>(marketType))
        .insertParam("packageName", PackageName())
        .insertParam("deviceId", PlatformUtil::deviceId())
        .insertParam("user_nid", Session::userNid())
        .insertParam("char_nid", Session::teamId());
    insertFields(request, fields);
    WebPlatformClient::Instance->PostForm<PacketPlatformGift>(
        request,
        [self = Ref(this), receipt, onDone](const PacketPlatformGift* reply) {
            // The receipt is consumed after success alone; otherwise the store keeps it for
            // another delivery.
            if (self && reply && reply->resultCode == PacketPlatformGift::Result_SUCC) {
                self->consumeReceipt(receipt, false);
                MailStock::refreshMailStatus();
            }
            // Called for a refusal too, and without an error text, so the loop goes on to the next
            // receipt and this one is not queued again.
            onDone("");
        },
        onDone, [onDone](const std::exception& error) { onDone(error.what()); });
    return true;
}

} // namespace game

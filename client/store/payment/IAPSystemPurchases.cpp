// From the wish to buy something to the store's own window, and from what was paid to the goods.
#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/news/NotifierManager.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/InAppMgr.h"
#include "client/store/payment/IAPSystemBase.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "core/settings/BuildSetting.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/store/PlatformPurchases.h"
#include "records/cash/UserPurchaseInfo.h"
#include "state/purse/MoneyLimit.h"

namespace game {

using Result = BuyItemResultType;

static constexpr float longestPayment = 60; // seconds for which the player can touch nothing but the store
// Real seconds that giveUp waits before a request counts as failed.
static constexpr int32_t longestAnswer = 30;

static void tell(const std::string& key) {
    Toast::ShowMsg(Toast::Key(key));
}

template <class Message, class Answered>
void IAPSystemBase::ask(Message request, Answered answered, std::function<void()> failed) {
    // Shared by the answer, the error and the timeout. Whichever comes first sets it and takes
    // back processing(true), so that happens once for each request.
    const auto isOver = std::make_shared<bool>(false);
    const auto end = [isOver, failed = std::move(failed)] {
        // An error after the timeout, or a timeout after the answer, ends here, so failed runs at
        // most once.
        if (std::exchange(*isOver, true)) return;
        InAppMgr::processing(false);
        if (failed) failed();
    };
    InAppMgr::processing(true);
    if (!GameClient::Instance) return end();
    NetMsgExtension::RequestWithLock(
        std::move(request),
        [self = Ref(this), isOver, answered](const typename Message::Result& reply) {
            // A late answer finds the flag set and leaves the sign alone, which may by then belong
            // to another request. The answer itself is still handed on, so a caller can see failed
            // first and answered afterwards.
            if (!std::exchange(*isOver, true)) InAppMgr::processing(false);
            // Because of this test the answered callbacks may hold a plain this. There is no such
            // test for failed, which must not touch the component.
            if (self) answered(reply);
        },
        [end](const ReqError&) { end(); });
    startForLife(giveUp(isOver, end)); // a server that says nothing may still answer later
}

Routine IAPSystemBase::giveUp(std::shared_ptr<bool> isOver, std::function<void()> failed) {
    co_await realSeconds(longestAnswer);
    // What is called here is the end function of ask, which also takes the sign of work away.
    if (!*isOver) failed();
}

// --- What may be bought ---

bool IAPSystemBase::CheckRestrict(const StoreData& row) const {
    static const UserPurchaseInfo none;
    const Session* const session = Session::instance();
    // Without a session or a team nothing can be checked, and the purchase is refused.
    if (!session || !session->teamInfo) return false;
    // An account without a purchase record is judged by an empty one.
    const UserPurchaseInfo& account = session->userPurchaseInfo ? *session->userPurchaseInfo : none;
    return StoreTable::CheckRestrict(row, *session->teamInfo, account, InAppMgr::purchases, true,
                                     TimeUtil::GetCurrentUSec());
}

int32_t IAPSystemBase::CheckJpTradeInfo(const StoreData& row) const {
    static Maybe<JpTradeInfoSchema> unknown;
    TeamInfo* const team = Session::getTeamInfo();
    const int32_t price = GetMarketPriceForPlatformSvr(*this, row);
    return static_cast<int32_t>(MoneyLimit::check(team ? team->jpTradeInfo : unknown, price));
}

void IAPSystemBase::updateJpTradeFund(const IAPSystemBase& system, const PurchaseInfoSchema& record) {
    TeamInfo* const team = Session::getTeamInfo();
    // Money counts as spent when the purchase becomes ready to confirm. The same progress told
    // twice does not count twice, because updatePurchaseInfo drops it as old news before it gets
    // here.
    const bool isCounted = BuildSetting::runtimeStage() == BuildStage::MAPLE && team &&
                           team->jpTradeInfo.present() &&
                           record.GetProgress() == ePurchaseProgress::ReadyForConfirm;
    const StoreData* const row =
        isCounted ? Data::LoadedTable<StoreTable>().Get(record.storeId.get()) : nullptr;
    if (!row) return;
    JpTradeInfoSchema& spent = team->jpTradeInfo.edit();
    // Comes before the addition, so that the price is added to the month that runs now.
    MoneyLimit::beginMonth(spent);
    spent.accumulatedCash += GetMarketPriceForPlatformSvr(system, *row);
}

// Keeps the age that the player has confirmed. There may have been no record of it before.
static void ageConfirmed(TeamInfo& mine, const NetMsg::JpTradeAgeConfirm&,
                         const NetMsg::JpTradeAgeConfirm::Result& reply) {
    mine.jpTradeInfo.edit().selectAgeType = reply.confirmAgeType;
}
static const Replies ages(ageConfirmed);

// --- Buying ---

void IAPSystemBase::BuyQuery(const StoreData* row) {
    // The checks go from top to bottom and the first that fails ends the attempt, so players hear
    // one reason at a time.
    if (!row) return tell("inapppurchase.wait");
    const int32_t limit = CheckJpTradeInfo(*row);
    if (limit == 2) return void(MessageWindow::ShowOk("jpTradeLimitOver"));
    if (limit == 1) return InAppMgr::ageWanted();
    if (!CheckRestrict(*row)) return tell("store.restrictLimit");
    const auto [able, reason] = isAbleInAppPurchase();
    if (!able) return tell(reason == 2 ? "inapppurchase.alreadyreceipt" : "inapppurchase.wait");
    // An earlier purchase of this product without a receipt has to be settled first. Even after it
    // is cancelled, players have to press again, since askToCancel starts nothing new.
    if (const Purchase waiting = FindPurchaseInfoWaitingReceipt(*row)) return askToCancel(waiting);
    if (GetMarketItemId(row->id).empty()) return tell("inapppurchase.wait");
    if (row->category != StoreCategory::ContentOpen) return BuyQuerySub(*row);
    // For this category one purchase under way is enough to refuse another, before the player is
    // even asked.
    if (InAppMgr::purchases.CountPurchasing(row->id, 0) > 0) return tell("store.restrictLimit");
    // The row is held as a plain pointer until the player answers, so it must belong to a table
    // that stays loaded.
    MessageWindow::ShowYesNo("purchase.contentopen", [self = Ref(this), row](MessageWindowResultType answer) {
        if (self && answer == MessageWindowResultType::Yes) self->BuyQuerySub(*row);
    });
}

void IAPSystemBase::askToCancel(const Purchase& waiting) {
    const uint32_t delay = VersionCheckModule::serverstatus().PurchaseCancelCheck.MaxCheckDelay;
    // With a createTime of 1000 and a delay of 600, players are told to wait at 1599 and may
    // cancel from 1600 on. A delay of 0 lets them cancel at once.
    if (delay != 0 && TimeUtil::GetCurrentUSec() < waiting->createTime + delay) {
        MessageWindow::ShowOk("purchase.waitprocess");
        return;
    }
    MessageWindow::ShowYesNo(
        "purchase.cancelwaitingreceipt", [self = Ref(this), waiting](MessageWindowResultType answer) {
            // Looked up again when the player answers, because the receipt may have come while the
            // window was open, and what is paid must not be cancelled. A record that is gone does
            // not count as paid.
            const Purchase known = findPurchase(waiting->payload.get());
            const bool isPaid = known && known->GetState() != PurchaseState::WaitingForReceipt;
            if (self && answer == MessageWindowResultType::Yes && !isPaid)
                self->cancelPuchase(waiting, "inapppurchase.canceled");
        });
}

void IAPSystemBase::BuyQuerySub(const StoreData& row) {
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::AE_ClickProduct);
    NetMsg::BuyItemQuery request;
    request.storeId = row.id;
    request.platform = static_cast<int32_t>(marketType);
    begin(request);
}

// Asks for one purchase at a time. On a slow line players press again, and each answer opens the store's
// window: they would pay twice. The request may still be answered when players see nothing of it any more.
template <class Query>
void IAPSystemBase::begin(const Query& request) {
    // The pointer is weak, so nobody has to reset it: it expires when the request lets go of its
    // callback, whether an answer came or not. Buying and rebuying share it, so one blocks the
    // other.
    if (!beginning_.expired()) return void(Toast::ShowMsg(hint("waitsforanswer")));
    const auto waiting = std::make_shared<bool>(); // goes with the request
    beginning_ = waiting;
    // The callback does not read waiting, but holding it is what keeps beginning_ alive, also
    // after giveUp has hidden the sign of work. Without the capture a second press would get
    // through.
    ask(request, [this, waiting](const typename Query::Result& reply) {
        onQueryAnswered(reply.result, reply.purchase);
    });
}

void IAPSystemBase::onQueryAnswered(BuyItemResultType result, const Purchase& purchase) {
    if (result == Result::Wait) return tell("inapppurchase.wait");
    if (result == Result::Restricted) return tell("inapppurchase.restricted");
    if (result != Result::Ok) return StoreHelper::onError(result);
    // The game server has already opened the purchase. If the store cannot be asked for the money,
    // the purchase is cancelled, or it would go on waiting for a receipt and stand in the way of
    // the next one.
    if (!PurchaseStart(purchase)) cancelPuchase(purchase, "inapppurchase.fail");
}

bool IAPSystemBase::PurchaseStart(const Purchase& record) {
    const Detail product = record ? findProductInfo(record->storeId.get()) : nullptr;
    // Tested before anything is locked or recorded, so the caller has nothing to undo after false.
    if (!IsAbleInAppSystem() || !product || record->payload.empty()) return false;
    lockUI = LockUI::Lock(longestPayment, true);
    if (Session::HasInstance()) Session::instance()->SwitchingApp = true;
    startForLife(endPaymentWith(lockUI));
    SetPurchasing(record);
    tell("purchase.start");
    // The record goes in before the store is asked, because updatePurchaseInfo ignores a payload
    // that it does not know.
    insertPurchaseInfo(record);
    InAppMgr::offerChanged(record->storeId.get());
    DoPurchase(product, record->payload.get());
    return true;
}

// The record must not be null. It stays here after the payment has ended, so isPayingFor speaks of
// the purchase started last and not of an open window.
void IAPSystemBase::SetPurchasing(const Purchase& record) {
    curPurchasing = record;
    purchasingByStoreId[record->storeId.get()] = record;
}

IAPSystemBase::Purchase IAPSystemBase::GetLastTryPurchase(const std::string& storeId) const {
    const auto found = purchasingByStoreId.find(storeId);
    return found == purchasingByStoreId.end() ? nullptr : found->second;
}

// Ends the payment after a while, because the store may never report a result.
Routine IAPSystemBase::endPaymentWith(std::shared_ptr<LockUI::LockState> lock) {
    co_await seconds(lock->Duration);
    // A later payment has its own lock and must not be ended by this one. If one ends after 10
    // seconds and the next starts at second 20, the first routine wakes at 60, finds another lock
    // and leaves it alone.
    if (lockUI == lock) processPurchaseEnd();
}

void IAPSystemBase::processPurchaseEnd() {
    if (Session::HasInstance()) Session::instance()->SwitchingApp = false;
    // The member is emptied before the lock is disposed of, so this may be called again, by the
    // store's result and by the timeout, and the second call finds nothing to do.
    if (const auto lock = std::exchange(lockUI, nullptr)) lock->Dispose();
}

// Taken by value, because the record may be exchanged below.
void IAPSystemBase::cancelPuchase(Purchase record, const std::string& toastKey) {
    if (!record) return tell("cancelPuchase == null");
    tell(toastKey);
    const auto repurchases = InAppMgr::purchases.GetRepurchaseInfos(record->payload.get(), true);
    // When there are repurchases for this payload, the last of them is cancelled in place of the
    // record that was passed in.
    if (!repurchases.empty()) record = repurchases.back();
    if (!Session::HasInstance()) return;
    NetMsg::BuyItemCancel request;
    request.payload = record->payload;
    NetMsgExtension::Request(
        request, [self = Ref(this), payload = request.payload.get()](const NetMsg::BuyItemCancel::Result&) {
            // The record changes when the server has answered; until then it keeps its progress.
            // If the purchase was paid in the meantime, isOldNews keeps it from turning into a
            // cancelled one.
            if (self) self->updatePurchaseInfo(payload, ePurchaseProgress::Canceled);
        });
}

void IAPSystemBase::cancelPayment(const std::string& toastKey) {
    // Cancels what was started last. Before the first purchase this is null, which cancelPuchase
    // only reports.
    cancelPuchase(curPurchasing, toastKey);
    processPurchaseEnd();
}

// --- The goods ---

void IAPSystemBase::PurchaseBuyReadyForConfirm(const std::string& payload) {
    NetMsg::BuyItemReadyForConfirm request;
    request.payload = payload;
    // Nothing is left to do with the answer: onCharged has already taken the new progress from the
    // platform server's reply. The request goes through ask for the sign of work and its timeout.
    ask(request, [](const NetMsg::BuyItemReadyForConfirm::Result&) {});
}

// Whether the reason for the refusal may pass, so that the player can try again later.
static bool mayPass(Result result) {
    return result == Result::Wait || result == Result::MaxInventorySize || result == Result::MaxWarehouseSize;
}

void IAPSystemBase::PurchaseBuyConfirm(const Purchase& record, ResultLink resultLink) {
    NetMsg::BuyItemConfirm request;
    request.payload = record->payload;
    // The link is optional. After a timeout it hears 2, and if the answer comes late after all, 1
    // as well, so it has to bear two calls.
    const auto tellEnd = [resultLink = std::move(resultLink)](int32_t result) {
        if (resultLink) resultLink(result);
    };
    ask(
        request,
        [this, record, tellEnd](const NetMsg::BuyItem::Result& reply) {
            StoreHelper::onBuyResult(reply);
            const bool isOk = reply.result == Result::Ok;
            // With a full inventory the record keeps its progress, so the player can make room and
            // confirm again. Other refusals mark it as an error, and success as confirmed.
            if (!mayPass(reply.result)) {
                updatePurchaseInfo(record->payload.get(),
                                   isOk ? ePurchaseProgress::Confirmed : ePurchaseProgress::Error);
            }
            InAppMgr::offerChanged(record->storeId.get());
            tellEnd(1);
        },
        [tellEnd] { tellEnd(2); });
}

// --- Buying again what was taken back ---

void IAPSystemBase::RebuyQuery(const Purchase& record) {
    NetMsg::RebuyItemQuery request;
    request.payload = record->payload;
    request.storeId = record->storeId;
    request.platform = static_cast<int32_t>(marketType);
    // The answer takes the same way as that of a first purchase, so the store opens for the
    // purchase in the reply, not for this old record.
    begin(request);
}

void IAPSystemBase::RebuyConfirm(const Purchase& record) {
    NetMsg::RebuyItemConfirm request;
    request.payload = record->payload;
    ask(request, [this, payload = record->payload.get()](const NetMsg::RebuyItemConfirm::Result& reply) {
        // A refusal leaves the record as it was.
        if (reply.result != Result::Ok) return StoreHelper::onError(reply.result);
        updatePurchaseInfo(payload, ePurchaseProgress::Confirmed);
    });
}

// --- The records ---

void IAPSystemBase::SetPurchaseInfos(std::vector<Purchase> purchases) {
    // The records come before the loop starts, since an accepted receipt is matched to them by its
    // payload.
    InAppMgr::purchases.init(std::move(purchases));
    isSignedIn_ = true;
    unableAutoRefesh = false; // the store may still hold what went wrong before
    // Signing in and connecting may happen in either order. Each of them calls this, and the one
    // that comes second starts the loop.
    startValidating();
    InvalidatePurchaseUI();
}

void IAPSystemBase::insertPurchaseInfo(const Purchase& record) {
    InAppMgr::purchases.insertNewData(record);
    InvalidatePurchaseUI();
}

IAPSystemBase::Purchase IAPSystemBase::findPurchase(std::string_view payload) {
    const auto& all = InAppMgr::purchases.purchaseInfos();
    const auto found =
        std::ranges::find_if(all, [=](const Purchase& each) { return each->payload.get() == payload; });
    return found == all.end() ? nullptr : *found;
}

// Two servers tell of a purchase, so old news may come late: what is received stays so, and what is paid is
// no longer cancelled.
static bool isOldNews(ePurchaseProgress known, ePurchaseProgress told) {
    using enum ePurchaseProgress;
    // A purchase ready to confirm ignores a late Canceled but takes Confirmed or Error. A
    // cancelled one still takes ReadyForConfirm, so a payment that arrives after the cancelling
    // counts.
    return known == told || known == Confirmed ||
           (known == ReadyForConfirm && (told == Canceled || told == WaitingForReceipt));
}

void IAPSystemBase::updatePurchaseInfo(const std::string& payload, ePurchaseProgress progress) {
    const Purchase known = findPurchase(payload);
    if (!known || isOldNews(known->GetProgress(), progress)) return;
    const Purchase updated = InAppMgr::purchases.updatePurchase(payload, progress);
    // The returned record already has the new progress, which updateJpTradeFund tests.
    if (updated) updateJpTradeFund(*this, *updated);
    InvalidatePurchaseUI();
}

IAPSystemBase::Purchase IAPSystemBase::FindPurchaseInfoWaitingReceipt(const StoreData& row) {
    return InAppMgr::purchases.FindPurchaseInfoWaitingReceipt(row);
}

void IAPSystemBase::InvalidatePurchaseUI() {
    InAppMgr::purchasesChanged();
    NotifierManager::Notify(NotifyType::PurchaseInfo);
}

} // namespace game

/*
 * Keeps the list of store purchases and answers what state they are in. A purchase is known by its
 * payload; one whose voidedPayload is filled repurchases the purchase with that payload, so
 * records form chains that start at a main purchase. init must load the list first, since it drops
 * null entries and sorts by creation time, and the chain walk relies on both. The queries then
 * either follow a chain to its last link or look at each record by itself.
 */
#include "records/cash/InappPurchaseMgr.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/store/StoreData.h"

namespace game {

namespace {

// Gives the earliest match in list order, or null. Entries are dereferenced unchecked, which
// init's removal of nulls allows.
InappPurchaseMgr::Purchase firstOf(const InappPurchaseMgr::Purchases& purchases, auto match) {
    const auto found = std::ranges::find_if(purchases, [&](const auto& p) { return match(*p); });
    return found == purchases.end() ? nullptr : *found;
}

// What the player should look at.
const std::vector<PurchaseState>& unfinished() {
    using enum PurchaseState;
    static const std::vector<PurchaseState> states = {ReadyForConfirm, WaitingForReceipt, ErrorUserNotify};
    return states;
}

bool contains(const std::vector<PurchaseState>& states, PurchaseState state) {
    return std::ranges::find(states, state) != states.end();
}

} // namespace

void InappPurchaseMgr::init(Purchases purchases) {
    purchaseInfos_ = std::move(purchases);
    std::erase(purchaseInfos_, nullptr);
    // Oldest first, so that a repurchase comes after what it replaces. Records with equal times
    // keep the order in which they arrived.
    std::ranges::stable_sort(
        purchaseInfos_, [](const Purchase& x, const Purchase& y) { return ComparePurchaseInfo(*x, *y) < 0; });
}

int32_t InappPurchaseMgr::ComparePurchaseInfo(const PurchaseInfoSchema& x, const PurchaseInfoSchema& y) {
    // The second comparison yields 1 or 0: times 5 and 9 give -1, 9 and 5 give 1, equal ones 0.
    return x.createTime < y.createTime ? -1 : x.createTime > y.createTime;
}

// Replaces the record with the same payload in its place, or appends a new one. Nothing is sorted
// again, so a new record should be the latest. The argument must not be null.
void InappPurchaseMgr::updatePurchase(Purchase purchase) {
    const auto old = std::ranges::find(purchaseInfos_, purchase->payload,
                                       [](const Purchase& p) -> const Text& { return p->payload; });
    if (old == purchaseInfos_.end()) {
        purchaseInfos_.push_back(std::move(purchase));
    } else {
        *old = std::move(purchase);
    }
}

InappPurchaseMgr::Purchase InappPurchaseMgr::updatePurchase(std::string_view payload,
                                                            ePurchaseProgress progress) {
    const auto fail = [&]() -> Purchase {
        Logger::Error(format("updatePurchase failed {0} {1}", payload, progress));
        return nullptr;
    };
    const Purchase purchase = find(payload);
    if (!purchase) return fail();

    // Confirming a repurchase also settles the purchase that it replaces. Both checks come before
    // the first change, so a failure leaves the two records as they were.
    if (progress == ePurchaseProgress::Confirmed && !purchase->voidedPayload.empty()) {
        const Purchase replaced = find(purchase->voidedPayload.get());
        if (!replaced || !replaced->IsRepurchasable()) return fail();
        replaced->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_REPURCHASE);
    }
    purchase->progress = static_cast<int32_t>(progress);
    if (progress == ePurchaseProgress::Confirmed) purchase->completeTime = TimeUtil::GetCurrentUSec();
    if (progress == ePurchaseProgress::ReadyForConfirm) purchase->purchaseTime = TimeUtil::GetCurrentUSec();
    return purchase;
}

PurchaseState InappPurchaseMgr::GetPurchaseState(const PurchaseInfoSchema& purchase,
                                                 bool& repurchasing) const {
    // The last repurchase that is not canceled decides. If B replaces A and C replaces B, the
    // state of A is that of C.
    const Purchases repurchases = GetRepurchaseInfos(purchase.payload.get(), true);
    repurchasing = !repurchases.empty();
    return repurchasing ? repurchases.back()->GetState() : purchase.GetState();
}

// Follows the chain in one pass. Take A, then B and C that both replace A, with B canceled, then D
// that replaces C: the result for A is C, D, or B, C, D when canceled ones are kept.
InappPurchaseMgr::Purchases InappPurchaseMgr::GetRepurchaseInfos(std::string_view mainPayload,
                                                                 bool removeCanceled) const {
    Purchases chain;
    std::string_view current = mainPayload;
    for (const Purchase& purchase : purchaseInfos_) { // each comes after the one that it replaces
        const bool canceled = purchase->IsCanceled();
        if (purchase->voidedPayload.get() != current || (canceled && removeCanceled)) continue;
        chain.push_back(purchase);
        // A canceled attempt does not move the chain on, so the next attempt at the same purchase
        // is still found.
        if (!canceled) current = purchase->payload.get();
    }
    return chain;
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetMainPurchaseInfos(
    const std::vector<PurchaseState>& filterTypes) const {
    Purchases found;
    for (const Purchase& purchase : purchaseInfos_) {
        if (!purchase->voidedPayload.empty() || purchase->IsCanceled()) continue;
        bool repurchasing;
        const PurchaseState state = GetPurchaseState(*purchase, repurchasing);
        // Without a filter each main purchase is listed once. Otherwise it is listed as often as
        // its state occurs in the filter, normally once or not at all.
        const auto times = filterTypes.empty() ? 1 : std::ranges::count(filterTypes, state);
        found.insert(found.end(), times, purchase);
    }
    return found;
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetMainPurchaseInfos_InfoList(bool typeAll) const {
    return GetMainPurchaseInfos(typeAll ? std::vector<PurchaseState>() : unfinished());
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetMainPurchaseInfos_ReceiveAble() const {
    return GetMainPurchaseInfos({PurchaseState::ReadyForConfirm});
}

bool InappPurchaseMgr::IsReceiveAble() const {
    // Goes by the main purchase's own state and does not follow its repurchases.
    return std::ranges::any_of(purchaseInfos_, [](const Purchase& p) {
        return p->voidedPayload.empty() && p->GetState() == PurchaseState::ReadyForConfirm;
    });
}

bool InappPurchaseMgr::IsRepurchasable(std::string_view payload) const {
    return std::ranges::any_of(
        purchaseInfos_, [&](const Purchase& p) { return p->payload == payload && p->IsRepurchasable(); });
}

int32_t InappPurchaseMgr::getNoticeCount(uint64_t teamId) const {
    return static_cast<int32_t>(std::ranges::count_if(purchaseInfos_, [&](const Purchase& p) {
        // Repurchases count as well, each by its own state.
        return p->teamId == teamId && contains(unfinished(), p->GetState());
    }));
}

int32_t InappPurchaseMgr::CountPurchasing(std::string_view storeId, uint64_t teamId) const {
    return static_cast<int32_t>(std::ranges::count_if(purchaseInfos_, [&](const Purchase& p) {
        // A teamId of 0 counts the purchases of all characters.
        return p->storeId == storeId && (teamId == 0 || p->teamId == teamId) && p->IsPurchasing();
    }));
}

InappPurchaseMgr::Purchase InappPurchaseMgr::FindPurchaseInfoWaitingReceipt(
    const StoreData& storeData) const {
    return firstOf(purchaseInfos_, [&](const PurchaseInfoSchema& p) {
        return p.storeId == storeData.id && p.GetState() == PurchaseState::WaitingForReceipt;
    });
}

InappPurchaseMgr::Purchase InappPurchaseMgr::find(std::string_view payload) const {
    return firstOf(purchaseInfos_, [&](const PurchaseInfoSchema& p) { return p.payload == payload; });
}

bool InappPurchaseMgr::hasState(PurchaseState state) const {
    return std::ranges::any_of(purchaseInfos_, [&](const Purchase& p) { return p->GetState() == state; });
}

} // namespace game

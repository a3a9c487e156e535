/*
 * Keeps store purchases, sorted by creation time on init, and follows how each one goes on. A
 * purchase whose voidedPayload is empty is a main one; otherwise it replaces the purchase with
 * that payload, and such replacements form a chain. GetRepurchaseInfos walks the chain,
 * GetPurchaseState takes the state from its end, and the main lists filter by that. The walk runs
 * once from front to back, so a replacement must stand behind what it replaces.
 */
#include "state/purse/InappPurchaseMgr.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"

namespace game {

namespace {

// ReadyForConfirm must stay first: GetMainPurchaseInfos_ReceiveAble filters by the first element
// alone.
constexpr PurchaseState openStates[] = {PurchaseState::ReadyForConfirm, PurchaseState::WaitingForReceipt,
                                        PurchaseState::ErrorUserNotify};

bool isOneOf(PurchaseState state, std::span<const PurchaseState> states) {
    return std::ranges::find(states, state) != states.end();
}

std::shared_ptr<PurchaseInfoSchema> updateFailed(std::string_view payload, ePurchaseProgress progress) {
    Logger::Error(format("updatePurchase failed {0} {1}", payload, progress));
    return nullptr;
}

} // namespace

void InappPurchaseMgr::init(List<std::shared_ptr<PurchaseInfoSchema>> srcList) {
    purchaseInfos = std::move(srcList.edit());
    // Nulls go before the sort, which dereferences the entries, as do the searches later.
    std::erase(purchaseInfos, nullptr);
    std::ranges::stable_sort(purchaseInfos,
                             [](const auto& x, const auto& y) { return ComparePurchaseInfo(*x, *y) < 0; });
}

int32_t InappPurchaseMgr::ComparePurchaseInfo(const PurchaseInfoSchema& x, const PurchaseInfoSchema& y) {
    // Gives -1, 0 or 1 with no subtraction of times, which could wrap: 5 and 9 give 0 - 1.
    return (x.createTime > y.createTime) - (x.createTime < y.createTime);
}

std::shared_ptr<PurchaseInfoSchema> InappPurchaseMgr::find(std::string_view payload) const {
    for (const auto& purchase : purchaseInfos) {
        if (purchase->payload == payload) return purchase;
    }
    return nullptr;
}

bool InappPurchaseMgr::has(PurchaseState state) const {
    return std::ranges::any_of(purchaseInfos, [&](const auto& p) { return p->GetState() == state; });
}

void InappPurchaseMgr::updatePurchase(std::shared_ptr<PurchaseInfoSchema> purchase) {
    // An unknown payload makes find return null, which is not in the list, so the search ends at
    // end(). A known one is replaced in its place.
    const auto found = std::ranges::find(purchaseInfos, find(purchase->payload));
    if (found == purchaseInfos.end()) {
        insertNewData(std::move(purchase));
    } else {
        *found = std::move(purchase);
    }
}

std::shared_ptr<PurchaseInfoSchema> InappPurchaseMgr::updatePurchase(std::string_view payload,
                                                                     ePurchaseProgress progress) {
    const std::shared_ptr<PurchaseInfoSchema> purchase = find(payload);
    if (!purchase) return updateFailed(payload, progress);
    // The checks come before the first change, so a failed confirmation leaves both purchases as
    // they were. On success the replaced one is marked as repurchased.
    if (progress == ePurchaseProgress::Confirmed && !purchase->voidedPayload.empty()) {
        const std::shared_ptr<PurchaseInfoSchema> replaced = find(purchase->voidedPayload);
        if (!replaced || !replaced->IsRepurchasable()) return updateFailed(payload, progress);
        replaced->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_REPURCHASE);
    }
    purchase->progress = static_cast<int32_t>(progress);
    if (progress == ePurchaseProgress::Confirmed) purchase->completeTime = TimeUtil::GetCurrentUSec();
    if (progress == ePurchaseProgress::ReadyForConfirm) purchase->purchaseTime = TimeUtil::GetCurrentUSec();
    return purchase;
}

InappPurchaseMgr::State InappPurchaseMgr::GetPurchaseState(const PurchaseInfoSchema& purchase) const {
    const Purchases chain = GetRepurchaseInfos(purchase.payload, true);
    // Nothing replaced it, so its own state counts. The second value tells whether the state comes
    // from a replacement.
    if (chain.empty()) return {purchase.GetState(), false};
    return {chain.back()->GetState(), true};
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetRepurchaseInfos(std::string_view mainPayload,
                                                                 bool removeCanceled) const {
    Purchases chain;
    std::string_view current = mainPayload;
    for (const auto& purchase : purchaseInfos) {
        if (purchase->voidedPayload != current) continue;
        const bool canceled = purchase->IsCanceled();
        if (!canceled || !removeCanceled) chain.push_back(purchase);
        // A canceled attempt does not move the chain on, so another can replace the same purchase.
        // If B (canceled) and C replace A, and D replaces C, the result for A is B, C, D, or C, D
        // without the canceled ones.
        if (!canceled) current = purchase->payload.get();
    }
    return chain;
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetMainPurchaseInfos(
    std::span<const PurchaseState> filterTypes) const {
    Purchases found;
    for (const auto& purchase : purchaseInfos) {
        if (!purchase->voidedPayload.empty() || purchase->IsCanceled()) continue;
        // The filter looks at the end of the chain, but the list gets the main purchase. An empty
        // filter lets all through that got this far.
        if (filterTypes.empty() || isOneOf(GetPurchaseState(*purchase).state, filterTypes)) {
            found.push_back(purchase);
        }
    }
    return found;
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetMainPurchaseInfos_InfoList(bool typeAll) const {
    return typeAll ? GetMainPurchaseInfos() : GetMainPurchaseInfos(openStates);
}

InappPurchaseMgr::Purchases InappPurchaseMgr::GetMainPurchaseInfos_ReceiveAble() const {
    return GetMainPurchaseInfos(std::span(openStates, 1));
}

std::shared_ptr<PurchaseInfoSchema> InappPurchaseMgr::FindPurchaseInfoWaitingReceipt(
    std::string_view storeId) const {
    for (const auto& purchase : purchaseInfos) {
        if (purchase->storeId == storeId && purchase->GetState() == PurchaseState::WaitingForReceipt) {
            return purchase;
        }
    }
    return nullptr;
}

bool InappPurchaseMgr::IsReceiveAble() const {
    // Judges a main purchase by its own state, without its chain.
    return std::ranges::any_of(purchaseInfos, [](const auto& purchase) {
        return purchase->voidedPayload.empty() && purchase->GetState() == PurchaseState::ReadyForConfirm;
    });
}

int32_t InappPurchaseMgr::getNoticeCount(uint64_t teamId) const {
    // Replacements count here in their own right.
    return static_cast<int32_t>(std::ranges::count_if(purchaseInfos, [&](const auto& purchase) {
        return purchase->teamId == teamId && isOneOf(purchase->GetState(), openStates);
    }));
}

bool InappPurchaseMgr::IsRepurchasable(std::string_view payload) const {
    return std::ranges::any_of(purchaseInfos, [&](const auto& purchase) {
        return purchase->payload == payload && purchase->IsRepurchasable();
    });
}

int32_t InappPurchaseMgr::CountPurchasing(std::string_view storeId, uint64_t teamId) const {
    return static_cast<int32_t>(std::ranges::count_if(purchaseInfos, [&](const auto& purchase) {
        // A teamId of 0 counts the purchases of all characters.
        return purchase->storeId == storeId && (teamId == 0 || purchase->teamId == teamId) &&
               purchase->IsPurchasing();
    }));
}

} // namespace game

/*
 * Turns the store's products into details and receipts, and later casts them back to this
 * backend's own types to work on them. UpdateSub looks at the store at intervals and keeps the
 * unpaid receipts in iapPendingCancelChecks from one look to the next. DoConsume confirms a
 * purchase at the store, and DoGetParamsForPurchaseReward builds the form for a reward from the
 * receipt's Android payload.
 */
#include "client/store/payment/IAPSystem_StoreIAP.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/payment/IAPReceiptStoreIAP.h"
#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"

namespace game {

// A receipt or product of this backend.
template <class Own, class Interface>
static const Own& castTo(const Interface& object) {
    // The cast of a pointer gives null for a foreign type, which becomes an exception with a
    // message here.
    if (const auto* const same = dynamic_cast<const Own*>(&object)) return *same;
    throw InvalidCastException("It comes from another store");
}

bool IAPSystem_StoreIAP::DoIsAbleInAppSystem() const {
    return isConnected_ && OutsideStore::get().signsReceipts();
}

std::vector<IAPSystemBase::Detail> IAPSystem_StoreIAP::createProducts() const {
    std::vector<Detail> all;
    for (const OutsideStore::Product& each : OutsideStore::get().products()) {
        all.push_back(std::make_shared<IAPProductDetailStoreIAP>(each));
    }
    return all;
}

IAPSystemBase::Receipt IAPSystem_StoreIAP::createReceipt(const OutsideStore::Product& product) const {
    return std::make_shared<IAPReceiptStoreIAP>(product);
}

void IAPSystem_StoreIAP::onPaymentPostponed(const OutsideStore::Product& product) {
    OnDeferred_Android(createReceipt(product));
}

// --- A look at the store ---

static bool isUnpaid(const IAPSystemBase::Receipt& receipt) {
    return receipt->isPending();
}

bool IAPSystem_StoreIAP::IsUpdateAble() const {
    // Receipts that are all paid stop the updates until they are gone. A single unpaid one keeps
    // them going even when unableAutoRefesh is set.
    return std::ranges::any_of(iapReceipts, isUnpaid) || (!unableAutoRefesh && iapReceipts.empty());
}

// Forgets purchases that were unpaid at the last look and have not been paid since: the player has given them
// up.
void IAPSystem_StoreIAP::UpdateSub() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (now < refreshAutoNextTime) return;
    // Moved on before the loop, because GetTransactionId may throw: the next try then waits a
    // period instead of coming with the next update.
    refreshAutoNextTime = now + PeriodTime_StoreIAPRefresh;
    for (const Receipt& each : std::exchange(iapPendingCancelChecks, {})) {
        const std::string id = each->GetTransactionId();
        std::erase_if(iapReceipts, [&](const Receipt& other) { return other->CheckTransactionId(id); });
    }
    // The exchange above has emptied the list, and the erasing is done, so only receipts that are
    // still queued and unpaid are noted for the next look.
    std::ranges::copy_if(iapReceipts, std::back_inserter(iapPendingCancelChecks), isUnpaid);
    DoRefresh();
}

// --- Payments ---

void IAPSystem_StoreIAP::DoPurchase(const Detail& detail, const std::string& payload) {
    OutsideStore::get().buy(castTo<IAPProductDetailStoreIAP>(*detail).product().id, payload);
}

// Whether this very purchase is still open. The same product may have been bought again since.
static bool isStillOpen(const OutsideStore::Product& bought) {
    return std::ranges::any_of(OutsideStore::get().products(), [&](const OutsideStore::Product& each) {
        return each.id == bought.id && each.transactionId == bought.transactionId;
    });
}

void IAPSystem_StoreIAP::DoConsume(const Receipt& receipt, bool useAdEvent) {
    const OutsideStore::Product& product = castTo<IAPReceiptStoreIAP>(*receipt).product();
    // confirm takes only a product id. If a product was bought as T1 and then again as T2, a late
    // call for T1 would confirm T2; it ends here instead, before the ad events too.
    if (!isStillOpen(product)) return;
    OutsideStore::get().confirm(product.id);
    if (!useAdEvent) return;
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::AE_PaymentSuccess);
    PelandroMgr::EventCheck_PurchaseEnd(product.storeId);
    AdModuleMgr::eventPurchase(product.storeId, product.currency, toText(product.price),
                               product.transactionId);
}

bool IAPSystem_StoreIAP::DoCheckReceiptValid(const IIAPReceipt& receipt) const {
    const std::string text = castTo<IAPReceiptStoreIAP>(receipt).product().receipt;
    // Either mark is enough; an empty receipt has neither and is refused.
    return text.find("purchaseState") != text.npos || text.find("GPA") != text.npos;
}

IIAPReceipt::Fields IAPSystem_StoreIAP::DoGetParamsForPurchaseReward(const IIAPReceipt& receipt) const {
    const PurchaseUnit_AndroidPayload payload = castTo<IAPReceiptStoreIAP>(receipt).androidPayload();
    const auto order = JsonSerialize::deserializeFromJson<PurchaseUnit_ReceiptPayload>(payload.json, false);
    if (!order) return {};
    const std::string& id = order->productId;
    const std::string& known = VersionCheckModule::serverstatus().PreOrderSetting.AOSRewardID;
    // For "rewardset.gold_pack" the part after the first dot is "gold_pack", and the gift becomes
    // "goldpack". Without a dot, find gives npos, and npos + 1 wraps to 0, so the whole id is
    // used. An id equal to AOSRewardID keeps its dots and underscores.
    const std::string gift = id == known ? id : replaceAll(id.substr(id.find('.') + 1), "_", "");
    return {{"giftItemId", gift},
            {"marketItemId", id},
            {"receipt", payload.getEncodeReceipt()},
            {"signature", payload.getEncodeSignature()}};
}

} // namespace game

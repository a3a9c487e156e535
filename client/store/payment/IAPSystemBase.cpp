/*
 * Keeps the connection to the outside store, the products it offers and the receipts that wait to
 * be charged. Init comes first, then initStartIAP. The backend answers with SetProductTable, which
 * opens the store and starts the charging loop if the player is signed in. Paid receipts enter
 * iapReceipts through completePayment, unpaid ones through OnDeferred_Android, and the loop takes
 * them out again. While that list holds anything, isAbleInAppPurchase refuses a new purchase.
 */
#include "client/store/payment/IAPSystemBase.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/net/session/Session.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/store/InAppMgr.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "engine/device/Device.h"
#include "state/purse/MoneyLimit.h"

namespace game {

void IAPSystemBase::Log(const std::string& text) {
    if (VersionCheckModule::serverGroup() != "LIVE") Logger::Log("[IAP] " + text);
}

void IAPSystemBase::LogWarning(const std::string& text) {
    if (VersionCheckModule::serverGroup() != "LIVE") Logger::Warning("[IAP] " + text);
}

// --- The connection to the store ---

void IAPSystemBase::Init() {
    inappSystemAble = false;
    reinitCheckCount = VersionCheckModule::serverstatus().IAPSetting.MaxReinitCount;
}

Routine IAPSystemBase::initStartIAP() {
    coValidateReceipt.stop();
    // The loop clears this id at the end of a round, which a stopped loop does not reach. An id
    // left behind would make completePayment take the same transaction for known and drop it.
    curWorkTransactionId.clear();
    if (inappSystemAble) {
        startValidating();
        co_return;
    }
    // A new connection starts from nothing: the store delivers its open purchases again, and
    // refused ids get another try.
    iapReceipts.clear();
    badTransactionIDs.clear();
    iapPendingCancelChecks.clear();
    unableAutoRefesh = false;
    refreshAutoNextTime = 0;
    // SetProductTable looks each product up in this table, so the backend may not connect before
    // it is loaded.
    co_await until([] { return Data::CheckTableLoaded<StoreTable_Market>(); });
    DoInitStartIAP();
}

void IAPSystemBase::SetProductTable(const std::vector<Detail>& products) {
    Log(format("SetProductTable {0}", products.size()));
    SetInAppSystemAble(true);
    // The new list replaces the old one. A product without a row in the market table is left out,
    // so findProductInfo gives null for it.
    productsDicByMarketItemId.clear();
    for (const Detail& each : products) {
        const auto* const row =
            Data::LoadedTable<StoreTable_Market>().findByMarketId(each->GetMarketProductId());
        if (row) productsDicByMarketItemId[row->storeid] = each;
    }
    startValidating();
}

std::pair<bool, int32_t> IAPSystemBase::isAbleInAppPurchase() const {
    if (!IsAbleInAppSystem()) return {false, 1};
    if (!iapReceipts.empty()) return {false, 2};
    return {true, 0};
}

// Each call sets the time anew: at 1000 it becomes 1010, and a second call at 1005 moves it to
// 1015. Without forcedRestart an earlier stopAutoRefresh stays in force.
void IAPSystemBase::startAutoRefresh(bool forcedRestart) {
    if (forcedRestart) unableAutoRefesh = false;
    refreshAutoNextTime = TimeUtil::GetCurrentUSec() + PeriodTime_AutoStart;
}

// --- Products ---

IAPSystemBase::Detail IAPSystemBase::findProductInfo(const std::string& storeId) const {
    const auto found = productsDicByMarketItemId.find(storeId);
    return found == productsDicByMarketItemId.end() ? nullptr : found->second;
}

void IAPSystemBase::getProductCost(const std::string& storeId, std::string& price,
                                   std::string& currencyCode) const {
    // Cleared first, so that an unknown product leaves two empty strings and not what the caller
    // had in them.
    price.clear();
    currencyCode.clear();
    if (const Detail product = findProductInfo(storeId)) product->getProductCost(price, currencyCode);
}

// The monthly limit, the sum already spent and the price sent to the platform server all come from
// here, so they agree.
int32_t IAPSystemBase::GetMarketPriceForPlatformSvr(const IAPSystemBase& system, const StoreData& row) {
    return MoneyLimit::priceOf(row, system.MarketPlatform(), system.MarketSubType());
}

std::string IAPSystemBase::GetMarketItemId(const std::string& storeId) const {
    return StoreHelper::GetMarketItemId(storeId, MarketPlatform(), MarketSubType()).get();
}

std::string IAPSystemBase::PackageName() {
    return BuildSetting::currentSetting().packageName_And.get();
}

bool IAPSystemBase::isGalaxyStoreMode() {
    return BuildSetting::currentSetting().buildStage == BuildStage::BIRCHGALAXYSTORE;
}

// --- Receipts ---

static auto isOf(std::string_view transactionId) {
    // Keeps a view and no copy, so the id has to outlive the predicate.
    return [=](const IAPSystemBase::Receipt& each) { return each->CheckTransactionId(transactionId); };
}

static void eraseFirst(std::vector<IAPSystemBase::Receipt>& receipts, std::string_view transactionId) {
    const auto found = std::ranges::find_if(receipts, isOf(transactionId));
    if (found != receipts.end()) receipts.erase(found);
}

// Empty for a receipt that contradicts itself: it is worth nothing.
static std::string transactionOf(const IIAPReceipt& receipt) {
    try {
        return receipt.GetTransactionId();
    } catch (const std::exception& e) {
        Logger::Error(std::string("A receipt is wrong: ") + e.what());
        Toast::ShowMsg(Toast::Key("inapppurchase.platformfail"));
        return {};
    }
}

void IAPSystemBase::completePayment(const Receipt& receipt) {
    OnNewReceipt(*receipt);
    const std::string id = transactionOf(*receipt);
    eraseFirst(iapPendingCancelChecks, id);
    // The receipt being charged has left iapReceipts, so its id is compared separately. Otherwise
    // a second delivery during the charge would queue it again.
    const bool isKnown = isHasPurchaseByTransactionID(id) || id == curWorkTransactionId;
    if (!id.empty() && !isKnown && DoCheckReceiptValid(*receipt)) iapReceipts.push_back(receipt);
}

void IAPSystemBase::OnDeferred_Android(const Receipt& receipt) {
    OnDeferred_Apple();
    const std::string id = transactionOf(*receipt);
    eraseFirst(iapPendingCancelChecks, id);
    // The newly delivered receipt takes the place of a queued one with the same id, so the
    // transaction stands in the line once.
    eraseFirst(iapReceipts, id);
    if (!id.empty() && id != curWorkTransactionId) iapReceipts.push_back(receipt);
}

void IAPSystemBase::OnDeferred_Apple() {
    processPurchaseEnd();
    Toast::ShowMsg(Toast::Key("inapppurchase.deferred"));
}

bool IAPSystemBase::isPending(const PurchaseInfoSchema& record) const {
    const Detail product = findProductInfo(record.storeId.get());
    if (!product) return false;
    const std::string marketId = product->GetMarketProductId();
    // The first receipt for the product decides, even if a later one is pending.
    const auto found = std::ranges::find_if(
        iapReceipts, [&](const Receipt& each) { return each->CheckStoreSpecificId(marketId); });
    return found != iapReceipts.end() && (*found)->isPending();
}

bool IAPSystemBase::HasReceiptByMarketItemId(std::string_view marketItemId) const {
    return std::ranges::any_of(iapReceipts,
                               [&](const Receipt& each) { return each->CheckStoreSpecificId(marketItemId); });
}

bool IAPSystemBase::isHasPurchaseByTransactionID(std::string_view transactionId) const {
    return std::ranges::any_of(iapReceipts, isOf(transactionId));
}

// --- For developers ---

bool IAPSystemBase::PurchaseTest(const std::string& storeId) {
    const Detail product = findProductInfo(storeId);
    if (!product) return false;
    std::string payload = Device::newSecret();
    // From the back to the front, so that no dash shifts the places still to come. 32 characters
    // become groups of 8-4-4-4-12; fewer than 20 would make insert throw.
    for (const std::size_t place : {20, 16, 12, 8}) payload.insert(place, "-"); // a GUID
    Log("### PURCHASE TEST ### " + storeId + " " + payload);
    DoPurchase(product, payload);
    return true;
}

} // namespace game

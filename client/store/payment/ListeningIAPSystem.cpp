/*
 * Connects the purchase system to the OutsideStore and takes in its answers. DoInitStartIAP
 * announces the products and passes this object as the listener; onReady then fills the product
 * table, while onFailed sets the failure state and may lead to another start through ReInit.
 * Payments arrive in onPaid or onPaymentFailed: the first hands on a receipt from the backend's
 * createReceipt, the second cancels the purchase, and both finish in endPaymentOf.
 */
#include "client/store/payment/ListeningIAPSystem.h"

#include "client/app/status/VersionCheckModule.h"
#include "core/generic/EnumUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"

namespace game {

std::string ListeningIAPSystem::MarketSubType() const {
    return BuildSetting::currentSetting().marketSubType;
}

std::vector<const StoreData*> ListeningIAPSystem::rowsForMoney() {
    std::vector<const StoreData*> rows;
    for (const StoreData* const each : Data::LoadedTable<StoreTable>().GetAll()) {
        if (each->priceInfo.paymentType == RewardType::Cash) rows.push_back(each);
    }
    return rows;
}

// --- The connection ---

void ListeningIAPSystem::DoInitStartIAP() {
    OutsideStore::Configuration configuration;
    for (const StoreData* const row : rowsForMoney()) {
        const std::string marketId = GetMarketItemId(row->id);
        // The row's id goes along as the product's id, so callbacks lead back to the table through
        // product.id. A row without a market id is left out.
        if (!marketId.empty()) configuration.products.push_back({.id = row->id, .storeId = marketId});
    }
    Log(format("Connecting, {0} products", configuration.products.size()));
    OutsideStore::get().start(*this, configuration);
}

void ListeningIAPSystem::onReady() {
    Log("Connected");
    isConnected_ = true;
    // With this at 0, ReInit returns without another start.
    reinitCheckCount = 0;
    initState = IAPInitState::Complete;
    SetProductTable(createProducts());
}

void ListeningIAPSystem::onFailed(StoreFailure reason, const std::string& message) {
    LogWarning(format("No connection: {0} {1}", reason, message));
    switch (reason) {
        case StoreFailure::PurchasingUnavailable:
            initState = IAPInitState::FAIL_PurchasingUnavailable;
            break;
        case StoreFailure::AppNotKnown:
            initState = IAPInitState::FAIL_AppNotKnown;
            break;
        case StoreFailure::NoProductsAvailable:
            initState = IAPInitState::FAIL_NoProductsAvailable;
            // Only this failure is tried again; the other two just leave their state behind.
            startForLife(ReInit());
            break;
    }
}

Routine ListeningIAPSystem::ReInit() {
    // Each retry uses up one. From 2, and if nothing sets the count anew, ReInit waits and starts
    // twice, and the third failure in a row ends here.
    if (reinitCheckCount < 1) co_return;
    co_await seconds(VersionCheckModule::serverstatus().IAPSetting.ReinitCallDelay);
    initState = IAPInitState::WaitResult;
    --reinitCheckCount;
    startForLife(initStartIAP());
}

void ListeningIAPSystem::DoRefresh() {
    stopAutoRefresh();
    OutsideStore::get().fetch();
}

// --- Payments ---

void ListeningIAPSystem::onPaid(const OutsideStore::Product& product) {
    completePayment(createReceipt(product));
    endPaymentOf(product);
}

// Cancels the purchase. Only its own payment ends here: the player may be paying for something else by now.
void ListeningIAPSystem::onPaymentFailed(const OutsideStore::Product& product, bool isCanceledByPlayer) {
    cancelPuchase(GetLastTryPurchase(product.id),
                  isCanceledByPlayer ? "inapppurchase.usercancel" : "inapppurchase.fail");
    endPaymentOf(product);
}

void ListeningIAPSystem::endPaymentOf(const OutsideStore::Product& product) {
    if (isPayingFor(product.id)) processPurchaseEnd();
}

// A product "rewardset.name", unless the operators name it.
bool ListeningIAPSystem::DoCheckRewardPurchase(const IIAPReceipt& receipt) const {
    const PreOrderSetting& setting = VersionCheckModule::serverstatus().PreOrderSetting;
    const std::string id = receipt.GetMarketProductId();
    // Tested first, or an empty id would equal an AOSRewardID that is not set.
    if (id.empty()) return false;
    if (id == setting.AOSRewardID) return true;
    // With the prefix "rewardset", the id "rewardset.gold" splits into two parts and passes, while
    // "rewardset.gold.big" gives three and does not.
    return id.find(setting.AOSRewardPrefix) != id.npos && split(id, '.').size() == 2;
}

} // namespace game

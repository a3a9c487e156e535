/*
 * Puts one backend for purchases behind static calls. DoInit creates the backend as a component on
 * an object of its own, and the static methods reach it through GetIAPSystem, which gives null
 * until then; each has its own way out for that, such as false, 0 or doing nothing. initStartIAP
 * is different: it uses the backend without a check, so it has to come after DoInit.
 */
#include "client/store/InAppMgr.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/store/history/OpenJPPurchaseInfo.h"
#include "client/store/history/PurchaseInfoWindow.h"
#include "client/store/payment/IAPSystem_Standalone.h"
#include "client/store/payment/PreOrderChecker.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "data/store/StoreData.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Without a store for real money there is no history.
static bool mayOpen(const ComponentType& window) {
    // The check is given windows of other classes too, so all but PurchaseInfoWindow pass first.
    if (&window != &PurchaseInfoWindow::classType() || InAppMgr::IsSupportInAppSystem()) return true;
    Toast::ShowMsg(Toast::Key("cashbox.supportunable"));
    return false;
}

Routine InAppMgr::DoInit(TaskToken) {
    listen(processing, PurchaseInfoWindow::showProcessing);
    listen(ageWanted, [] { OpenJPPurchaseInfo::ShowJPPurchase(); });
    WindowManager::RegisterWindowCheck(this, mayOpen);
    if (!systemType) systemType = &typeOf<IAPSystem_Standalone>();
    SceneObject* const owner = SceneObject::create(systemType->name, object());
    // The cast is not checked at run time, so systemType must name a component derived from
    // IAPSystemBase.
    _iapSystem = static_cast<IAPSystemBase*>(owner->add(systemType->create<Component>()));
    if (PreOrderChecker::IsAblePreOrderCheck()) preOrderChecker = object()->add<PreOrderChecker>();
    _iapSystem->Init();
    co_return;
}

IAPSystemBase* InAppMgr::GetIAPSystem() {
    return Instance ? static_cast<IAPSystemBase*>(Instance->_iapSystem) : nullptr;
}

// --- The connection to the outside store ---

void InAppMgr::initStartIAP() {
    AddAsyncInitialize(_iapSystem->startForLife(_iapSystem->initStartIAP()));
}

void InAppMgr::startAutoRefresh() {
    // Also runs whenever a battle stage starts, through OnBattleStageInit. The pre-order check
    // does not depend on the backend.
    if (IAPSystemBase* const system = GetIAPSystem()) system->startAutoRefresh(false);
    if (Instance && Instance->preOrderChecker) Instance->preOrderChecker->startCheckPreOrderReward();
}

bool InAppMgr::IsAbleInAppSystem() {
    const IAPSystemBase* const system = GetIAPSystem();
    return system && system->IsAbleInAppSystem();
}

bool InAppMgr::IsSupportInAppSystem() {
    const IAPSystemBase* const system = GetIAPSystem();
    return system && system->IsSupportInAppSystem();
}

static IAPInitState stateOf(const IAPSystemBase* system) {
    // No backend counts as still waiting: getInitFailMsg_Short then gives the text of
    // iapstate.waitresult, and getInitFailMsg_Popup the key iapstatefail.restart.
    return system ? system->getinitState() : IAPInitState::WaitResult;
}

std::string InAppMgr::getInitFailMsg_Short() {
    const auto text = [](const char* key) { return LocalStringMgr::getString("errormsgs", key); };
    switch (stateOf(GetIAPSystem())) {
        case IAPInitState::FAIL_AppNotKnown:
            return text("iapstate.appnotknown");
        case IAPInitState::FAIL_PurchasingUnavailable:
            return text("iapstate.purchasingunavailable");
        case IAPInitState::FAIL_NoProductsAvailable:
            return text("iapstate.noproductsavailable");
        case IAPInitState::FAIL_InitFail:
            return text("iapstate.InitFail");
        // Takes WaitResult and every other state not named above, so the text says something
        // useful only while nothing can be bought.
        default:
            return text("iapstate.waitresult");
    }
}

std::string InAppMgr::getInitFailMsg_Popup() {
    const bool isUnavailable = stateOf(GetIAPSystem()) == IAPInitState::FAIL_PurchasingUnavailable;
    // This is a key and not a text, unlike the short form. FAIL_NoProductsAvailable, for example,
    // gives iapstatefail.restart.
    return isUnavailable ? "iapstatefail.checkpurchasing" : "iapstatefail.restart";
}

// --- Prices ---

void InAppMgr::getProductCost(const StoreData& row, std::string& price, std::string& currencyCode) {
    // IsAbleInAppSystem is true only with a backend, so the pointer needs no check here. Otherwise
    // the price is the number from getMarketPriceForPlatformSvr, in KRW; without a backend that
    // number is 0.
    if (IsAbleInAppSystem()) return GetIAPSystem()->getProductCost(row.id, price, currencyCode);
    price = toText(getMarketPriceForPlatformSvr(&row));
    currencyCode = "KRW";
}

int32_t InAppMgr::getMarketPriceForPlatformSvr(const StoreData* row) {
    const IAPSystemBase* const system = GetIAPSystem();
    return row && system ? IAPSystemBase::GetMarketPriceForPlatformSvr(*system, *row) : 0;
}

// --- Purchases ---

void InAppMgr::BuyQuery(const StoreData* row) {
    if (IAPSystemBase* const system = GetIAPSystem()) system->BuyQuery(row);
}

bool InAppMgr::CheckRestrict(const StoreData& row) {
    const IAPSystemBase* const system = GetIAPSystem();
    return system && system->CheckRestrict(row);
}

void InAppMgr::cancelPuchase(const Purchase& purchase, const std::string& toastKey) {
    if (IAPSystemBase* const system = GetIAPSystem()) system->cancelPuchase(purchase, toastKey);
}

bool InAppMgr::isPending(const PurchaseInfoSchema& purchase) {
    const IAPSystemBase* const system = GetIAPSystem();
    return system && system->isPending(purchase);
}

void InAppMgr::SetPurchaseInfos(InappPurchaseMgr::Purchases all) {
    // With a backend the list goes to it alone; only without one is it put into purchases here.
    // The return also keeps the moved list from being used again.
    if (IAPSystemBase* const system = GetIAPSystem()) return system->SetPurchaseInfos(std::move(all));
    purchases.init(std::move(all));
}

void InAppMgr::ReceivePurchase(const Purchase& purchase, ResultLink resultLink) {
    // Without a backend resultLink is dropped and nothing is confirmed.
    if (IAPSystemBase* const system = GetIAPSystem()) {
        system->PurchaseBuyConfirm(purchase, std::move(resultLink));
    }
}

void InAppMgr::RebuyQuery(const Purchase& purchase) {
    // Finds the purchases that replace this one by its payload. If R1 and then R2 are found, R2 is
    // used; if there are none, the purchase itself is.
    const auto repurchases = purchases.GetRepurchaseInfos(purchase->payload.get(), true);
    IAPSystemBase* const system = GetIAPSystem();
    if (system) system->RebuyQuery(repurchases.empty() ? purchase : repurchases.back());
}

void InAppMgr::RebuyConfirmPurchase(const Purchase& purchase) {
    const auto repurchases = purchases.GetRepurchaseInfos(purchase->payload.get(), true);
    IAPSystemBase* const system = GetIAPSystem();
    // Unlike RebuyQuery this has no fallback: where nothing replaces the purchase, nothing is
    // confirmed.
    if (system && !repurchases.empty()) system->RebuyConfirm(repurchases.back());
}

} // namespace game

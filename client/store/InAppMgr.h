#pragma once

#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/store/payment/IAPSystemBase.h"
#include "records/cash/InappPurchaseMgr.h"

namespace game {

class PreOrderChecker;

// What the player buys with real money, for all other features. Without the module nothing is for sale, and
// the operations below do nothing or answer so.
class InAppMgr : public ModuleBase<InAppMgr> {
public:
    using Purchase = IAPSystemBase::Purchase;
    using ResultLink = IAPSystemBase::ResultLink;

    inline static InappPurchaseMgr purchases; // of the account that is signed in

    // --- What windows follow ---

    inline static Event<> purchasesChanged;
    // A server is asked about a purchase, or has answered.
    inline static Event<bool> processing;
    // The entry of the store is to be drawn anew: it is being bought, is paid, or was received.
    inline static Event<const std::string&> offerChanged;
    inline static Event<const std::string&> paid; // its purchase waits for the player
    inline static Event<> ageWanted;              // the law asks how old the player is

    // --- The connection to the outside store ---

    // Which backend this client has: that of a desktop, which takes no money. Developers and tests set
    // another one before the module starts.
    inline static const Type* systemType = nullptr;

    void initStartIAP();
    static void startAutoRefresh();
    static bool IsAbleInAppSystem();
    static bool IsSupportInAppSystem();
    // Why nothing can be bought: a short text, and the key of a message.
    static std::string getInitFailMsg_Short();
    static std::string getInitFailMsg_Popup();
    static IAPSystemBase* GetIAPSystem(); // null for none

    // --- Prices ---

    static void getProductCost(const StoreData& row, std::string& price, std::string& currencyCode);
    static int32_t getMarketPriceForPlatformSvr(const StoreData* row); // 0 for none

    // --- Purchases. Each says itself why it cannot be ---

    static void BuyQuery(const StoreData* row);
    static bool CheckRestrict(const StoreData& row);
    static void cancelPuchase(const Purchase& purchase, const std::string& toastKey);
    static bool isPending(const PurchaseInfoSchema& purchase); // the store still waits for the money
    static void SetPurchaseInfos(InappPurchaseMgr::Purchases all);
    static void ReceivePurchase(const Purchase& purchase, ResultLink resultLink = {});
    // The last one of those that replace it counts.
    static void RebuyQuery(const Purchase& purchase);
    static void RebuyConfirmPurchase(const Purchase& purchase);

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}
    void OnBattleStageInit(const FieldData&) override { startAutoRefresh(); }

private:
    Ref<IAPSystemBase> _iapSystem;
    Ref<PreOrderChecker> preOrderChecker;
};

} // namespace game

#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "client/net/web/WebPlatform.h"
#include "client/platform/PlatformUtil.h"
#include "client/store/payment/IIAPProductDetail.h"
#include "client/store/payment/IIAPReceipt.h"
#include "client/ui/lock/LockUI.h"
#include "core/generic/Event.h"
#include "engine/objects/Component.h"
#include "records/cash/PurchaseInfoSchema.h"

namespace game {

class StoreData;
enum class BuyItemResultType : int32_t;
struct PacketPlatformPurchase;

GAME_ENUM(IAPInitState, WaitResult, Complete, FAIL_AppNotKnown, FAIL_PurchasingUnavailable,
          FAIL_NoProductsAvailable, FAIL_InitFail)

// Everything that players buy with real money, on its way from one to the other:
//
//     game server         opens a purchase, named by its payload          BuyQuery
//     outside store       takes the money, and gives a receipt            PurchaseStart, completePayment
//     platform server     accepts the receipt, once                       ValidateReceipt
//     outside store       forgets the purchase                            consumeReceipt
//     game server         hands out the goods, once                       PurchaseBuyConfirm
//
// Whatever ends in the middle goes on from there: the store delivers what it has not forgotten again at each
// connection, the game server lists its purchases at each sign-in. The rest of the client speaks to InAppMgr.
// A backend joins the outside store; the virtual operations are its part.
class IAPSystemBase : public Component {
public:
    using Purchase = std::shared_ptr<PurchaseInfoSchema>; // may be none
    using Detail = std::shared_ptr<IIAPProductDetail>;
    using Receipt = std::shared_ptr<IIAPReceipt>;
    using Done = std::function<void(const std::string& error)>; // empty when it went well
    using ResultLink = std::function<void(int32_t result)>;     // 1 when the server has answered, else 2

    inline static Platform marketType = PlatformUtil::platform; // the store for which this client is made
    inline static std::string ownPlatformServer; // in this process, when the settings name none
    inline static double longestCharge = 60;     // seconds, then it counts as a lost connection
    static WebPlatform::Request platformRequest(std::string_view path); // to the one that is there

    // --- The connection to the store. Times are in USec ---

    static constexpr uint32_t PeriodTime_AutoStart = 10, PeriodTime_StoreIAPRefresh = 300;

    void Init(); // the server's settings are there
    // Connects, unless it is already, as soon as the game's tables are there.
    Routine initStartIAP();
    IAPInitState getinitState() const { return initState; }
    // The backend is connected.
    void SetProductTable(const std::vector<Detail>& products);
    void SetInAppSystemAble(bool able) { inappSystemAble = able; }
    bool IsAbleInAppSystem() const { return DoIsAbleInAppSystem() && inappSystemAble; }
    bool IsSupportInAppSystem() const { return DoIsSupportInAppSystem(); }
    // Why not: 1 for no store, 2 while a receipt waits.
    std::pair<bool, int32_t> isAbleInAppPurchase() const;
    // The store delivers open purchases again, in a moment.
    void startAutoRefresh(bool forcedRestart);
    void stopAutoRefresh() { unableAutoRefesh = true; }
    bool isUnableAutoRefresh() const { return unableAutoRefesh; }

    // --- Products, by the ids of the store table ---

    Detail findProductInfo(const std::string& storeId) const; // null for none
    void getProductCost(const std::string& storeId, std::string& price, std::string& currencyCode) const;
    static int32_t GetMarketPriceForPlatformSvr(const IAPSystemBase& system, const StoreData& row);
    std::string GetMarketItemId(const std::string& storeId) const; // its name at the store, empty for none
    static std::string PackageName();
    static bool isGalaxyStoreMode();

    // --- Purchases ---

    bool CheckRestrict(const StoreData& row) const; // another one is allowed
    // Where the law limits what young players spend in a month: 1 asks for the age, 2 is too much, 0 is fine.
    int32_t CheckJpTradeInfo(const StoreData& row) const;
    void BuyQuery(const StoreData* row); // says why when it cannot be; null is none
    bool PurchaseStart(const Purchase& record);
    void cancelPuchase(Purchase record, const std::string& toastKey);
    void cancelPayment(const std::string& toastKey);
    void processPurchaseEnd(); // the player is back from the store
    void PurchaseBuyReadyForConfirm(const std::string& payload);
    void PurchaseBuyConfirm(const Purchase& record, ResultLink resultLink = {});
    void RebuyQuery(const Purchase& record);
    void RebuyConfirm(const Purchase& record);

    void SetPurchaseInfos(std::vector<Purchase> purchases); // those of the account that signs in
    static void insertPurchaseInfo(const Purchase& record);
    void updatePurchaseInfo(const std::string& payload, ePurchaseProgress progress);
    static void InvalidatePurchaseUI();
    void SetPurchasing(const Purchase& record);
    bool isPayingFor(const std::string& storeId) const { // it is what was started last
        return curPurchasing && curPurchasing->storeId == storeId;
    }
    Purchase GetLastTryPurchase(const std::string& storeId) const; // since the start
    static Purchase findPurchase(std::string_view payload);        // null for one of another account
    static Purchase FindPurchaseInfoWaitingReceipt(const StoreData& row);

    // --- Receipts, which wait until the platform server has accepted them ---

    Event<const IIAPReceipt&> OnNewReceipt; // also for one that is delivered again
    void completePayment(const Receipt& receipt);
    void OnDeferred_Android(const Receipt& receipt); // somebody still has to pay
    void OnDeferred_Apple();
    bool isPending(const PurchaseInfoSchema& record) const;
    bool HasReceiptByMarketItemId(std::string_view marketItemId) const;
    bool isHasPurchaseByTransactionID(std::string_view transactionId) const;
    // Those that the platform server has refused are not sent again, until the next start.
    void registerBadTransaction(const std::string& id) { badTransactionIDs.insert(id); }
    void unregisterBadTransaction(const std::string& id) { badTransactionIDs.erase(id); }
    bool isBadTransaction(const std::string& id) const { return badTransactionIDs.contains(id); }

    // --- For developers ---

    bool PurchaseTest(const std::string& storeId); // pays without a purchase; false for no such product
    void TestProcessPurchaseNormal(const Receipt& receipt, const Done& onDone) {
        ProcessPurchaseNormal(receipt, onDone);
    }
    static void Log(const std::string& text); // not in the live game
    static void LogWarning(const std::string& text);

    // --- The backend ---

    virtual void DoInitStartIAP() {}
    virtual bool DoIsAbleInAppSystem() const { return false; }
    virtual bool DoIsSupportInAppSystem() const { return false; }
    // Whether UpdateSub looks at the store, in place of charging a receipt.
    virtual bool IsUpdateAble() const { return false; }
    virtual void UpdateSub() {}
    virtual void DoRefresh() {}
    virtual void DoPurchase(const Detail&, const std::string& /*payload*/) {}
    virtual void DoConsume(const Receipt&, bool /*useAdEvent*/) {}
    virtual bool DoCheckRewardPurchase(const IIAPReceipt&) const { return false; } // of a pre-order
    virtual bool DoCheckReceiptValid(const IIAPReceipt&) const { return false; }
    virtual IIAPReceipt::Fields DoGetParamsForPurchaseReward(const IIAPReceipt&) const { return {}; }
    virtual Platform MarketPlatform() const = 0;
    virtual std::string MarketSubType() const { return {}; }

protected:
    // Posts it. False when there is nothing to post.
    virtual bool ProcessPurchaseNormal(const Receipt& receipt, const Done& onDone);

    std::vector<Receipt> iapReceipts;            // that wait
    std::vector<Receipt> iapPendingCancelChecks; // that were not paid when the store was last looked at
    IAPInitState initState = IAPInitState::WaitResult;
    int32_t reinitCheckCount = 0; // attempts that are left
    bool unableAutoRefesh = false;
    uint32_t refreshAutoNextTime = 0;

private:
    struct Attempt;

    void askToCancel(const Purchase& waiting);
    void BuyQuerySub(const StoreData& row);
    template <class Query>
    void begin(const Query& request);
    void onQueryAnswered(BuyItemResultType result, const Purchase& purchase);
    Routine endPaymentWith(std::shared_ptr<LockUI::LockState> lock);
    static void updateJpTradeFund(const IAPSystemBase& system, const PurchaseInfoSchema& record);

    // Asks the game server, while players see that something is under way. Without an answer `failed` runs.
    template <class Message, class Answered>
    void ask(Message request, Answered answered, std::function<void()> failed = {});
    static Routine giveUp(std::shared_ptr<bool> isOver, std::function<void()> failed);

    Routine ValidateReceipt();
    bool CanValidateReceipt() const;
    void startValidating();
    Receipt takeDueReceipt();
    Routine validate(Receipt receipt);
    bool DoValidateReceipt(const Receipt& receipt, const Done& onDone);
    bool ProcessPurchaseReward(const Receipt& receipt, const Done& onDone);
    void onCharged(const PacketPlatformPurchase& reply, const Receipt& receipt, const StoreData& row,
                   const Done& onDone);
    void onAccepted(const PacketPlatformPurchase& reply, const Receipt& receipt, const StoreData& row);
    void OnError(const std::string& error, const Receipt& receipt, const Done& onDone);
    void chargeLater(const Receipt& receipt, ReceiptErrorType why);
    void consumeReceipt(const Receipt& receipt, bool useAdEvent);

    std::map<std::string, Detail> productsDicByMarketItemId; // by the ids of the store table
    std::set<std::string> badTransactionIDs;
    std::shared_ptr<LockUI::LockState> lockUI; // while the player is at the store
    bool inappSystemAble = false;
    bool isSignedIn_ = false;
    std::weak_ptr<bool> beginning_;   // until the game server has answered whether the player may pay
    std::string curWorkTransactionId; // of the receipt that is being charged
    Running coValidateReceipt;
    Purchase curPurchasing;
    std::map<std::string, Purchase> purchasingByStoreId;
};

} // namespace game

// What shops know of purchases for real money.
#include "client/net/stores/IMarket.h"
#include "client/store/InAppMgr.h"

namespace game {
namespace {

// Answers what shops ask about the market by handing each question to InAppMgr. Without a purchase
// system the platform is None and the subtype empty; the system is therefore fetched and tested at
// each call.
class Market : public IMarket {
public:
    Platform marketPlatform() override {
        const IAPSystemBase* const system = InAppMgr::GetIAPSystem();
        return system ? system->MarketPlatform() : Platform::None;
    }
    std::string marketSubType() override {
        const IAPSystemBase* const system = InAppMgr::GetIAPSystem();
        return system ? system->MarketSubType() : "";
    }
    Cost getProductCost(const StoreData& entry) override {
        // While purchases are not possible, the price comes from the base class instead of the
        // outside store.
        if (!InAppMgr::IsAbleInAppSystem()) return IMarket::getProductCost(entry);
        Cost cost;
        InAppMgr::getProductCost(entry, cost.price, cost.currency);
        return cost;
    }
    int32_t priceForOperators(const StoreData& entry) override {
        return InAppMgr::getMarketPriceForPlatformSvr(&entry);
    }
    const InappPurchaseMgr& purchases() override { return InAppMgr::purchases; }
} market;

} // namespace
} // namespace game

#pragma once

#include "client/store/payment/IAPSystemBase.h"
#include "engine/device/OutsideStore.h"

namespace game {

// What backends have in common that speak to the OutsideStore.
class ListeningIAPSystem : public IAPSystemBase, public OutsideStore::Listener {
public:
    Platform MarketPlatform() const override { return marketType; }
    std::string MarketSubType() const override;

    void DoInitStartIAP() override;
    bool DoIsSupportInAppSystem() const override { return true; }
    void DoRefresh() override; // once, until the next startAutoRefresh
    bool DoCheckRewardPurchase(const IIAPReceipt& receipt) const override;

    void onReady() override;
    void onFailed(StoreFailure reason, const std::string& message) override;
    void onPaid(const OutsideStore::Product& product) override;
    void onPaymentFailed(const OutsideStore::Product& product, bool isCanceledByPlayer) override;

protected:
    virtual std::vector<Detail> createProducts() const = 0; // what the store sells
    virtual Receipt createReceipt(const OutsideStore::Product& product) const = 0;

    // What the tables sell for real money, also what is not on sale any more: somebody may have paid for it.
    static std::vector<const StoreData*> rowsForMoney();

    bool isConnected_ = false;

private:
    void endPaymentOf(const OutsideStore::Product& product);
    Routine ReInit();
};

} // namespace game

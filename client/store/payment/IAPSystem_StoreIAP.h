#pragma once

#include "client/store/payment/ListeningIAPSystem.h"

namespace game {

// Pays in the store of the phone. That works where the store signs its receipts: on Android.
class IAPSystem_StoreIAP : public ListeningIAPSystem {
public:
    bool DoIsAbleInAppSystem() const override;
    // While nobody has paid for one purchase, no other is charged.
    bool IsUpdateAble() const override;
    void UpdateSub() override;
    void DoPurchase(const Detail& detail, const std::string& payload) override;
    void DoConsume(const Receipt& receipt, bool useAdEvent) override;
    bool DoCheckReceiptValid(const IIAPReceipt& receipt) const override;
    IIAPReceipt::Fields DoGetParamsForPurchaseReward(const IIAPReceipt& receipt) const override;

    void onPaymentPostponed(const OutsideStore::Product& product) override;

protected:
    std::vector<Detail> createProducts() const override;
    Receipt createReceipt(const OutsideStore::Product& product) const override;
};

} // namespace game

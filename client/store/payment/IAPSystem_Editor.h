#pragma once

#include "client/store/payment/ListeningIAPSystem.h"

namespace game {

// Lets developers decide what the store and the platform server answer.
class IAPSystem_Editor : public ListeningIAPSystem {
public:
    bool DoIsAbleInAppSystem() const override { return true; }
    bool IsUpdateAble() const override { return iapReceipts.empty(); }
    void UpdateSub() override;
    void DoPurchase(const Detail& detail, const std::string& payload) override;
    void DoConsume(const Receipt& receipt, bool useAdEvent) override;
    bool DoCheckReceiptValid(const IIAPReceipt&) const override { return true; }

    void onPaymentPostponed(const OutsideStore::Product&) override { OnDeferred_Apple(); }

protected:
    // Answers in place of a platform server when there is none, as the developer wishes.
    bool ProcessPurchaseNormal(const Receipt& receipt, const Done& onDone) override;
    std::vector<Detail> createProducts() const override;
    Receipt createReceipt(const OutsideStore::Product& product) const override;

private:
    void accept(const Receipt& receipt, const std::string& payload);
};

} // namespace game

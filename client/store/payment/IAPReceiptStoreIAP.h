#pragma once

#include <memory>

#include "client/store/payment/IIAPProductDetail.h"
#include "client/store/payment/IIAPReceipt.h"
#include "client/store/payment/PurchaseUnits.h"
#include "engine/device/OutsideStore.h"

namespace game {

// A purchase in the store of a phone. What the store says of it is read anew at each question, as long as the
// product is that of the same purchase.
class IAPReceiptStoreIAP : public IAPReceiptBase {
public:
    explicit IAPReceiptStoreIAP(OutsideStore::Product product) : product_(std::move(product)) {}

    const OutsideStore::Product& product() const { return product_; }
    std::string GetPayload() const; // the shell's content, a JSON text
    // Empty for a receipt that cannot be read.
    PurchaseUnit_AndroidPayload androidPayload() const;

    bool CheckStoreSpecificId(std::string_view marketItemId) const override;
    bool CheckTransactionId(std::string_view transactionId) const override;
    std::string GetTransactionId() const override; // throws when the receipt names another one
    std::string GetMarketProductId() const override { return product_.storeId; }
    bool isPending() const override;
    Fields GetParamsForPurchaseNormal() const override;

protected:
    std::string currentText() const;

private:
    const OutsideStore::Product product_;
};

class IAPProductDetailStoreIAP : public IIAPProductDetail {
public:
    explicit IAPProductDetailStoreIAP(OutsideStore::Product product) : product_(std::move(product)) {}

    const OutsideStore::Product& product() const { return product_; }
    void getProductCost(std::string& price, std::string& currencyCode) const override;
    std::string GetMarketProductId() const override { return product_.storeId; }

private:
    const OutsideStore::Product product_;
};

} // namespace game

/*
 * Supplies a receipt and a product for purchases made without a real store. The receipt answers
 * with values given at construction or fixed here, where its base class would read the store's
 * text. The transaction checks are still inherited and work on the product passed in. The product
 * takes its price and id from the payment system and the store row.
 */
#pragma once

#include "client/store/payment/IAPReceiptStoreIAP.h"
#include "client/store/payment/IAPSystemBase.h"
#include "core/text/NumberText.h"
#include "data/store/StoreData.h"

namespace game {

// A purchase that a developer has let pass. The platform server can see that it is one.
class IAPReceiptEditor : public IAPReceiptStoreIAP {
public:
    IAPReceiptEditor(std::string marketProductId, const OutsideStore::Product& product, std::string payload)
        : IAPReceiptStoreIAP(product),
          marketProductId_(std::move(marketProductId)),
          _payload(std::move(payload)) {}

    std::string GetPayload() const { return _payload; } // names the purchase; empty for none
    std::string GetMarketProductId() const override { return marketProductId_; }
    // Fixed, because the base class would look for the state in a store receipt.
    bool isPending() const override { return false; }
    Fields GetParamsForPurchaseNormal() const override {
        return {{"receipt", "TESTRECEIPT"}, {"signature", "TESTSIGNATURE"}};
    }

private:
    const std::string marketProductId_, _payload;
};

class IAPProductDetailEditor : public IIAPProductDetail {
public:
    IAPProductDetailEditor(const IAPSystemBase& system, const StoreData& row)
        : _iapSystem(system), _data(row) {}

    const StoreData& row() const { return _data; }
    void getProductCost(std::string& price, std::string& currencyCode) const override {
        price = toText(IAPSystemBase::GetMarketPriceForPlatformSvr(_iapSystem, _data));
        currencyCode = "KRW";
    }
    std::string GetMarketProductId() const override {
        const std::string marketId = _iapSystem.GetMarketItemId(_data.id);
        // An entry without an id in the market goes by its own id, so the result is empty only if
        // that is too.
        return marketId.empty() ? _data.id : marketId;
    }

private:
    // Both are references, so the system and the row must outlive this object.
    const IAPSystemBase& _iapSystem; // whose product it is
    const StoreData& _data;
};

} // namespace game

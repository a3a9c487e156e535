/*
 * Wraps the records of three phone stores in the two interfaces of the purchase system, with a
 * receipt class and a product class for each store. The receipts inherit their retry times from
 * IAPReceiptBase and add how they are recognised by product and by transaction; both checks go
 * through isNamed, so an empty id matches nothing. ONE store receipts also need a signature, which
 * waits in a static map until the form is built.
 */
#pragma once

#include <map>

#include "client/store/payment/IIAPProductDetail.h"
#include "client/store/payment/IIAPReceipt.h"
#include "core/json/JsonMembers.h"

namespace game {

// What other phone stores sell and deliver, ready for backends that speak to them. Their records are those of
// the stores' own billing kits.

// --- Galaxy Store ---

struct ProductVo {
    std::string mItemId, mItemPrice, mCurrencyCode;
};
// A purchase that was just made; an OwnedProductVo is one from earlier.
struct PurchaseVo {
    std::string mPurchaseId, mItemId;
};
// Derives from PurchaseVo, so that an IAPReceiptGalaxy can be made from either.
struct OwnedProductVo : PurchaseVo {};

class IAPReceiptGalaxy : public IAPReceiptBase {
public:
    // Copies just the two ids, so the record need not outlive the receipt.
    explicit IAPReceiptGalaxy(const PurchaseVo& purchase)
        : _purchaseId(purchase.mPurchaseId), _itemId(purchase.mItemId) {}

    bool CheckStoreSpecificId(std::string_view marketItemId) const override {
        return isNamed(_itemId, marketItemId);
    }
    bool CheckTransactionId(std::string_view transactionId) const override {
        return isNamed(_purchaseId, transactionId);
    }
    std::string GetTransactionId() const override { return _purchaseId; }
    std::string GetMarketProductId() const override { return _itemId; }
    Fields GetParamsForPurchaseNormal() const override { return {{"receipt", ""}, {"signature", ""}}; }

private:
    const std::string _purchaseId, _itemId;
};

class IAPProductDetailGalaxy : public IIAPProductDetail {
public:
    explicit IAPProductDetailGalaxy(ProductVo product) : _ProductDetail(std::move(product)) {}
    // The price is the store's own text and is passed on unchanged, not as a number to reckon
    // with. Both strings are overwritten.
    void getProductCost(std::string& price, std::string& currencyCode) const override {
        price = _ProductDetail.mItemPrice;
        currencyCode = _ProductDetail.mCurrencyCode;
    }
    std::string GetMarketProductId() const override { return _ProductDetail.mItemId; }

private:
    const ProductVo _ProductDetail;
};

// --- Huawei AppGallery ---

struct ProductInfo {
    std::string ProductId, Price, Currency;
};
struct InAppPurchaseData {
    // OrderID serves as the transaction id within the game, while PurchaseToken is what goes to
    // the platform server as the receipt.
    std::string ProductId, OrderID, PurchaseToken;
};

class IAPReceiptHuawei : public IAPReceiptBase {
public:
    explicit IAPReceiptHuawei(InAppPurchaseData purchase) : _purchase(std::move(purchase)) {}

    bool CheckStoreSpecificId(std::string_view marketItemId) const override {
        return isNamed(_purchase.ProductId, marketItemId);
    }
    bool CheckTransactionId(std::string_view transactionId) const override {
        return isNamed(_purchase.OrderID, transactionId);
    }
    std::string GetTransactionId() const override { return _purchase.OrderID; }
    std::string GetMarketProductId() const override { return _purchase.ProductId; }
    Fields GetParamsForPurchaseNormal() const override;

private:
    // Being const, it keeps the ids by which a receipt is found from changing; it also rules out
    // assigning one receipt to another.
    const InAppPurchaseData _purchase;
};

class IAPProductDetailHuawei : public IIAPProductDetail {
public:
    explicit IAPProductDetailHuawei(ProductInfo detail) : _detail(std::move(detail)) {}
    void getProductCost(std::string& price, std::string& currencyCode) const override {
        price = _detail.Price;
        currencyCode = _detail.Currency;
    }
    std::string GetMarketProductId() const override { return _detail.ProductId; }

private:
    const ProductInfo _detail;
};

// --- ONE store ---

struct ProductDetail {
    std::string productId, price, priceCurrencyCode;
};
// A purchase as its JSON text has it, on which the platform server relies.
struct PurchaseData {
    std::string orderId, packageName, productId;
    int64_t purchaseTime = 0;
    std::string purchaseId, purchaseToken, developerPayload;
    int32_t purchaseState = 0, recurringState = 0, acknowledgeState = 0;
    // Names the members that belong to the JSON text; one left out here would be missing from the
    // receipt that GetParamsForPurchaseNormal encodes.
    JSON_MEMBERS(orderId, packageName, productId, purchaseTime, purchaseId, purchaseToken, developerPayload,
                 purchaseState, recurringState, acknowledgeState)
};

// The store gives a purchase's signature apart from it: it is added before the receipt is queued, and goes
// with the first form.
class IAPReceiptOneStore : public IAPReceiptBase {
public:
    explicit IAPReceiptOneStore(PurchaseData purchase) : _one_purchase(std::move(purchase)) {}

    // The first one of a purchase counts.
    static void AddSignature(const std::string& purchaseId, const std::string& signature) {
        // emplace keeps an entry that is already there: after ("p1", "a"), a call with ("p1", "b")
        // changes nothing until "a" has been taken or cleared.
        one_SignaturesDicByTransactionID.emplace(purchaseId, signature);
    }
    // A receipt whose signature is dropped here yields no fields until one is added again.
    static void ClearSignaturesDic() { one_SignaturesDicByTransactionID.clear(); }

    bool CheckStoreSpecificId(std::string_view marketItemId) const override {
        return isNamed(_one_purchase.productId, marketItemId);
    }
    bool CheckTransactionId(std::string_view transactionId) const override {
        // The transaction is purchaseId, not orderId. AddSignature must get that same purchaseId,
        // as the form looks the signature up by it.
        return isNamed(_one_purchase.purchaseId, transactionId);
    }
    std::string GetTransactionId() const override { return _one_purchase.purchaseId; }
    std::string GetMarketProductId() const override { return _one_purchase.productId; }
    Fields GetParamsForPurchaseNormal() const override; // nothing without a signature

private:
    // One map for all ONE store receipts, so a signature can be stored before its receipt object
    // exists.
    inline static std::map<std::string, std::string> one_SignaturesDicByTransactionID;
    const PurchaseData _one_purchase;
};

class IAPProductDetailOneStore : public IIAPProductDetail {
public:
    explicit IAPProductDetailOneStore(ProductDetail detail) : _one_detail(std::move(detail)) {}
    void getProductCost(std::string& price, std::string& currencyCode) const override {
        price = _one_detail.price;
        currencyCode = _one_detail.priceCurrencyCode;
    }
    std::string GetMarketProductId() const override { return _one_detail.productId; }

private:
    const ProductDetail _one_detail;
};

} // namespace game

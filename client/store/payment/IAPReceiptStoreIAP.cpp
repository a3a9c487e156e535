/*
 * Answers questions about a store purchase by unpacking its receipt layer by layer: the receipt
 * text holds a payload, the Android payload in it holds a JSON text, and that holds the state of
 * the order. A layer that cannot be read becomes an empty record, so the readers further in need
 * no error path of their own.
 */
#include "client/store/payment/IAPReceiptStoreIAP.h"

#include "client/widgets/labels/PriceWidget.h"
#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/text/NumberText.h"

namespace game {

// What the text says, or a record without anything.
template <class T>
static T read(const std::string& json) {
    const auto record = JsonSerialize::deserializeFromJson<T>(json, false); // it holds what nobody may log
    return record ? *record : T();
}

// The id alone is not enough, since the same product can be bought again. If the store no longer
// lists this transaction, the text from construction serves.
std::string IAPReceiptStoreIAP::currentText() const {
    for (const OutsideStore::Product& each : OutsideStore::get().products()) {
        if (each.id == product_.id && each.transactionId == product_.transactionId) return each.receipt;
    }
    return product_.receipt;
}

std::string IAPReceiptStoreIAP::GetPayload() const {
    return read<PurchaseUnit_Receipt>(currentText()).Payload;
}

PurchaseUnit_AndroidPayload IAPReceiptStoreIAP::androidPayload() const {
    return read<PurchaseUnit_AndroidPayload>(GetPayload());
}

bool IAPReceiptStoreIAP::CheckStoreSpecificId(std::string_view marketItemId) const {
    return isNamed(product_.storeId, marketItemId);
}

bool IAPReceiptStoreIAP::CheckTransactionId(std::string_view transactionId) const {
    return isNamed(product_.transactionId, transactionId);
}

std::string IAPReceiptStoreIAP::GetTransactionId() const {
    const std::string& id = product_.transactionId;
    const std::string named = id.empty() ? id : read<PurchaseUnit_Receipt>(currentText()).TransactionID;
    // With id A1, a receipt that names B2 throws, and so does one that cannot be read, as it names
    // nothing. An empty id is returned unchecked.
    if (named != id) throw InvalidOperationException(named + " " + id);
    return id;
}

bool IAPReceiptStoreIAP::isPending() const {
    const auto order = read<PurchaseUnit_PendingReceiptPayload>(androidPayload().json);
    return order.purchaseState == PurchaseUnit_PendingReceiptPayload::pending;
}

IIAPReceipt::Fields IAPReceiptStoreIAP::GetParamsForPurchaseNormal() const {
    const PurchaseUnit_AndroidPayload payload = androidPayload();
    // No fields at all, rather than a receipt and signature made from nothing.
    if (payload.json.empty()) return {};
    return {{"receipt", payload.getEncodeReceipt()}, {"signature", payload.getEncodeSignature()}};
}

void IAPProductDetailStoreIAP::getProductCost(std::string& price, std::string& currencyCode) const {
    currencyCode = product_.currency;
    const bool isWhole = PriceWidget::cashUnUseDecimal(currencyCode);
    price = Decimal(product_.price).text(product_.priceText.empty() ? "" : isWhole ? "N0" : "N2");
}

} // namespace game

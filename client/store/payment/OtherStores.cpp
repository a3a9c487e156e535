/*
 * Builds the platform server's forms for Huawei and ONE store receipts.
 */
#include "client/store/payment/OtherStores.h"

#include "client/store/payment/PurchaseUnits.h"
#include "core/json/JsonSerialize.h"

namespace game {

IIAPReceipt::Fields IAPReceiptHuawei::GetParamsForPurchaseNormal() const {
    return {{"receipt", encodeForPlatform(_purchase.PurchaseToken)}, {"signature", ""}};
}

IIAPReceipt::Fields IAPReceiptOneStore::GetParamsForPurchaseNormal() const {
    // extract takes the signature out of the shared map, so a second call returns no fields unless
    // AddSignature has run again.
    const auto signature = one_SignaturesDicByTransactionID.extract(_one_purchase.purchaseId);
    if (!signature) return {};
    return {{"receipt", encodeForPlatform(JsonSerialize::serializeToJson(_one_purchase))},
            {"signature", encodeForPlatform(signature.mapped())}};
}

} // namespace game

#pragma once

#include <cstdint>
#include <string>

#include "core/json/JsonMembers.h"
#include "core/text/Base64.h"
#include "core/text/TextBytes.h"

namespace game {

// The bytes of a text, as forms for the platform server carry them.
inline std::string encodeForPlatform(const std::string& text) {
    return toBase64(textBytes(text));
}

// What is in the receipts of Android's store, from the shell to the core.

struct PurchaseUnit_Receipt {
    std::string Payload, Store, TransactionID;
    JSON_MEMBERS(Payload, Store, TransactionID)
};

struct PurchaseUnit_AndroidPayload {
    std::string json, signature;
    JSON_MEMBERS(json, signature)

    std::string getEncodeReceipt() const { return encodeForPlatform(json); }
    std::string getEncodeSignature() const { return encodeForPlatform(signature); }
};

struct PurchaseUnit_ReceiptPayload {
    std::string orderId, productId, developerPayload;
    JSON_MEMBERS(orderId, productId, developerPayload)
};

struct PurchaseUnit_PendingReceiptPayload {
    static constexpr int32_t pending = 4;

    std::string orderId, productId;
    int32_t purchaseState = 0;
    JSON_MEMBERS(orderId, productId, purchaseState)
};

struct PurchaseUnit_DeveloperPayload {
    std::string developerPayload;
    JSON_MEMBERS(developerPayload)

    std::string getTradeId() const {
        const auto bytes = fromBase64(developerPayload);
        return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
    }
};

} // namespace game

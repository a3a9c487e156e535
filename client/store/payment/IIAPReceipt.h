#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

// Why a receipt has to wait.
GAME_ENUM(ReceiptErrorType, None, Normal, NetworkFail, Exception, Pending)

// A purchase that an outside store has delivered. Times are in USec.
class IIAPReceipt {
public:
    // Names and values of a form, in its order.
    using Fields = std::vector<std::pair<std::string, std::string>>;

    virtual ~IIAPReceipt() = default;

    virtual bool CheckStoreSpecificId(std::string_view marketItemId) const = 0;
    virtual bool CheckTransactionId(std::string_view transactionId) const = 0;
    virtual std::string GetTransactionId() const = 0; // may throw for a receipt that contradicts itself
    virtual std::string GetMarketProductId() const = 0;
    virtual bool isPopupErrorMsg() const = 0; // players hear of its first failure only
    virtual uint32_t getNextCheckTime() const = 0;
    virtual void recalcNextCheckTime(ReceiptErrorType errorType) = 0;
    virtual bool isPending() const { return false; } // the store still waits for the money
    // What the platform server gets; nothing for one that cannot be sent.
    virtual Fields GetParamsForPurchaseNormal() const = 0;
};

// Keeps when a receipt is due: a new one at once, then after a minute, and every five minutes from its
// seventh failure on.
class IAPReceiptBase : public IIAPReceipt {
public:
    bool isPopupErrorMsg() const override { return isShowErrorMsg(); }
    uint32_t getNextCheckTime() const override { return getCheckTime(); }
    void recalcNextCheckTime(ReceiptErrorType errorType) override { recalcCheckTime(errorType); }

    bool isShowErrorMsg() const { return retryCount == 0; }
    uint32_t getCheckTime() const { return checkNextTime; }
    void recalcCheckTime(ReceiptErrorType errorType);

protected:
    // A receipt without that name is nobody's.
    static bool isNamed(std::string_view own, std::string_view name) { return !own.empty() && own == name; }

    uint32_t checkNextTime = 0;
    int32_t retryCount = 0;
};

} // namespace game

#pragma once

#include <cstdint>
#include <string>

#include "core/json/JsonMembers.h"

namespace game {

// What the platform server answers about purchases, gifts and coupons. Nothing is done before it says so: a
// network's own page may answer in its place.

struct PacketPlatformPurchase {
    // How far the purchase had come before: the steps up to there are left out.
    static constexpr int32_t Result_SUCC = 0, Result_StepOver_Start = 1, Result_StepOver_CheckPayload = 2,
                             Result_StepOver_CheckReceipt = 3, Result_StepOver_CheckUpdate = 4,
                             Result_RetryReceiptLater = 99;

    int32_t resultCode = Result_RetryReceiptLater;
    std::string payloadKey, itemId, orderId;
    int32_t progress = 0;
    JSON_MEMBERS(resultCode, payloadKey, itemId, orderId, progress)
};

struct PacketPlatformGift {
    static constexpr int32_t Result_SUCC = 0, Result_MarketVerifyDone = 1, Result_Fail = 99;

    int32_t resultCode = Result_Fail;
    JSON_MEMBERS(resultCode)
};

struct PacketIOSPreOrderGift {
    static constexpr int32_t Result_SUCC = 0, Result_MarketVerifyDone = 1, Result_AlreadyUsed = 2,
                             Result_Fail = 99;

    int32_t resultCode = Result_Fail;
    JSON_MEMBERS(resultCode)
};

struct PacketCouponResult {
    static constexpr int32_t Result_SUCC = 0, Result_FAIL_REQUEST = 1, Result_FAIL_COUPON_NOT_EXIST = 2,
                             Result_FAIL_COUPON_NOT_ACTIVE = 3, Result_FAIL_COUPON_USED = 4,
                             Result_FAIL_COUPON_BAD_MARKET_TYPE = 5, Result_FAIL_COUPON_BAD_SERVER = 6;

    int32_t result_code = Result_FAIL_REQUEST;
    std::string message;
    JSON_MEMBERS(result_code, message)
};

} // namespace game

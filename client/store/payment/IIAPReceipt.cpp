/*
 * Works out how long a receipt waits before it is checked again.
 */
#include "client/store/payment/IIAPReceipt.h"

#include "core/time/TimeUtil.h"

namespace game {

static uint32_t delayFor(ReceiptErrorType errorType, int32_t retryCount) {
    constexpr uint32_t soon = 60, later = 300;
    switch (errorType) {
        case ReceiptErrorType::Pending:
            return soon;
        case ReceiptErrorType::Normal:
        case ReceiptErrorType::NetworkFail:
            // recalcCheckTime counts up afterwards, so failures one to six see 0 to 5 and wait 60,
            // while the seventh sees 6 and waits 300.
            return retryCount < 6 ? soon : later;
        default:
            return later;
    }
}

void IAPReceiptBase::recalcCheckTime(ReceiptErrorType errorType) {
    checkNextTime = TimeUtil::GetCurrentUSec() + delayFor(errorType, retryCount);
    ++retryCount;
}

} // namespace game

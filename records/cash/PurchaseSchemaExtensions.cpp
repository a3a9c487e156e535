/*
 * Decides whether a purchase record still counts, and changes it when units are bought or its
 * period has ended. IsExpired holds the rule for each reset type, and both GetPurchaseCount and
 * AddPurchase ask it before they use the count. The record keeps just a time and a count, from
 * which the end of a subscription is worked out anew each time.
 */
#include "records/cash/PurchaseSchemaExtensions.h"

#include <algorithm>
#include <limits>

#include "core/math/CappedSum.h"
#include "core/time/TimeUtil.h"
#include "data/store/StoreData.h"
#include "records/cash/IPurchaseSchema.h"

namespace game::PurchaseSchemaExtensions {

namespace {

// Never past the last second that there is.
uint32_t endOfSubscription(const IPurchaseSchema& bought, const StoreData& storeData) {
    // The first factor makes the whole product 64 bits wide. 1000 units of 30 days are
    // 2,592,000,000 seconds, too many for an int32_t.
    const int64_t secs = int64_t{storeData.restrictLimit} * bought.count * TimeUtil::Const_SecPerDay;
    return static_cast<uint32_t>(
        std::clamp<int64_t>(bought.time + secs, 0, std::numeric_limits<uint32_t>::max()));
}

} // namespace

bool isSubscribeItem(const StoreData& storeData) {
    return storeData.restrictResetType == StoreRestrictResetType::SubscribeDay;
}

bool IsExpired(const IPurchaseSchema* pre, uint32_t curTime, const StoreData& storeData,
               uint32_t& expireTime) {
    expireTime = 0;
    const auto isPast = [&](int32_t (*periodOf)(uint32_t)) {
        // Compares period numbers, not the time that has passed: a purchase in the last minute of
        // a game day is over a minute later.
        return pre == nullptr || periodOf(pre->time) != periodOf(curTime);
    };
    switch (storeData.restrictResetType) {
        case StoreRestrictResetType::Day:
            return isPast(TimeUtil::calcGameDay);
        case StoreRestrictResetType::Week:
            return isPast(TimeUtil::calcGameWeek);
        case StoreRestrictResetType::Month:
            return isPast(TimeUtil::calcGameMonth);
        case StoreRestrictResetType::SubscribeDay:
            if (pre == nullptr) return true;
            expireTime = endOfSubscription(*pre, storeData);
            // The last second itself still belongs to the subscription.
            return expireTime < curTime;
        case StoreRestrictResetType::None:
            break;
    }
    return false;
}

void clear(IPurchaseSchema& pre) {
    // The time stays, so the record goes on being expired until the next purchase.
    pre.count = 0;
}

int32_t GetPurchaseCount(IPurchaseSchema* pre, uint32_t curTime, const StoreData& storeData) {
    if (pre == nullptr) return 0;
    uint32_t expireTime;
    if (IsExpired(pre, curTime, storeData, expireTime)) clear(*pre);
    return pre->count;
}

void AddPurchase(IPurchaseSchema& pre, uint32_t curTime, int32_t addCount, const StoreData& storeData) {
    uint32_t expireTime;
    // Must be asked before the time changes, since the answer depends on the old one.
    const bool expired = IsExpired(&pre, curTime, storeData, expireTime);
    // Further units prolong a running subscription from its start.
    if (expired || !isSubscribeItem(storeData)) pre.time = curTime;
    pre.count = expired ? addCount : cappedSum(pre.count, addCount);
}

} // namespace game::PurchaseSchemaExtensions

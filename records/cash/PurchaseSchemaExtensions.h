#pragma once

#include <cstdint>

namespace game {

class IPurchaseSchema;
class StoreData;

// How client and servers count the purchases of a limited store entry: by game day, week or month, or as a
// subscription that each unit prolongs. Times are seconds since 1970. A record may be missing as long as
// nothing was bought.
namespace PurchaseSchemaExtensions {

bool isSubscribeItem(const StoreData& storeData);

// Whether the record's period is over; without a record it is. expireTime is the end of a subscription, and 0
// for all others.
bool IsExpired(const IPurchaseSchema* pre, uint32_t curTime, const StoreData& storeData,
               uint32_t& expireTime);

void clear(IPurchaseSchema& pre);

// The purchases that count now. Clears an expired record.
int32_t GetPurchaseCount(IPurchaseSchema* pre, uint32_t curTime, const StoreData& storeData);

void AddPurchase(IPurchaseSchema& pre, uint32_t curTime, int32_t addCount, const StoreData& storeData);

} // namespace PurchaseSchemaExtensions
} // namespace game

#pragma once

#include <string>

#include "core/time/DateTimeOffset.h"
#include "data/store/StoreTable.h"

namespace game {

// What players read about limits and times of sale.
namespace StoreTexts {

// "2 left today", of so many when `cur` are bought and others are being paid for. The long form also tells
// whose purchases count.
std::string getBuyableString(int32_t cur, int32_t purchasing, int32_t limit, bool shortForm,
                             StoreRestrictType restrictType, StoreRestrictResetType restrictResetType);
// Nothing for an entry without a limit.
std::string getBuyableString(const StoreData& entry, const StoreTable::PurchasedCount& count, bool shortForm);
std::string getBuyableString(bool forcedLock); // the operators sell it to nobody; nothing when they do

std::string getRemainTimeString(const DateTimeOffset& time); // "3 days"
std::string getPeriodTimeString(const DateTimeOffset& time); // "3 days left"
std::string getResetTimeString(const DateTimeOffset& time);  // "Again in 3 days"

// The time at which the purchases of a limited entry begin to count anew; never for some.
Maybe<DateTimeOffset> nextReset(StoreRestrictResetType type);

} // namespace StoreTexts
} // namespace game

#pragma once

#include <string>

#include "core/time/DateTimeOffset.h"
#include "data/store/StoreTable.h"

namespace game {

// What players read about limits and times of sale.
namespace StoreTexts {

// "2 left today". The long form also tells whose purchases count. Nothing for an entry without a limit.
std::string getBuyableString(const StoreData& entry, const StoreTable::PurchasedCount& count, bool shortForm);

std::string getRemainTimeString(const DateTimeOffset& time); // "3 days"
std::string getPeriodTimeString(const DateTimeOffset& time); // "3 days left"
std::string getResetTimeString(const DateTimeOffset& time);  // "Again in 3 days"

// When the purchases of a limited entry begin to count anew; never for some.
Maybe<DateTimeOffset> nextReset(StoreRestrictResetType type);

} // namespace StoreTexts
} // namespace game

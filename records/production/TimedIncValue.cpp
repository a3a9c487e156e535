/*
 * Keeps an amount and the date it was valid at, and adds the growth since then on request. Reading
 * therefore changes the object, and the setters settle the past before they change anything.
 */
#include "records/production/TimedIncValue.h"

#include <algorithm>

#include "core/time/TimeUtil.h"

namespace game {

void TimedIncValue::init(int64_t date, float rate, float maximum) {
    startDate = date;
    incRate = rate;
    amount = 0;
    maxValue = maximum;
}

void TimedIncValue::clear() {
    incRate = amount = maxValue = 0;
}

float TimedIncValue::getAmount(int64_t date) {
    // A date before startDate adds nothing.
    const float elapsed = std::max(TimeUtil::TickToSeconds(date - startDate), 0.0f);
    startDate = date;
    // At rate 2, 90 of 100 becomes 100 after 10 seconds, not 110.
    amount = std::min(amount + elapsed * incRate, maxValue);
    return amount;
}

void TimedIncValue::setMaxValue(int64_t date, float maximum) {
    getAmount(date);
    maxValue = maximum;
}

void TimedIncValue::setIncRate(int64_t date, float rate) {
    // Otherwise the time already passed would count at the new rate.
    getAmount(date);
    incRate = rate;
}

void TimedIncValue::addAmount(int64_t date, int32_t added) {
    getAmount(date);
    amount += static_cast<float>(added);
}

int64_t TimedIncValue::calcRemainTicks(int64_t date) {
    const float missing = maxValue - getAmount(date);
    return missing == 0 ? 0 : TimeUtil::SecondsToTicks(missing / incRate);
}

} // namespace game

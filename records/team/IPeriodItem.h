#pragma once

#include "core/time/TimeUtil.h"

namespace game {

// What can be rented for a time: items, pets and vehicles.
class IPeriodItem {
public:
    uint32_t periodEndTime = 0; // in USec, 0 for good
};

namespace IPeriodItemUtil {

inline bool hasPeriod(const IPeriodItem& item) {
    return item.periodEndTime != 0;
}

inline bool isEndPeriod(const IPeriodItem& item) {
    return hasPeriod(item) && item.periodEndTime < TimeUtil::GetCurrentUSec();
}

} // namespace IPeriodItemUtil

} // namespace game

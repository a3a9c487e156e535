#pragma once

#include <algorithm>
#include <limits>

#include "core/time/TimeUtil.h"

namespace game {

// What can be rented for a time: items, pets and vehicles.
class IPeriodItem {
public:
    uint32_t periodEndTime = 0; // in USec, 0 for good
};

namespace IPeriodItemUtil {

// The end of a period that begins now. One that outlasts USec ends with it.
inline uint32_t endAfter(int64_t seconds) {
    const int64_t end = TimeUtil::GetCurrentUSec() + seconds;
    return static_cast<uint32_t>(std::min<int64_t>(end, std::numeric_limits<uint32_t>::max()));
}

inline bool hasPeriod(const IPeriodItem& item) {
    return item.periodEndTime != 0;
}

inline bool isEndPeriod(const IPeriodItem& item) {
    return hasPeriod(item) && item.periodEndTime < TimeUtil::GetCurrentUSec();
}

} // namespace IPeriodItemUtil

} // namespace game

#pragma once

#include <cstdint>
#include <vector>

#include "core/time/DayOfWeek.h"

namespace game {

class ISynchronizer;

// A weekly opening period of a content, in the server's day. Both ends belong to it.
class PeriodOfDay {
public:
    static const std::vector<DayOfWeek> EveryDay; // from Sunday

    int32_t round = 0;     // its place among the content's periods
    DayOfWeek dayOfWeek{}; // on which it starts
    int32_t startSec = 0;  // seconds of that day
    int32_t endSec = 0;    // 86400 or more when it runs past midnight

    // Whether lhs starts earlier in the week.
    static bool Compare(const PeriodOfDay& lhs, const PeriodOfDay& rhs);

    void sync(ISynchronizer& s);
};

} // namespace game

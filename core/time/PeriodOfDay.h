#pragma once

#include <cstdint>

#include "core/time/DayOfWeek.h"

namespace game {

// A weekly opening period of a content, in the server's day.
class PeriodOfDay {
public:
    DayOfWeek dayOfWeek{}; // on which it starts
    int32_t startSec = 0;  // seconds of that day
    int32_t endSec = 0;    // 86400 or more when it runs past midnight
};

} // namespace game

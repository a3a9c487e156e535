#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"
#include "core/time/DayOfWeek.h"

namespace game {

class ISynchronizer;

// A moment that comes back every week. The week begins on Sunday.
class TimeOfWeek {
public:
    DayOfWeek dayOfWeek = DayOfWeek::Sunday;
    int32_t hour = 0;
    int32_t min = 0;
    JSON_MEMBERS(dayOfWeek, hour, min)

    int32_t GetSecsOfWeek() const { return static_cast<int32_t>(dayOfWeek) * 86400 + GetSecsOfDay(); }
    int32_t GetSecsOfDay() const { return hour * 3600 + min * 60; }

    void sync(ISynchronizer& s);
};

} // namespace game

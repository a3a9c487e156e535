#pragma once

#include "core/time/TimeUtil.h"

namespace game {

// The weekday that this device has at a second of the server's day.
inline DayOfWeek localDay(DayOfWeek day, int32_t secsOfDay) {
    const int32_t ahead = static_cast<int32_t>(day) - static_cast<int32_t>(TimeUtil::getGameDayOfWeek());
    const DateTimeOffset date =
        TimeUtil::timebasis() + (TimeUtil::getGameDay() + ahead) * DateTimeOffset::ticksPerDay;
    return (date + secsOfDay * DateTimeOffset::ticksPerSecond).toLocal().dayOfWeek();
}

} // namespace game

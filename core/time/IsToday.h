#pragma once

#include <cstdint>

#include "core/time/TimeUtil.h"

namespace game {

// Whether a USec is in the game day that runs, to the second. By TimeUtil::calcGameDay, which may be some
// seconds early, what was done at the end of a day would count for the next one.
inline bool isToday(uint32_t usec) {
    return TimeUtil::getGameDay(TimeUtil::FromUSec(usec)) == TimeUtil::getGameDay();
}

} // namespace game

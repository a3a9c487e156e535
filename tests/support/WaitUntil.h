#pragma once

#include "client/net/SyncedClock.h"
#include "core/time/TimeUtil.h"

namespace game {

// The next time that it is a minute past this hour, by the game's clock. Sieges are fought from 18 on.
inline void waitUntil(int32_t hour) {
    const int32_t seconds = hour * 3600 + 60 - TimeUtil::getSecsOfDay().first;
    SyncedClock::instance()->AddTestTick((seconds + (seconds < 0 ? TimeUtil::Const_SecPerDay : 0)) *
                                         DateTimeOffset::ticksPerSecond);
}

} // namespace game

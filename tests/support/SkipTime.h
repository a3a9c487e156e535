#pragma once

#include "client/net/SyncedClock.h"
#include "core/time/TimeUtil.h"

namespace game {

// The game's clock, that of the client and of the server, is later at once, until the next TestGame begins.
// Nothing runs meanwhile, as it does in TestEngine::wait: both notice it in their next frames.
inline void skipSeconds(int64_t seconds) {
    SyncedClock::instance()->AddTestTick(seconds * DateTimeOffset::ticksPerSecond);
}
inline void skipDays(int64_t days) {
    skipSeconds(days * TimeUtil::Const_SecPerDay);
}
// To the next time that it is a minute past this hour. Sieges are fought from 18 on.
inline void skipToHour(int32_t hour) {
    const int32_t seconds = hour * 3600 + 60 - TimeUtil::getSecsOfDay().first;
    skipSeconds(seconds + (seconds < 0 ? TimeUtil::Const_SecPerDay : 0));
}

} // namespace game

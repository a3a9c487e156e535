/*
 * Shows the time that remains in a label. The setters turn ticks or a limit into seconds, and all
 * of them end in DoSetRemainSec, which makes whole seconds of them and fills in the format.
 */
#include "client/widgets/timers/BattleTimer.h"

#include <cmath>

#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleTimer, Component, secOnly, tmp_labelTimer)

void BattleTimer::SetRemainTime(int64_t totalTicks, int64_t elapsedTicks, const std::string& format) {
    DoSetRemainSec(GameTime::ticksToSec(totalTicks - elapsedTicks), format);
}
void BattleTimer::SetRemainTimeUntil(int64_t limitTick, const std::string& format) {
    DoSetRemainSec(TimeUtil::GetRemainSeconds(limitTick), format);
}
void BattleTimer::SetRemainTimeUntil(uint32_t limitTime, const std::string& format) {
    DoSetRemainSec(TimeUtil::GetRemainSeconds(limitTime), format);
}

int32_t BattleTimer::wholeSeconds(float seconds) {
    // Stays below the largest int32_t, 2147483647, because casting a float beyond it is undefined.
    constexpr float most = 2e9f;
    // Rounded up, so that 0 appears only when the time is over: 0.2 gives 1. Negative, infinite
    // and NaN values give 0.
    return std::isfinite(seconds) && seconds > 0 ? static_cast<int32_t>(std::ceil(std::min(seconds, most)))
                                                 : 0;
}

void BattleTimer::DoSetRemainSec(float seconds, const std::string& format) {
    const int32_t whole = wholeSeconds(seconds);
    if (secOnly) return tmp_labelTimer->setText(game::format(format.empty() ? "{0:00}" : format, whole));
    // Minutes are not carried into hours: 3725 seconds read "62 : 05".
    tmp_labelTimer->setText(
        game::format(format.empty() ? "{0:00} : {1:00}" : format, whole / 60, whole % 60));
}

} // namespace game

/*
 * Orders opening periods by weekday from Sunday, then by start, and passes their fields to a
 * synchronizer.
 */
#include "core/time/PeriodOfDay.h"

#include <tuple>

#include "sync/ISynchronizer.h"

namespace game {

using enum DayOfWeek;
const std::vector<DayOfWeek> PeriodOfDay::EveryDay = {Sunday,   Monday, Tuesday, Wednesday,
                                                      Thursday, Friday, Saturday};

bool PeriodOfDay::Compare(const PeriodOfDay& lhs, const PeriodOfDay& rhs) {
    return std::tie(lhs.dayOfWeek, lhs.startSec) < std::tie(rhs.dayOfWeek, rhs.startSec);
}

void PeriodOfDay::sync(ISynchronizer& s) {
    s.sync("round", round);
    s.syncenum("dayOfWeek", dayOfWeek);
    // Both values go through as seconds, just as the fields hold them, without conversion to
    // minutes.
    s.sync("startMin", startSec);
    s.sync("endMin", endSec);
}

} // namespace game

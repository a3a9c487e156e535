/*
 * Reads or writes the three fields of the weekly moment, in the same order either way.
 */
#include "data/parameters/TimeOfWeek.h"

#include "sync/ISynchronizer.h"

namespace game {

void TimeOfWeek::sync(ISynchronizer& s) {
    s.syncenum("DayOfWeek", dayOfWeek);
    s.sync("hour", hour);
    s.sync("min", min);
}

} // namespace game

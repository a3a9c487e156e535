/*
 * Works out when a period ends, in 32-bit seconds that stop at their largest value and do not wrap
 * round, and reads and syncs the three fields behind it.
 */
#include "data/collections/CollectionPeriod.h"

#include <algorithm>
#include <limits>

#include "core/time/TimeUtil.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

uint32_t CollectionPeriod::GetEventEndUSec() const {
    // Seconds end in 2106. An event that never ends may be given a later year.
    constexpr uint32_t latest = std::numeric_limits<uint32_t>::max();
    return TimeUtil::ToUSec(std::min(eventEndTime, TimeUtil::FromUSec(latest)));
}

uint32_t CollectionPeriod::CalcEndTime(uint32_t now) const {
    constexpr uint32_t latest = std::numeric_limits<uint32_t>::max();
    // A duration goes before an event's end. With 10 seconds left below the largest value, a
    // duration of 60 adds 10.
    if (duration.present()) return now + std::min(Duration::ToSec(duration), latest - now);
    return IsEventCollection() ? GetEventEndUSec() : 0;
}

void CollectionPeriod::periodCells(CSVCells& c) {
    c.dateTime(eventStartTime);
    c.dateTime(eventEndTime, true);
    c(duration);
}

void CollectionPeriod::syncPeriod(ISynchronizer& s) {
    s.sync("eventStartTime", eventStartTime);
    s.sync("eventEndTime", eventEndTime);
    s.sync("duration", duration);
}

} // namespace game

#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/Duration.h"

namespace game {

class CSVCells;
class ISynchronizer;

// How long a collection or a stone gives its buffs: during an event, for some time or for good.
class CollectionPeriod {
public:
    // Of the event. None sets no limit.
    DateTimeOffset eventStartTime;
    DateTimeOffset eventEndTime;
    Maybe<Duration> duration; // from completion on

    bool IsEventCollection() const { return eventEndTime != DateTimeOffset(); }
    uint32_t GetEventEndUSec() const;
    // When that ends which is completed now, 0 for never. Both in USec, whose last second is the latest end.
    uint32_t CalcEndTime(uint32_t now) const;

protected:
    CollectionPeriod() = default;

    void periodCells(CSVCells& c); // three
    void syncPeriod(ISynchronizer& s);
};

} // namespace game

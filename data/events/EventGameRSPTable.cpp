/*
 * Finds the rules of a rock-paper-scissors event by its checkValue, searching the list in order;
 * among duplicates the first wins.
 */
#include "data/events/EventGameRSPTable.h"

#include <utility>

#include "sync/ISynchronizer.h"

namespace game {

void EventRSPInfo::sync(ISynchronizer& s) {
    s.sync("checkValue", checkValue);
    s.sync("maxTryCount", maxTryCount);
    s.sync("priceInfo", priceInfo);
    s.sync("activeNPCIds", activeNPCIds);
}

const EventRSPInfo* EventGameRSPTable::GetRSPInfo(int32_t checkValue) const {
    for (const EventRSPInfo& info : eventRSPInfos) {
        // The field is unsigned and the argument signed; std::cmp_equal keeps -1 from matching
        // 4294967295.
        if (std::cmp_equal(info.checkValue, checkValue)) return &info;
    }
    return nullptr;
}

void EventGameRSPTable::doSync(ISynchronizer& s) {
    s.sync("eventRSPInfos", eventRSPInfos);
}

} // namespace game

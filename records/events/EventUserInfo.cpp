/*
 * Finds an account's event rows by event id and merges new progress into them, keeping one row per
 * event as long as rows are added here.
 */
#include "records/events/EventUserInfo.h"

namespace game {

std::shared_ptr<EventDataSchema> EventUserInfo::GetEventDataSchema(uint64_t eventId) const {
    for (const auto& row : eventList) {
        if (row && row->eventId() == eventId) return row;
    }
    return nullptr;
}

std::shared_ptr<EventDataSchema> EventUserInfo::updateEventDataSchema(
    const std::shared_ptr<EventDataSchema>& row) {
    if (!row) return nullptr;
    const auto kept = GetEventDataSchema(row->eventId());
    // The list shares the caller's object, so later changes to it show here too.
    if (!kept) return eventList.edit().emplace_back(row);
    kept->serveridx = row->serveridx;
    kept->day = row->day;
    kept->rewardedDay = row->rewardedDay;
    kept->rewardInfoBit = row->rewardInfoBit;
    kept->progressValues = row->progressValues;
    kept->startTime = row->startTime;
    return kept;
}

} // namespace game

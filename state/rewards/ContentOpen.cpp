/*
 * Gathers event rows for a reward without repeating an event: a merge sends each row through the
 * same check as a single insertion, so the first row with a given subId stays.
 */
#include "state/rewards/ContentOpen.h"

#include <algorithm>

#include "records/base/SyncRows.h"
#include "records/events/EventDataSchema.h"

namespace game {

void ContentOpen::insertEventSchemas(const std::shared_ptr<EventDataSchema>& row) {
    if (!row) return;
    const auto sameEvent = [&](const auto& other) { return other->subId == row->subId; };
    if (std::ranges::none_of(eventSchemas, sameEvent)) eventSchemas.edit().push_back(row);
}

void ContentOpen::Merge(const ContentOpen& other) {
    for (const auto& row : other.eventSchemas) insertEventSchemas(row);
}

void ContentOpen::sync(ISynchronizer& s) {
    syncRows(s, "eventSchemas", eventSchemas);
}

} // namespace game

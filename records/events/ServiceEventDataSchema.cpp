/*
 * Tells whether a service event applies to a stage or an area by searching its id lists; an empty
 * list matches nothing.
 */
#include "records/events/ServiceEventDataSchema.h"

#include <algorithm>

#include "core/definitions/StageID.h"

namespace game {

namespace {

bool contains(const std::vector<int32_t>& ids, int32_t id) {
    return std::ranges::find(ids, id) != ids.end();
}

} // namespace

bool ServiceEventDataSchema::matchStageId(int32_t stageId, int32_t areaId) const {
    // Without a positive areaId, neither AllArea nor the area's own id is tried, and only the
    // stage id itself can match.
    const bool inArea = areaId > 0 && (contains(stageIdList, StageID::AllArea) ||
                                       contains(stageIdList, StageID::ToStageID(areaId)));
    return inArea || contains(stageIdList, stageId);
}

bool ServiceEventDataSchema::matchEventAreaId(int32_t areaId) const {
    return contains(eventAreaIdList, areaId);
}

} // namespace game

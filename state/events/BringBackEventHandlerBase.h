#pragma once

#include "state/events/EventDataHandlerBase.h"

namespace game {

// An event in which players get back equipment that they destroyed.
class BringBackEventHandlerBase : public EventDataHandlerBase {
public:
    int32_t GetMaxCount() const { return info->checkValue; }
    uint32_t GetDestroyTimeLimit() const { return info->destroyTime; } // USec
    uint32_t GetBringBackType() const { return info->subType; }

    int32_t GetUsedCount(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo) const {
        return GetValue(teamInfo, eventUserInfo, 0);
    }
    // Never lowers it.
    std::shared_ptr<EventDataSchema> SetUsedCount(TeamInfo& teamInfo, EventUserInfo& eventUserInfo,
                                                  int32_t resultUsedCount) const {
        return SaveValue(teamInfo, eventUserInfo, 0, resultUsedCount, true);
    }
};

} // namespace game

#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

class ServiceEventDataSchema;

GAME_ENUM(ServiceEventType, NoticeMessage = 1, EventImage, StageEvent, MonsterGotchaEvent, LoginGiftEvent,
          IapEvent = 8, EventArea, ItemGotchaEvent)

// When a service event takes place. The operators plan these.
struct ServiceEventScheduleSchema {
    Text Id;
    int32_t eventType = 0; // a ServiceEventType
    int64_t startDate = 0;
    int64_t endDate = 0;
    std::shared_ptr<ServiceEventDataSchema> data;
};

} // namespace game

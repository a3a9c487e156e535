#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/events/EventDataType.h"
#include "data/quests/AchievementTaskType.h"

namespace game {

class AttendanceRewardStep;
class ISynchronizer;
class MailRewardItem;

// One thing that an event gives, and what it takes to get it.
class EventRewardItemUnit {
public:
    int32_t pos = 0;       // the day of attendance events; elsewhere the place where the progress is counted
    int32_t dayOrStep = 0; // to which it belongs
    AchievementTaskType achievementTaskType = AchievementTaskType::None;
    Text achievementTarget;
    int32_t condition = 0; // the progress that the task takes
    bool accumulate = false;
    bool allDay = false; // belongs to every day
    float rate = 0;      // the increase of a hot time
    std::shared_ptr<MailRewardItem> rewardItem;

    void sync(ISynchronizer& s);
};

// A live event as the server announces it. Times are in USec.
class EventDataInfo {
public:
    uint64_t eventId = 0;
    int32_t serverIdx = 0;
    EventRestrictType restrictType = EventRestrictType::None;
    EventDataType eventType = EventDataType::None;
    uint32_t startTime = 0;
    uint32_t endTime = 0; // inclusive
    // The hours of each day in which it is active, if it uses them.
    int32_t activeTimeStartHour = 0;
    int32_t activeTimeEndHour = 0;
    bool useActiveTime = false;
    uint32_t destroyTime = 0;
    int32_t checkValue = 0; // which calendar, pass or game, as the kind has it
    uint32_t subType = 0;
    Text title;
    Text message;
    Text bgurl; // the background picture's address, empty for none
    List<std::shared_ptr<EventRewardItemUnit>> rewards;

    bool VaildEventTime(uint32_t curSec) const { return startTime <= curSec && curSec <= endTime; }
    // Replaces the rewards by those of a calendar.
    void SetReward(std::span<const AttendanceRewardStep> steps);

    void sync(ISynchronizer& s);
};

} // namespace game

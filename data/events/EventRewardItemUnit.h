#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "data/quests/AchievementTaskType.h"

namespace game {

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

    int32_t getSize() const; // about the bytes that it takes in a message

    void sync(ISynchronizer& s);
};

} // namespace game

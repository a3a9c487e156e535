#pragma once

#include <cstdint>

#include "core/time/TimeUtil.h"
#include "records/events/EventDataSchema.h"

namespace game {

// How often somebody has played on this game day: two numbers of his row in an event, at these positions.
class DailyPlays {
public:
    DailyPlays(EventDataSchema& row, int32_t countPos, int32_t dayPos)
        : row_(row), countPos_(countPos), dayPos_(dayPos) {}

    int32_t count() const {
        CheckDay();
        return row_.getProgressByPos(countPos_);
    }
    void set(int32_t count) {
        CheckDay();
        row_.setProgressByPos(countPos_, count, false);
    }

private:
    // A new day begins at 0.
    void CheckDay() const {
        const int32_t today = TimeUtil::getGameDay();
        if (row_.getProgressByPos(dayPos_) == today) return;
        row_.setProgressByPos(dayPos_, today, false);
        row_.setProgressByPos(countPos_, 0, false);
    }

    EventDataSchema& row_;
    int32_t countPos_, dayPos_;
};

} // namespace game

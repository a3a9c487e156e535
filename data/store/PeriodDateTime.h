#pragma once

#include <cstdint>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/time/DateTimeOffset.h"

namespace game {

class ISynchronizer;

// One end of a period of sale: a moment, or a time of each week.
class PeriodDateTime {
public:
    GAME_NESTED_ENUM(PeriodType, None, OnWeek, Absolute)

    PeriodType periodType = PeriodType::None;
    DateTimeOffset dateTime;
    DayOfWeek dayOfWeek = DayOfWeek::Sunday;
    int32_t secsOfDay = 0; // on this device's clock

    // From "Monday;0900", or a date with or without a time. Absent for an empty text. "Monday;0900+9" gives
    // the hour of a clock nine hours ahead of UTC; the day is always this device's.
    static Maybe<PeriodDateTime> Parse(std::string_view text, bool isEnd);

    // The first such moment from `now` on. An absent end of a period lies beyond all times.
    static DateTimeOffset GetAbsDate(const Maybe<PeriodDateTime>& bound, const DateTimeOffset& now,
                                     bool isStart);
    static bool IsBetween(const DateTimeOffset& now, const Maybe<PeriodDateTime>& start,
                          const Maybe<PeriodDateTime>& end);

    void sync(ISynchronizer& s);
};

} // namespace game

/*
 * Turns the ends of a sale period from CSV text into local moments and tests whether a given time
 * lies between them. Parse decides whether a bound is a fixed date or a weekly time; GetAbsDate
 * resolves it against a moment, and IsBetween resolves both ends against the same moment before
 * comparing. A weekly bound has no date of its own, so its result changes with the moment passed
 * in.
 */
#include "data/store/PeriodDateTime.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<PeriodDateTime> PeriodDateTime::Parse(std::string_view text, bool isEnd) {
    if (text.empty()) return {};
    PeriodDateTime bound;
    const std::vector<std::string_view> parts = split(text, ';');
    // Only the weekly form contains a semicolon: "Monday;0900" splits into a day and a time, while
    // a plain date stays in one part.
    if (parts.size() == 1) {
        bound.periodType = PeriodType::Absolute;
        bound.dateTime = CSVLineReader::ConvertDateTime(text, isEnd);
    } else {
        bound.periodType = PeriodType::OnWeek;
        bound.dayOfWeek = EnumUtil<DayOfWeek>::Parse(parts[0], true);
        bound.secsOfDay = TimeUtil::ParseHourMinToSeconds(parts[1]);
    }
    return bound;
}

DateTimeOffset PeriodDateTime::GetAbsDate(const Maybe<PeriodDateTime>& bound, const DateTimeOffset& now,
                                          bool isStart) {
    if (bound.absent()) {
        return isStart ? DateTimeOffset() : DateTimeOffset{DateTimeOffset::ticksOf(9999, 12, 31, 23, 59, 59)};
    }
    switch (bound->periodType) {
        case PeriodType::Absolute:
            return bound->dateTime.toLocal();
        case PeriodType::OnWeek: {
            const int32_t minutes = std::max(bound->secsOfDay, 0) / 60; // an unreadable time is midnight
            // Seconds within the minute are dropped: 34200 gives 570 minutes, which is 9:30.
            return TimeUtil::GetNextOnDayOfWeekLocal(now, bound->dayOfWeek, minutes / 60, minutes % 60);
        }
        case PeriodType::None:
            break;
    }
    throw ArgumentException("A period has no type");
}

bool PeriodDateTime::IsBetween(const DateTimeOffset& now, const Maybe<PeriodDateTime>& start,
                               const Maybe<PeriodDateTime>& end) {
    DateTimeOffset from = GetAbsDate(start, now, true);
    const DateTimeOffset to = GetAbsDate(end, now, false);
    // The next week's period begins after this week's has ended: then this one is meant.
    const bool isWeekly = start.present() && start->periodType == PeriodType::OnWeek;
    // For Monday 09:00 to Friday 18:00 on a Wednesday, the next Monday lies after the next Friday,
    // so the start moves back seven days to the Monday just past. On Saturday both ends lie in the
    // coming week in the right order, and the start stays ahead of now.
    if (isWeekly && from > to) from = DateTimeOffset::local(from.ticks - 7 * DateTimeOffset::ticksPerDay);
    return from <= now && now <= to;
}

void PeriodDateTime::sync(ISynchronizer& s) {
    s.syncenum("periodType", periodType);
    s.sync("dateTime", dateTime);
    s.syncenum("dayOfWeek", dayOfWeek);
    s.sync("secOfDay", secsOfDay);
}

} // namespace game

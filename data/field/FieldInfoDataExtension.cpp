/*
 * Answers which opening period of a field is running, which comes next and how many seconds are
 * left, from a moment given as a day of the week and seconds of that day. A period belongs to the
 * day on which it starts and may run past midnight, with an end beyond 86400. IsInPeriod handles
 * that overlap, CalcSecsTo turns moments into distances around the week, and the other queries
 * combine the two over a row's periods.
 */
#include "data/field/FieldInfoDataExtension.h"

#include <algorithm>
#include <limits>

#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"

namespace game::FieldInfoDataExtension {

namespace {

constexpr int32_t totalSecsOfWeek = 7 * totalSecsOfDay;

using Periods = List<std::shared_ptr<PeriodOfDay>>;

const Periods& periodsOf(const FieldInfoData* data) {
    // One lasting empty list stands in for a missing row, so callers can keep a reference and need
    // no null test.
    static const Periods none;
    return data ? data->periods : none;
}

const PeriodOfDay* findRunning(const Periods& periods, int32_t secsOfDay, DayOfWeek dayOfWeek) {
    // The first match wins when periods overlap. The pointer belongs to the row's list.
    for (const auto& period : periods) {
        if (IsInPeriod(secsOfDay, dayOfWeek, *period)) return period.get();
    }
    return nullptr;
}

DayOfWeek nextDay(DayOfWeek day) {
    return day == DayOfWeek::Saturday ? DayOfWeek::Sunday : DayOfWeek{static_cast<int32_t>(day) + 1};
}

} // namespace

bool IsInPeriod(int32_t curSecsOfDay, DayOfWeek dayOfWeek, const PeriodOfDay& period) {
    if (dayOfWeek != period.dayOfWeek) {
        // On another day only a period that reaches midnight and started the day before can still
        // run. One from 79200 to 93600 is tested the next day at 3600 as 90000, which lies inside.
        if (period.endSec < totalSecsOfDay || dayOfWeek != nextDay(period.dayOfWeek)) return false;
        curSecsOfDay += totalSecsOfDay;
    }
    // Both ends are inclusive.
    return period.startSec <= curSecsOfDay && curSecsOfDay <= period.endSec;
}

bool IsAvailableTime2(const FieldInfoData* data, int32_t secsOfDay, DayOfWeek dayOfWeek) {
    const Periods& periods = periodsOf(data);
    return periods.empty() || findRunning(periods, secsOfDay, dayOfWeek);
}

const PeriodOfDay* GetAvailablePeriod(const FieldInfoData* data, int32_t secsOfDay, DayOfWeek dayOfWeek) {
    const Periods& periods = periodsOf(data);
    if (periods.empty()) {
        Logger::Warning("GetAvailablePeriod is only for periodic fieldinfo " + (data ? data->id : ""));
    }
    return findRunning(periods, secsOfDay, dayOfWeek);
}

const PeriodOfDay* GetNearestPeriod(const FieldInfoData* data, int32_t curSecsOfDay, DayOfWeek dayOfWeek) {
    const Periods& periods = periodsOf(data);
    // A running period has to be looked for first: its start is already past, so CalcSecsTo would
    // put it nearly a week away.
    if (const PeriodOfDay* const running = findRunning(periods, curSecsOfDay, dayOfWeek)) return running;
    const auto next = std::ranges::min_element(periods, {}, [&](const auto& period) {
        return CalcSecsTo(curSecsOfDay, dayOfWeek, period->startSec, period->dayOfWeek);
    });
    return next == periods.end() ? nullptr : next->get();
}

std::optional<RemainSecs> GetRemainSecsToStart(const FieldInfoData* data, int32_t curSecsOfDay,
                                               DayOfWeek dayOfWeek) {
    const Periods& periods = periodsOf(data);
    if (periods.empty()) return std::nullopt;
    constexpr int32_t max = std::numeric_limits<int32_t>::max();
    RemainSecs remain{.secsToStart = max, .secsToEnd = max};
    // The two minimums are taken separately and may come from different periods. While one runs,
    // its end counts as near, but its start counts as next week's.
    for (const auto& period : periods) {
        const auto secsTo = [&](int32_t secs) {
            return CalcSecsTo(curSecsOfDay, dayOfWeek, secs, period->dayOfWeek);
        };
        if (IsInPeriod(curSecsOfDay, dayOfWeek, *period)) remain.inPeriod = period.get();
        remain.secsToStart = std::min(remain.secsToStart, secsTo(period->startSec));
        remain.secsToEnd = std::min(remain.secsToEnd, secsTo(period->endSec));
    }
    return remain;
}

int32_t CalcSecsTo(int32_t curSecOfDay, DayOfWeek curDayOfWeek, int32_t targetSecsOfDay,
                   DayOfWeek targetDayOfWeek) {
    const auto secsOfWeek = [](DayOfWeek day, int32_t secs) {
        return static_cast<int32_t>(day) * totalSecsOfDay + secs;
    };
    // An end past the last midnight of the week wraps to the week's beginning: day 6 at 93600 is
    // 612000, which becomes 7200. From day 0 at 3600 that leaves 3600 seconds.
    const int32_t target = secsOfWeek(targetDayOfWeek, targetSecsOfDay) % totalSecsOfWeek;
    const int32_t secs = target - secsOfWeek(curDayOfWeek, curSecOfDay);
    // A target already past this week is reached in the next one; a target equal to now gives 0.
    return secs < 0 ? secs + totalSecsOfWeek : secs;
}

std::vector<DayOfWeek> GetPeriodDays(const FieldInfoData* data) {
    std::vector<DayOfWeek> days;
    // Going by days, not periods, lists a day once even if several periods start on it.
    for (const DayOfWeek day : PeriodOfDay::EveryDay) {
        const auto startsThen = [&](const auto& period) { return period->dayOfWeek == day; };
        if (std::ranges::any_of(periodsOf(data), startsThen)) days.push_back(day);
    }
    return days;
}

PeriodOfDay GetFreePeriodOfDay() {
    PeriodOfDay period;
    period.dayOfWeek = TimeUtil::getGameDayOfWeek();
    // 86400 + 43200 = 129600. Being past 86400, it lets IsInPeriod carry the period into the next
    // day.
    period.endSec = totalSecsOfDay + totalSecsOfDay / 2;
    return period;
}

} // namespace game::FieldInfoDataExtension

/*
 * Writes spans, dates and opening hours as short texts. Spans are split into units by SecToHMS and
 * SecToDayAndHour and then put into the patterns of a FmtStrSet. Opening hours are held in seconds
 * of the server's day; localDay and localTime turn them into this device's weekday and time just
 * before they are written. The patterns come from the shared fmtStr or from the caller, the day
 * names from the CultureInfo.
 */
#include "core/time/TimeStringUtil.h"

#include <algorithm>

#include "core/math/ToInteger.h"
#include "core/text/CultureInfo.h"
#include "core/text/Format.h"
#include "core/time/LocalDay.h"
#include "core/time/PeriodOfDay.h"
#include "core/time/TimeUtil.h"

namespace game {

namespace {

std::string twoPairs(int32_t first, int32_t second) {
    return format("{0:00}:{1:00}", first, second);
}

// A second of the server's day as a time of this device's.
std::string localTime(int32_t secsOfDay) {
    // ApplyLocalDiff keeps the time of day alone, so an end of 90000 seconds reads "01:00" and not
    // "25:00" on a device whose days begin with the server's.
    return TimeStringUtil::SecToHouAndMinString(TimeUtil::ApplyLocalDiff(secsOfDay));
}

bool haveSameTimes(const std::shared_ptr<PeriodOfDay>& a, const std::shared_ptr<PeriodOfDay>& b) {
    // Weekday and round are left out on purpose of the comparison: periods of different days are
    // compared here.
    return a->startSec == b->startSec && a->endSec == b->endSec;
}

} // namespace

TimeStringUtil::FmtStr TimeStringUtil::fmtStr;

const TimeStringUtil::FmtStrSet& TimeStringUtil::FmtStr::Get(std::string_view timeFormatName) const {
    // Points at the members of this object, so the returned reference lives as long as the object
    // does and shows any later change to its texts.
    const std::pair<std::string_view, const FmtStrSet*> sets[] = {
        {"remain", &remain},
        {"before", &before},
        {"deadline", &deadline},
        {"elapsed", &elapsed},
        {"remainToStart", &remainToStart},
        {"remainToEnd", &remainToEnd},
        {"remainToExpirePeriod", &remainToExpirePeriod},
        {"remainToExpireTemp", &remainToExpireTemp},
    };
    for (const auto& [name, set] : sets) {
        if (name == timeFormatName) return *set;
    }
    return plain;
}

// Picks the largest unit that is not zero. `hour` is the total and may pass 23, but it is used
// only when `day` is 0. 84600 seconds (23:30) give "1D", because SecToDayAndHour rounds the begun
// hour up to a full day; 93660 seconds (26 hours and a minute) give "1D 3H".
std::string TimeStringUtil::GetTimeString(double dsec, const FmtStrSet& fmt, bool shorten) {
    int32_t day, dayHour, hour, min, second;
    SecToDayAndHour(dsec, day, dayHour);
    SecToHMS(dsec, hour, min, second);
    const auto write = [&](int32_t value, const std::string& alone, int32_t rest, const std::string& both) {
        // A second unit of 0 is dropped, so 3600 seconds give "1H" and not "1H 0M".
        return shorten || rest < 1 ? format(alone, value) : format(both, value, rest);
    };
    if (day != 0) return write(day, fmt.dstr, dayHour, fmt.dhstr);
    if (hour != 0) return write(hour, fmt.hstr, min, fmt.hmstr);
    if (min != 0) return write(min, fmt.mstr, second, fmt.msstr);
    return format(fmt.sstr, second);
}

std::string TimeStringUtil::GetTimeString(double dsec, std::string_view timeFormatName, bool shorten) {
    return GetTimeString(dsec, fmtStr.Get(timeFormatName), shorten);
}

std::string TimeStringUtil::GetRemainTimeString(uint32_t endTime, const FmtStrSet& fmt, bool shorten) {
    const uint32_t left = TimeUtil::GetRemainUSec(endTime);
    return left == 0 ? "" : GetTimeString(left, fmt, shorten);
}

std::string TimeStringUtil::GetElapsedTimeString(uint32_t startTime, const FmtStrSet& fmt, bool shorten) {
    const uint32_t elapsed = TimeUtil::GetElapsedUSec(startTime);
    return elapsed == 0 ? "" : GetTimeString(elapsed, fmt, shorten);
}

void TimeStringUtil::SecToDayAndHour(double dsec, int32_t& day, int32_t& hour) {
    int32_t min, second;
    SecToHMS(dsec, hour, min, second);
    // Must come before the split into days, so that 23 begun hours can carry over into a day.
    // Minutes decide; seconds alone add no hour.
    if (min > 0) ++hour;
    day = hour / 24;
    hour %= 24;
}

void TimeStringUtil::SecToHMS(double dsec, int32_t& hour, int32_t& min, int32_t& second) {
    // What ends "in 2099" is more seconds away than an int32 holds.
    const int64_t secs = toInteger<int64_t>(dsec);
    // Hours are not wrapped at 24: two days give 48.
    hour = static_cast<int32_t>(secs / 3600);
    min = static_cast<int32_t>(secs / 60 % 60);
    second = static_cast<int32_t>(secs % 60);
}

std::string TimeStringUtil::SecToMinAndSecString(double fsec) {
    const int32_t secs = toInteger<int32_t>(fsec);
    return twoPairs(secs / 60, secs % 60);
}

std::string TimeStringUtil::SecToHouAndMinString(double fsec) {
    int32_t hour, min, second;
    SecToHMS(fsec, hour, min, second);
    return twoPairs(hour, min);
}

std::string TimeStringUtil::ConvertToDateString(uint32_t usec) {
    return TimeUtil::FromUSecToLocal(usec).text("yyyy-MM-dd");
}

std::string TimeStringUtil::ConvertToDateStringForChat(uint32_t usec) {
    const DateTimeOffset date = TimeUtil::FromUSecToLocal(usec);
    const std::string& half = date.hour() > 11 ? fmtStr.pm : fmtStr.am;
    // The hour runs from 0 to 11 in both halves, so midnight is "AM 00:00".
    const std::string time = half + " " + twoPairs(date.hour() % 12, date.minute());
    // Compares game days and not dates of this device, so the date may be missing although the
    // device has passed midnight since, or may appear when it has not.
    const bool today = TimeUtil::getGameDay(date) == TimeUtil::getGameDay();
    return today ? time : date.text("MM.dd ") + time;
}

std::string TimeStringUtil::BuildPeriods(const List<std::shared_ptr<PeriodOfDay>>& periods, std::string_view,
                                         const CultureInfo& cultureInfo) {
    // Without this, begin() further down would be read from an empty dictionary.
    if (periods.empty()) return "";
    PeriodsByDow serverDays, periodsByDow;
    for (const auto& period : periods) {
        // Each period is grouped twice, by the server's weekday and by the one it starts on here.
        // The pointers must not be null.
        serverDays[period->dayOfWeek].push_back(period);
        periodsByDow[localDay(period->dayOfWeek, period->startSec)].push_back(period);
    }
    // What is so on every day of the server is so on every day here, even if the first one begins later.
    if (serverDays.size() == 7 && IsAllSamePeriodTime(serverDays)) periodsByDow = std::move(serverDays);

    const auto appendTimes = [](std::string& text, const std::vector<std::shared_ptr<PeriodOfDay>>& ofDay) {
        for (const auto& period : ofDay) text += " " + BuildPeriodTimes(*period);
    };
    std::string text;
    if (!IsAllSamePeriodTime(periodsByDow)) {
        for (const auto& [day, ofDay] : periodsByDow) {
            text += BuildDayOfWeek(day, cultureInfo);
            appendTimes(text, ofDay);
            text += '\n';
        }
        return text;
    }
    if (periodsByDow.size() == 7) {
        text = BuildEveryDay(cultureInfo);
    } else {
        for (const auto& [day, ofDay] : periodsByDow) {
            text += (text.empty() ? "" : ", ") + BuildDayOfWeek(day, cultureInfo);
        }
    }
    // All days have the same times here, so the first one speaks for them.
    appendTimes(text, periodsByDow.begin()->second);
    return text;
}

std::string TimeStringUtil::BuildPeriodTimes(const PeriodOfDay& period) {
    return localTime(period.startSec) + "~" + localTime(period.endSec);
}

std::string TimeStringUtil::BuildPeriods(const List<Period>& periods, std::string_view fmt,
                                         const CultureInfo& cultureInfo) {
    std::string text;
    for (const Period& period : periods) {
        text += (text.empty() ? "" : " / ") + BuildPeriod(period, fmt, cultureInfo);
    }
    return text;
}

std::string TimeStringUtil::BuildPeriod(const Maybe<Period>& period, std::string_view,
                                        const CultureInfo& cultureInfo) {
    if (period.absent()) return "";
    const auto textOf = [&](DayOfWeek day, int32_t secsOfDay) {
        // Day and time are converted from the same second, so they cross midnight together: Friday
        // 22:00 becomes Saturday 01:00 on a device three hours ahead of the server's day.
        return BuildDayOfWeek(localDay(day, secsOfDay), cultureInfo) + " " + localTime(secsOfDay);
    };
    return textOf(period->startDayOfWeek, period->startSec) + "~" +
           textOf(period->endDayOfWeek, period->endSec);
}

std::string TimeStringUtil::BuildEveryDay(const CultureInfo& cultureInfo) {
    // Written from Monday, although the enum begins with Sunday.
    return BuildDayOfWeek(DayOfWeek::Monday, cultureInfo) + "~" +
           BuildDayOfWeek(DayOfWeek::Sunday, cultureInfo);
}

std::string TimeStringUtil::BuildDayOfWeek(DayOfWeek itKey, const CultureInfo& cultureInfo) {
    return std::string(cultureInfo.GetDayName(itKey));
}

// Compares each day with the first, pair by pair in the stored order and including the number of
// periods. An empty dictionary counts as the same.
bool TimeStringUtil::IsAllSamePeriodTime(const PeriodsByDow& periodsByDow) {
    return std::all_of(periodsByDow.begin(), periodsByDow.end(), [&](const auto& day) {
        const auto& first = periodsByDow.begin()->second;
        return std::equal(day.second.begin(), day.second.end(), first.begin(), first.end(), haveSameTimes);
    });
}

} // namespace game

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/time/DayOfWeek.h"

namespace game {

class CultureInfo;
class PeriodOfDay;

// Spans, moments and opening hours as the short texts that players see. All local texts stand in fmtStr,
// which is replaced when the language changes.
class TimeStringUtil {
public:
    // How a span of time is written, by its largest units.
    struct FmtStrSet {
        std::string dstr = "{0}D";
        std::string hstr = "{0}H";
        std::string mstr = "{0}M";
        std::string sstr = "{0}S";
        std::string dhstr = "{0}D {1}H";
        std::string hmstr = "{0}H {1}M";
        std::string msstr = "{0}M {1}S";
    };

    struct FmtStr {
        std::string am = "AM";
        std::string pm = "PM";
        FmtStrSet plain;
        FmtStrSet remain;
        FmtStrSet before;
        FmtStrSet deadline;
        FmtStrSet elapsed;
        FmtStrSet remainToStart;
        FmtStrSet remainToEnd;
        FmtStrSet remainToExpirePeriod;
        FmtStrSet remainToExpireTemp;

        // The set of that name; plain for any other text.
        const FmtStrSet& Get(std::string_view timeFormatName) const;
    };

    static FmtStr fmtStr;

    // From a time of one day of the week to one of another, in the server's day.
    struct Period {
        DayOfWeek startDayOfWeek{};
        int32_t startSec = 0;
        DayOfWeek endDayOfWeek{};
        int32_t endSec = 0;
    };

    // "1D 2H": the two largest units, or with `shorten` the largest alone. From a day on, a begun hour
    // counts.
    static std::string GetTimeString(double dsec, const FmtStrSet& fmt, bool shorten = false);
    static std::string GetTimeString(double dsec, std::string_view timeFormatName, bool shorten = false);
    // The span from now to a USec and from a USec to now; empty when there is none.
    static std::string GetRemainTimeString(uint32_t endTime, const FmtStrSet& fmt, bool shorten = false);
    static std::string GetElapsedTimeString(uint32_t startTime, const FmtStrSet& fmt, bool shorten = false);

    static void SecToDayAndHour(double dsec, int32_t& day, int32_t& hour); // a begun hour counts
    static void SecToHMS(double dsec, int32_t& hour, int32_t& min, int32_t& second);
    static std::string SecToMinAndSecString(double fsec); // "75:00"
    static std::string SecToHouAndMinString(double fsec); // "01:15"

    static std::string ConvertToDateString(uint32_t usec); // "2024-03-15"
    // "PM 02:07", with the date before it ("03.15 PM 02:07") on any other game day. Noon is PM 00:00.
    static std::string ConvertToDateStringForChat(uint32_t usec);

    // Opening hours in this device's day: "Monday, Friday 10:00~12:00", or a line for each day when their
    // hours differ. Empty without periods. `fmt` has no effect.
    static std::string BuildPeriods(const List<std::shared_ptr<PeriodOfDay>>& periods, std::string_view fmt,
                                    const CultureInfo& cultureInfo);
    static std::string BuildPeriodTimes(const PeriodOfDay& period); // "10:00~12:00"
    // "Friday 22:00~Saturday 02:00 / ..."
    static std::string BuildPeriods(const List<Period>& periods, std::string_view fmt,
                                    const CultureInfo& cultureInfo);
    static std::string BuildPeriod(const Maybe<Period>& period, std::string_view fmt,
                                   const CultureInfo& cultureInfo);
    static std::string BuildEveryDay(const CultureInfo& cultureInfo); // "Monday~Sunday"
    static std::string BuildDayOfWeek(DayOfWeek itKey, const CultureInfo& cultureInfo);

    using PeriodsByDow = Dictionary<DayOfWeek, std::vector<std::shared_ptr<PeriodOfDay>>>;
    static bool IsAllSamePeriodTime(const PeriodsByDow& periodsByDow);
};

} // namespace game

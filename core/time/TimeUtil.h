#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "core/time/DateTimeOffset.h"

namespace game {

class PeriodOfDay;
class TestTickProvider;

// The present, the units of time and the game calendar. Everything that expires, cools down or resets goes by
// it. All threads may ask; the clock is replaced on the main thread.
//
// Units: ticks of 100 ns, int64, as a moment counted from 0001-01-01 of the clock in force, normally UTC.
// USec, uint32: whole seconds since 1970-01-01 UTC. Days, weeks and months of the game count from the day
// basis that the server sends, so all players of a region change day at once.
class TimeUtil {
public:
    static constexpr int32_t Const_SecPerMinute = 60;
    static constexpr int32_t Const_SecPerHour = 3600;
    static constexpr int32_t Const_HourPerDay = 24;
    static constexpr int32_t Const_SecPerDay = 86400;
    static constexpr float TickToSecondRate = 1e-7f;
    static constexpr DateTimeOffset UnixTimeStampOrigin{621'355'968'000'000'000};

    // The source of the present. Tools shift it by its test tick. Called from all threads.
    class ITickProvider {
    public:
        virtual ~ITickProvider() = default;
        virtual int64_t GetNow() = 0;
        virtual void ClearTestTick() = 0;
        virtual void AddTestTick(int64_t testTick) = 0;
        virtual void SetTestTick(int64_t testTick) = 0;
        virtual int64_t GetTestTick() = 0;
    };

    // --- The clock ---

    // Until this is called, the device's clock and its own midnight as the day basis are in force.
    static void Init(std::shared_ptr<ITickProvider> tickProvider, DateTimeKind dateTimeKind,
                     const DateTimeOffset& serverSync);

    static DateTimeOffset Now();
    static int64_t NowTicks(); // as the provider gives them
    static int64_t GetCurrentTick() { return Now().ticks; }
    static uint32_t GetCurrentUSec() { return ToUSec(Now()); }
    static DateTimeOffset timebasis();
    static DateTimeKind dateTimeKind();
    static std::shared_ptr<ITickProvider> GetTickProvider();

    // For tools: the device's clock, free to be shifted, until the result's Dispose. Either call makes the
    // present moment the day basis.
    static std::shared_ptr<TestTickProvider> StartTest();

    // --- Conversions ---

    static uint32_t ToUSec(const DateTimeOffset& dt);
    static DateTimeOffset FromUSec(uint32_t usec);
    static DateTimeOffset FromUSecToLocal(uint32_t usec) { return FromUSec(usec).toLocal(); }
    static uint32_t TickToUSec(int64_t ticks) { return ToUSec(ConvertToDateTime(ticks)); }
    static int64_t USecToTick(uint32_t usec) { return FromUSec(usec).ticks; }
    // A moment of the clock in force, as this device's clock shows it.
    static DateTimeOffset ConvertToDateTime(int64_t tick);

    static float TickToSeconds(int64_t ticks) { return static_cast<float>(ticks) * TickToSecondRate; }
    static int64_t SecondsToTicks(float secs);
    static int64_t MinToTicks(int32_t min) { return min * DateTimeOffset::ticksPerMinute; }
    static int32_t USecToDay(uint32_t usec);
    static uint32_t DayToUSec(int32_t day) { return static_cast<uint32_t>(day) * Const_SecPerDay; }
    static void USecToDayHourMin(uint32_t remainSecs, int32_t& day, int32_t& hour, int32_t& min,
                                 int32_t& sec);
    // Hours are not cut at 24. Negative seconds count as 0.
    static void SecsOfDayToHourMin(int32_t secsOfDay, int32_t& hour, int32_t& min, int32_t& sec);

    // --- The game calendar ---

    static int32_t getGameDay() { return getGameDay(Now()); }
    static int32_t getGameDay(const DateTimeOffset& date);
    static int32_t getGameDay(int64_t tick) { return getGameDay(DateTimeOffset{tick}); } // in UTC
    static int32_t getGameDay(uint32_t usec) { return calcGameDay(usec); }
    // Counts in single precision, as the servers do: it may reach the next day some seconds early.
    static int32_t calcGameDay(uint32_t usec);
    static double getGameDayDouble();
    static int32_t getGameHour(); // 0 to 23

    // Seconds into the game day.
    static int32_t getSecsOfDay(const DateTimeOffset& now);
    // Those of now, and the game day's day of the week.
    static std::pair<int32_t, DayOfWeek> getSecsOfDay();
    // Today where the server is: what opens on some days goes by it. GetCurrentDayOfWeek is this device's.
    static DayOfWeek getGameDayOfWeek() { return getSecsOfDay().second; }

    static int32_t getGameWeek() { return getGameDay() / 7; }
    static int32_t calcGameWeek(uint32_t usec) { return calcGameDay(usec) / 7; }
    // The months of all years: year * 12 + month, of the local date on which the game day begins.
    static int32_t getGameMonth() { return calcGameMonth(GetCurrentUSec()); }
    static int32_t calcGameMonth(uint32_t usec);
    static DateTimeOffset convertGameDayToLocalDateTime(int32_t gameDay);

    static int64_t getNextGameDayTick();
    static uint32_t getNextGameDayUsec();
    static uint32_t getNextGameWeekUSec();
    static uint32_t CalcEndOfDayInUSec(int32_t day);

    // --- Moments against now ---

    static bool isExpired(const DateTimeOffset& date) { return date <= Now(); }
    static bool isExpired(uint32_t usec) { return isExpired(FromUSec(usec)); }
    static bool isExpired(int64_t ticks) { return isExpired(ConvertToDateTime(ticks)); }
    static bool isNotReach(const DateTimeOffset& date) { return !isExpired(date); }
    static bool isNotReach(uint32_t usec) { return !isExpired(usec); }
    static bool isNotReach(int64_t ticks) { return !isExpired(ticks); }
    // Whether both clocks show the same date.
    static bool isSameDate(const DateTimeOffset& a, const DateTimeOffset& b);

    // 0 once a USec has passed, or is not reached for the elapsed time. With ticks the result turns negative.
    static uint32_t GetRemainUSec(uint32_t endSec);
    static uint32_t GetElapsedUSec(uint32_t usec);
    static float GetRemainSeconds(uint32_t endTime) { return static_cast<float>(GetRemainUSec(endTime)); }
    static float GetRemainSeconds(uint32_t startTime, float duration);
    static float GetRemainSeconds(int64_t endTime);
    static float GetRemainSeconds(int64_t startTime, float duration);
    static float GetElapsedSeconds(int64_t ticks) { return TickToSeconds(GetElapsedTicks(ticks)); }
    static int64_t GetElapsedTicks(int64_t ticks) { return NowTicks() - ticks; }
    static int64_t CalcElapsedTicks(int64_t ticks) { return GetElapsedTicks(ticks); }
    static int32_t CalcElapsedDays(int64_t ticks);
    static int32_t CalcElapsedDaysByUSec(uint32_t usec) { return USecToDay(GetElapsedUSec(usec)); }

    // The moment that many seconds, days or ticks later.
    static uint32_t CalcElapsedTimeInSec(uint32_t startTime, float sec); // whole seconds
    static int64_t CalcElapsedTimeInSec(int64_t startTime, float sec);
    static int64_t CalcElapsedTimeFromNowInSec(double sec);
    static int64_t CalcElapsedTimeFromNow(int64_t tick) { return GetCurrentTick() + tick; }
    static uint32_t CalcElapsedUSecByDays(double days);
    static uint32_t CalcElapsedUSecBySeconds(double sec);
    static DateTimeOffset GetEndTime(const DateTimeOffset& from, int64_t ticks) { return from + ticks; }

    static int64_t GetRemainTicks(const DateTimeOffset& from, const DateTimeOffset& to) { return to - from; }
    // What is left of a span of maxTick that began at lastTick, or 0.
    static int64_t CalcRemainTime(int64_t lastTick, int64_t maxTick);

    // --- The calendar of this device and of other time zones ---

    static DayOfWeek GetCurrentDayOfWeek();
    static DayOfWeek GetTomorrowDayOfWeek();

    // The first moment from `from` on at which the clock shows that time, and that day of the week.
    static DateTimeOffset GetNextOnUtc(const DateTimeOffset& fromUtc, int32_t hour, int32_t minute = 0);
    static DateTimeOffset GetNextOnLocal(const DateTimeOffset& fromUtc, int32_t hour, int32_t minute = 0);
    static DateTimeOffset GetNextOnDayOfWeekLocal(const DateTimeOffset& from, DayOfWeek dayofweek,
                                                  int32_t hour, int32_t minute = 0);
    // Midnight that many days after the date of `from`, or a month after that when it has passed. In UTC.
    static DateTimeOffset GetNextOnDayLocal(const DateTimeOffset& from, int32_t day);

    static uint32_t SecOfDayToUSec(int32_t secOfDay); // a time of today
    // When the week of a date began, Sunday, and the seconds since.
    static std::pair<uint32_t, uint32_t> GetSecsOfWeek(const DateTimeOffset& nowDt);

    static int32_t GetMyTimeZoneHour(); // whole hours ahead of UTC
    static int32_t GetTimeZoneHourDiff(int32_t utcOffset) { return utcOffset - GetMyTimeZoneHour(); }

    // From four digits, "0930". Does not check their range. False, and zeros, for any other text.
    static bool ParseHourMin(std::string_view str, int32_t& hour, int32_t& min);
    // Seconds of this device's day, from "0930" in its own time or "0930+9" in the time of UTC+9. Hours above
    // 23 reach into the next day. -1 for an unreadable time; throws FormatException for an unreadable offset.
    static int32_t ParseHourMinToSeconds(std::string_view str);
    // The same for a time of each week: the day goes along when the time leaves it.
    static int32_t ParseHourMinToSeconds(std::string_view str, DayOfWeek& dayOfWeek);
    // A period of each week between two such texts, in the server's day, where it keeps its length. What is
    // unreadable is -1.
    static PeriodOfDay ParsePeriod(DayOfWeek dayOfWeek, std::string_view startTime, std::string_view endTime);

    // From the server's day to this device's: seconds of the day, and moments other than none.
    static int32_t ApplyLocalDiff(int32_t secsOfDay);
    static DateTimeOffset ApplyLocalDiff(const DateTimeOffset& dataEventStartTime);

    // "01-31 ~ 02-14". The format is one of DateTimeOffset::text.
    static std::string GetPeriodString(const DateTimeOffset& startTime, const DateTimeOffset& endTime,
                                       std::string_view fmt = "MM-dd");
    // "10:00 ~ 12:00"
    static std::string GetPeriodString(const PeriodOfDay& period);
    // The largest unit only: "2d", "3h", "4m" or "5s".
    static std::string GetRemainUSecStringShorten(uint32_t endSec);
};

} // namespace game

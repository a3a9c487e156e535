#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/time/DayOfWeek.h"

namespace game {

// A clock: that of UTC or this device's own, which the first stands for too.
enum class DateTimeKind : int32_t { Unspecified, Utc, Local };

// An instant as the clock of some place shows it. Two of them compare as the instants that they are. The
// default value stands for none.
struct DateTimeOffset {
    static constexpr int64_t ticksPerSecond = 10'000'000;
    static constexpr int64_t ticksPerMinute = ticksPerSecond * 60;
    static constexpr int64_t ticksPerHour = ticksPerMinute * 60;
    static constexpr int64_t ticksPerDay = ticksPerHour * 24;

    int64_t ticks = 0;         // of 100 ns, since 0001-01-01 00:00 on that clock
    int32_t offsetMinutes = 0; // what that clock is ahead of UTC

    // The ticks at which a clock shows this. Throws ArgumentException for a date or time that does not exist.
    static int64_t ticksOf(int32_t year, int32_t month, int32_t day, int32_t hour = 0, int32_t minute = 0,
                           int32_t second = 0);

    // The present, by this device's own clock and in UTC. Game code asks TimeUtil::Now instead.
    static DateTimeOffset deviceNow();

    // The instant at which this device's clock shows these ticks. What it shows twice or never, around a
    // change of daylight saving time, counts as standard time.
    static DateTimeOffset local(int64_t ticks);

    static DateTimeOffset onClock(DateTimeKind clock, int64_t ticks) {
        return clock == DateTimeKind::Utc ? DateTimeOffset{ticks} : local(ticks);
    }

    int64_t utcTicks() const { return ticks - offsetMinutes * ticksPerMinute; }

    // The same instant on the clock of UTC and on that of this device.
    DateTimeOffset toUtc() const { return {utcTicks()}; }
    DateTimeOffset toLocal() const;

    // What the clock shows.
    int32_t year() const;
    int32_t month() const; // from 1
    int32_t day() const;   // of the month, from 1
    int32_t hour() const { return static_cast<int32_t>(timeOfDay() / ticksPerHour); }
    int32_t minute() const { return static_cast<int32_t>(timeOfDay() / ticksPerMinute % 60); }
    int32_t second() const { return static_cast<int32_t>(timeOfDay() / ticksPerSecond % 60); }
    DayOfWeek dayOfWeek() const;

    // The ticks since midnight, and those at which the clock showed that midnight.
    int64_t timeOfDay() const { return (ticks % ticksPerDay + ticksPerDay) % ticksPerDay; }
    int64_t midnight() const { return ticks - timeOfDay(); }

    // By a pattern of the letters y, M, d, H, m and s, such as "yyyy-MM-dd HH:mm" or "M/d": as many digits as
    // letters at least. Throws FormatException for other letters.
    std::string text(std::string_view pattern) const;

    bool operator==(const DateTimeOffset& other) const { return utcTicks() == other.utcTicks(); }
    std::strong_ordering operator<=>(const DateTimeOffset& other) const {
        return utcTicks() <=> other.utcTicks();
    }

    // Ticks later, on the same clock.
    friend DateTimeOffset operator+(const DateTimeOffset& date, int64_t span) {
        return {date.ticks + span, date.offsetMinutes};
    }
    // The ticks from b to a.
    friend int64_t operator-(const DateTimeOffset& a, const DateTimeOffset& b) {
        return a.utcTicks() - b.utcTicks();
    }
};

} // namespace game

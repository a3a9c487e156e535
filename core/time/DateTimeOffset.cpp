/*
 * Does the calendar and time zone work for points in time counted in ticks from the first day of
 * year 1. Calendar fields come from chrono's day arithmetic on the clock's own ticks, not on UTC,
 * while the device's offset comes from the system's time zone data. Text is made by cutting a
 * pattern into runs of one repeated character and writing each run by itself.
 */
#include "core/time/DateTimeOffset.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <ctime>

#include "core/generic/Exception.h"
#include "core/text/Format.h"

namespace game {

namespace {

using namespace std::chrono;

constexpr sys_days firstDay = year{1} / January / 1;
// The ticks from year 1 to 1970, which convert between this count and the system's Unix time.
constexpr int64_t unixEpoch = (sys_days() - firstDay).count() * DateTimeOffset::ticksPerDay;

year_month_day dateOf(const DateTimeOffset& date) {
    // Midnight is a whole number of days, so the division is exact, also for ticks below 0.
    return firstDay + days(date.midnight() / DateTimeOffset::ticksPerDay);
}

// What this device's clock is ahead of UTC at an instant.
int32_t offsetAt(int64_t utcTicks) {
    const auto seconds = static_cast<std::time_t>((utcTicks - unixEpoch) / DateTimeOffset::ticksPerSecond);
    std::tm local{};
    localtime_r(&seconds, &local);
    return static_cast<int32_t>(local.tm_gmtoff / 60);
}

std::string clockPart(const DateTimeOffset& date, char letter, std::size_t count) {
    const auto digits = [&](int32_t value) { return Decimal(value).text(std::string(count, '0')); };
    switch (letter) {
        case 'y':
            // For 2024 "yyyy" gives "2024" and "yy" gives "24"; a single "y" in 2005 gives "5".
            return digits(count > 2 ? date.year() : date.year() % 100);
        case 'M':
            return digits(date.month());
        case 'd':
            return digits(date.day());
        case 'H':
            return digits(date.hour());
        case 'm':
            return digits(date.minute());
        case 's':
            return digits(date.second());
    }
    if (std::isalpha(static_cast<unsigned char>(letter))) {
        throw FormatException(format("A date has no part \"{0}\"", letter));
    }
    // Characters that are not letters, such as "-" or ":", stand for themselves, as often as they
    // were repeated.
    return std::string(count, letter);
}

} // namespace

int64_t DateTimeOffset::ticksOf(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute,
                                int32_t second) {
    const year_month_day date = std::chrono::year{year} / month / day;
    const auto within = [](int32_t value, int32_t first, int32_t last) {
        return value >= first && value <= last;
    };
    // The plain numbers are checked too, because chrono keeps years and months in narrow types
    // where a large number could turn into a valid one. date.ok() then rules out days such as
    // February 30.
    const bool isDate = within(year, 1, 9999) && within(month, 1, 12) && within(day, 1, 31) && date.ok();
    if (!isDate || !within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) {
        throw ArgumentException(
            format("No such time: {0}-{1}-{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
    }
    const int64_t days = (sys_days(date) - firstDay).count();
    return days * ticksPerDay + hour * ticksPerHour + minute * ticksPerMinute + second * ticksPerSecond;
}

DateTimeOffset DateTimeOffset::deviceNow() {
    using Ticks = duration<int64_t, std::ratio<1, ticksPerSecond>>;
    return {unixEpoch + duration_cast<Ticks>(system_clock::now().time_since_epoch()).count()};
}

DateTimeOffset DateTimeOffset::local(int64_t ticks) {
    // The ticks are not UTC yet, but a day to either side is more than an offset can amount to, so
    // the two probes enclose a change close by. The smaller offset counts as standard time.
    const auto [standard, summer] =
        std::minmax({offsetAt(ticks - ticksPerDay), offsetAt(ticks + ticksPerDay)});
    // An offset holds if the instant it leads to really has that offset. In an hour shown twice
    // both hold, in a skipped one neither does, and both cases fall back to standard.
    const auto isInForce = [&](int32_t offset) {
        return offsetAt(ticks - offset * ticksPerMinute) == offset;
    };
    return {ticks, isInForce(summer) && !isInForce(standard) ? summer : standard};
}

DateTimeOffset DateTimeOffset::toLocal() const {
    const int32_t offset = offsetAt(utcTicks());
    // Adding the offset to UTC gives what the local clock shows; utcTicks() takes it off again, so
    // the instant stays the same.
    return {utcTicks() + offset * ticksPerMinute, offset};
}

int32_t DateTimeOffset::year() const {
    return static_cast<int32_t>(dateOf(*this).year());
}

int32_t DateTimeOffset::month() const {
    return static_cast<int32_t>(static_cast<unsigned>(dateOf(*this).month()));
}

int32_t DateTimeOffset::day() const {
    return static_cast<int32_t>(static_cast<unsigned>(dateOf(*this).day()));
}

DayOfWeek DateTimeOffset::dayOfWeek() const {
    // The encoding counts from Sunday as 0 to Saturday as 6.
    return DayOfWeek{static_cast<int32_t>(weekday(sys_days(dateOf(*this))).c_encoding())};
}

std::string DateTimeOffset::text(std::string_view pattern) const {
    std::string result;
    while (!pattern.empty()) {
        // The last run has no other character after it, so the search gives npos and the minimum
        // takes the rest. "HH:mm" is cut into "HH", ":" and "mm".
        const std::size_t count = std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
        result += clockPart(*this, pattern[0], count);
        pattern.remove_prefix(count);
    }
    return result;
}

} // namespace game

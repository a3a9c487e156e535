/*
 * Checks a moment kept as ticks plus an offset in minutes: how local times get their offset from
 * the device's zone, how moments compare, and how they are written and validated. The zone comes
 * from the TestClock, so clockShows depends on the one set up before it.
 */
#include "core/time/DateTimeOffset.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

DateTimeOffset clockShows(int32_t month, int32_t day, int32_t hour, int32_t minute) {
    return TestClock::local(2021, month, day, hour, minute);
}

TEST(DateTimeOffset, FollowsTheDaylightSavingTimeOfTheDevice) {
    // The rule gives UTC+1 in winter and UTC+2 from the last Sunday of March at 2:00 to the last
    // Sunday of October at 3:00, in 2021 the 28th and the 31st.
    const TestClock clock(TestClock::utc(2021, 1, 1), "CET-1CEST,M3.5.0,M10.5.0/3");
    EXPECT_EQ(clockShows(1, 15, 12, 0).offsetMinutes, 60);
    EXPECT_EQ(clockShows(7, 15, 12, 0).offsetMinutes, 120);
    EXPECT_EQ(clockShows(3, 28, 1, 59).offsetMinutes, 60);
    EXPECT_EQ(clockShows(3, 28, 2, 30).offsetMinutes, 60); // skipped
    EXPECT_EQ(clockShows(3, 28, 3, 0).offsetMinutes, 120);
    EXPECT_EQ(clockShows(10, 31, 1, 59).offsetMinutes, 120);
    EXPECT_EQ(clockShows(10, 31, 2, 30).offsetMinutes, 60); // shown twice
    // The two UTC times lie an hour apart on either side of the change: 0:30 + 2 h and 1:30 + 1 h
    // both show 02:30.
    EXPECT_EQ(TestClock::utc(2021, 10, 31, 0, 30).toLocal().text("HH:mm"), "02:30");
    EXPECT_EQ(TestClock::utc(2021, 10, 31, 1, 30).toLocal().text("HH:mm"), "02:30");
}

TEST(DateTimeOffset, ComparesInstants) {
    const DateTimeOffset noon{DateTimeOffset::ticksOf(2024, 3, 15, 12)};
    // 21:00 at nine hours ahead of UTC is 12:00 UTC, so both are one instant though their ticks
    // differ.
    const DateTimeOffset seoul{DateTimeOffset::ticksOf(2024, 3, 15, 21), 9 * 60};
    EXPECT_EQ(noon, seoul);
    EXPECT_LT(noon, seoul + 1);
    EXPECT_EQ((seoul + DateTimeOffset::ticksPerDay) - noon, DateTimeOffset::ticksPerDay);
}

TEST(DateTimeOffset, ReadsAndWritesTheCalendar) {
    const DateTimeOffset date = TestClock::utc(2024, 2, 29, 13, 5, 9);
    EXPECT_EQ(date.text("yyyy-MM-dd_HH-mm-ss"), "2024-02-29_13-05-09");
    EXPECT_EQ(date.text("M/d yy H:m:s"), "2/29 24 13:5:9");
    EXPECT_EQ(date.dayOfWeek(), DayOfWeek::Thursday);
    EXPECT_EQ(DateTimeOffset().text("yyyy-MM-dd HH"), "0001-01-01 00");
    EXPECT_THROW(date.text("yyyy t"), FormatException);
}

TEST(DateTimeOffset, RefusesTimesThatDoNotExist) {
    // Month 257 is 256 + 1 and would pass for January if it were cut to a byte before the check.
    for (const auto& [year, month, day, hour, minute, second] :
         {std::array{2023, 2, 29, 0, 0, 0}, std::array{0, 1, 1, 0, 0, 0}, std::array{2023, 257, 1, 0, 0, 0},
          std::array{2023, 1, 0, 0, 0, 0}, std::array{2023, 1, 1, 24, 0, 0}, std::array{2023, 1, 1, 0, 60, 0},
          std::array{2023, 1, 1, 0, 0, -1}}) {
        EXPECT_THROW(DateTimeOffset::ticksOf(year, month, day, hour, minute, second), ArgumentException);
    }
}

} // namespace
} // namespace game

/*
 * Checks the game's clock and its calendar arithmetic. TimeUtil holds a tick provider, the kind of
 * time it delivers and a day basis from which game days, weeks and days of the week are counted. A
 * TestClock sets the current moment and the device's zone, and useServerDay then replaces the
 * basis, so it has to come after the clock. The rest covers conversions, remaining and elapsed
 * spans, and clock times written with a zone.
 */
#include "core/time/TimeUtil.h"

#include <gtest/gtest.h>

#include <limits>
#include <thread>

#include "core/generic/Exception.h"
#include "core/time/DefaultTickProvider.h"
#include "core/time/GameTime.h"
#include "core/time/PeriodOfDay.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

constexpr int64_t hour = DateTimeOffset::ticksPerHour;
const char* const korea = "KST-9";

// The game's clock with the day basis of a server whose day begins that much later than this device's.
void useServerDay(int64_t later) {
    TimeUtil::Init(TimeUtil::GetTickProvider(), DateTimeKind::Utc,
                   TestClock::local(2017, 1, 4).toUtc() + later);
}

TEST(TimeUtil, NewZealandHasItsOwnDayOfTheWeek) {
    TestClock clock(TestClock::utc(2017, 1, 4), "NZDT-13");
    // Noon here is 23:00 UTC of 31 January, a Tuesday. Counting by UTC would give the wrong day
    // and the wrong month.
    clock.set(TestClock::local(2017, 2, 1, 12));
    EXPECT_EQ(TimeUtil::getGameDayOfWeek(), DayOfWeek::Wednesday);
    // Months are numbered as year * 12 + month, so they keep growing across years.
    EXPECT_EQ(TimeUtil::getGameMonth(), 2017 * 12 + 2);
}

TEST(TimeUtil, GameDaysBeginWhereTheServerSays) {
    TestClock clock(TestClock::utc(2017, 1, 4, 3), korea);
    EXPECT_EQ(TimeUtil::getGameDay(), 0);
    clock.set(TestClock::local(2017, 1, 12, 23, 30));
    // 4 January 2017 is day 0, so the 12th is day 8, and 8 / 7 gives week 1. Weeks therefore begin
    // on Wednesdays, the next one on the 18th.
    EXPECT_EQ(TimeUtil::getGameDay(), 8);
    EXPECT_EQ(TimeUtil::getGameWeek(), 1);
    EXPECT_EQ(TimeUtil::getGameHour(), 23);
    EXPECT_EQ(TimeUtil::getGameMonth(), 2017 * 12 + 1);
    EXPECT_EQ(TimeUtil::getSecsOfDay(), std::pair(84600, DayOfWeek::Thursday));
    EXPECT_EQ(TimeUtil::FromUSec(TimeUtil::getNextGameDayUsec()), TestClock::local(2017, 1, 13));
    EXPECT_EQ(TimeUtil::getNextGameDayTick(), TestClock::local(2017, 1, 13).utcTicks());
    EXPECT_EQ(TimeUtil::FromUSec(TimeUtil::getNextGameWeekUSec()), TestClock::local(2017, 1, 18));

    // The server's day now begins at 23:00 on the device, so 23:30 is already 1800 s into day 9.
    useServerDay(-hour);
    EXPECT_EQ(TimeUtil::getGameDay(), 9);
    EXPECT_EQ(TimeUtil::getSecsOfDay().first, 1800);
    EXPECT_EQ(TimeUtil::convertGameDayToLocalDateTime(9), TestClock::local(2017, 1, 12, 23));
}

TEST(TimeUtil, GameDaysOfUSecCountInSinglePrecision) {
    const TestClock clock(TestClock::utc(2024, 1, 1));
    const DateTimeOffset date = TestClock::utc(2023, 12, 31, 23, 59, 55);
    EXPECT_EQ(TimeUtil::getGameDay(date), 2552);
    // A float has 24 significant bits, so near 2553 it moves in steps of 1/4096 of a day, about 21
    // s. The last 5 s before midnight vanish in the rounding and the next day is returned, unlike
    // with the overload above.
    EXPECT_EQ(TimeUtil::getGameDay(TimeUtil::ToUSec(date)), 2553);
}

TEST(TimeUtil, ConvertsUnits) {
    const TestClock clock(TestClock::utc(2024, 1, 1), korea);
    // One second before 1970 is -1, which wraps to the largest unsigned value. The line below
    // reads that same value as a moment in 2106.
    EXPECT_EQ(TimeUtil::ToUSec(TestClock::utc(1969, 12, 31, 23, 59, 59)), 4294967295u);
    EXPECT_EQ(TimeUtil::FromUSec(4294967295u).text("yyyy-MM-dd HH:mm:ss"), "2106-02-07 06:28:15");
    EXPECT_EQ(TimeUtil::FromUSecToLocal(0).text("HH"), "09");
    EXPECT_EQ(TimeUtil::TickToUSec(TimeUtil::USecToTick(1'700'000'000)), 1'700'000'000u);
    EXPECT_EQ(TimeUtil::SecondsToTicks(1.5f), 15'000'000);
    // No integer can hold infinity, so the result is pinned to this value.
    EXPECT_EQ(TimeUtil::SecondsToTicks(std::numeric_limits<float>::infinity()), INT64_MIN);
    // The product is far beyond 32 bits and must be computed in 64.
    EXPECT_EQ(TimeUtil::MinToTicks(-100'000), -60'000'000'000'000);
    int32_t day, hour, min, sec;
    TimeUtil::USecToDayHourMin(4294967295u, day, hour, min, sec);
    // 49710 days leave 23295 s, which are 6 h 28 min 15 s.
    EXPECT_EQ((std::array{day, hour, min, sec}), (std::array{49710, 6, 28, 15}));
    TimeUtil::SecsOfDayToHourMin(90061, hour, min, sec);
    // Hours are not wrapped at 24, so times past midnight keep their distance from the start of
    // the day. Negative input gives zeros.
    EXPECT_EQ((std::array{hour, min, sec}), (std::array{25, 1, 1}));
    TimeUtil::SecsOfDayToHourMin(-5, hour, min, sec);
    EXPECT_EQ((std::array{hour, min, sec}), (std::array{0, 0, 0}));
}

TEST(TimeUtil, ReadsTicksByTheKindOfItsClock) {
    const TestClock clock(TestClock::utc(2024, 1, 1), korea);
    const int64_t noon = DateTimeOffset::ticksOf(2024, 1, 1, 12);
    // The provider's kind is Utc here, so noon is taken as UTC and shown as 21:00 in the zone of
    // the device. With Local the same ticks are already the device's time.
    EXPECT_EQ(TimeUtil::ConvertToDateTime(noon).text("HH"), "21");
    TimeUtil::Init(TimeUtil::GetTickProvider(), DateTimeKind::Local, TimeUtil::timebasis());
    EXPECT_EQ(TimeUtil::ConvertToDateTime(noon).text("HH"), "12");
    // The provider's ticks now count as local time, so midnight in Korea is 15:00 UTC of the day
    // before.
    EXPECT_EQ(TimeUtil::Now(), TestClock::utc(2023, 12, 31, 15));
}

TEST(TimeUtil, SpansEndAtZeroInUSecAndTurnNegativeInTicks) {
    const DateTimeOffset now = TestClock::utc(2024, 1, 1);
    const TestClock clock(now);
    const uint32_t usec = TimeUtil::ToUSec(now);
    EXPECT_EQ(TimeUtil::GetRemainUSec(usec + 10), 10u);
    // Unsigned seconds cannot go below zero, so a passed moment gives 0 rather than a huge wrapped
    // number.
    EXPECT_EQ(TimeUtil::GetRemainUSec(usec - 10), 0u);
    EXPECT_EQ(TimeUtil::GetElapsedUSec(usec - 10), 10u);
    EXPECT_EQ(TimeUtil::GetElapsedUSec(usec + 10), 0u);
    // This overload cuts the duration to whole seconds: 7 - 5 = 2. The one for ticks keeps the
    // fraction, as the 1.5 below shows.
    EXPECT_EQ(TimeUtil::GetRemainSeconds(usec - 5, 7.9f), 2);
    EXPECT_EQ(TimeUtil::GetRemainSeconds(now.ticks - 5 * hour), -18000);
    EXPECT_EQ(TimeUtil::GetRemainSeconds(now.ticks, 1.5f), 1.5f);
    // 49 hours hold two whole days; the odd hour is dropped.
    EXPECT_EQ(TimeUtil::CalcElapsedDays(now.ticks - 49 * hour), 2);
    EXPECT_EQ(TimeUtil::CalcRemainTime(now.ticks - 3, 10), 7);
    EXPECT_EQ(TimeUtil::CalcRemainTime(now.ticks - 30, 10), 0);
    EXPECT_EQ(TimeUtil::CalcElapsedUSecByDays(2), usec + 172800);
    EXPECT_EQ(TimeUtil::CalcElapsedTimeFromNowInSec(0.5), now.ticks + 5'000'000);
    // The moment itself already counts as expired, so isExpired and isNotReach split time without
    // a gap.
    EXPECT_TRUE(TimeUtil::isExpired(usec));
    EXPECT_TRUE(TimeUtil::isNotReach(usec + 1));
    EXPECT_TRUE(TimeUtil::isExpired(now.ticks));
    EXPECT_TRUE(TimeUtil::isNotReach(now.ticks + 1));
}

TEST(TimeUtil, FindsTheNextMomentOfAClockTime) {
    const TestClock clock(TestClock::utc(2024, 1, 1), korea);
    const DateTimeOffset from = TestClock::local(2024, 1, 31, 10); // a Wednesday
    // 10:00 in Korea is 1:00 UTC. A moment that matches exactly is returned as it is, and one that
    // has just passed moves to the next day.
    EXPECT_EQ(TimeUtil::GetNextOnUtc(from, 1), from);
    EXPECT_EQ(TimeUtil::GetNextOnUtc(from, 0, 59), TestClock::utc(2024, 2, 1, 0, 59));
    EXPECT_EQ(TimeUtil::GetNextOnLocal(from, 10), from);
    EXPECT_EQ(TimeUtil::GetNextOnLocal(from, 9, 30), TestClock::local(2024, 2, 1, 9, 30));
    EXPECT_EQ(TimeUtil::GetNextOnDayOfWeekLocal(from, DayOfWeek::Wednesday, 11), from + hour);
    // 9:00 has passed on this Wednesday, so the result lies a full week on.
    EXPECT_EQ(TimeUtil::GetNextOnDayOfWeekLocal(from, DayOfWeek::Wednesday, 9),
              TestClock::local(2024, 2, 7, 9));
    EXPECT_EQ(TimeUtil::GetNextOnDayOfWeekLocal(from, DayOfWeek::Monday, 9), TestClock::local(2024, 2, 5, 9));
    EXPECT_EQ(TimeUtil::GetNextOnDayLocal(from, 1), TestClock::local(2024, 2, 1));
    // Day 0 stands for the last day of a month. Midnight of 31 January has passed, so the end of
    // February follows, the 29th in a leap year.
    EXPECT_EQ(TimeUtil::GetNextOnDayLocal(from, 0), TestClock::local(2024, 2, 29));
    const uint32_t sunday = TimeUtil::ToUSec(TestClock::local(2024, 1, 28));
    // This week begins on Sunday, unlike the game's week. Wednesday 10:00 is 3 days and 36000 s
    // after it.
    EXPECT_EQ(TimeUtil::GetSecsOfWeek(from), std::pair(sunday, 3 * 86400u + 36000u));
}

TEST(TimeUtil, ReadsTimesOfOtherZones) {
    int32_t hour, min;
    EXPECT_TRUE(TimeUtil::ParseHourMin("2730", hour, min));
    EXPECT_EQ(std::pair(hour, min), std::pair(27, 30));
    EXPECT_FALSE(TimeUtil::ParseHourMin("093x", hour, min));
    // A failed parse resets both outputs, so values of an earlier call do not linger.
    EXPECT_EQ(std::pair(hour, min), std::pair(0, 0));

    struct Case {
        const char* text;
        int32_t inKorea, inUtc;
    };
    // The number after the sign is the zone in which the time is meant. "0400+9" on UTC is -5 h
    // and wraps to 19:00 = 68400 s; "2330+0" in Korea is 32:30 and wraps to 8:30 = 30600 s.
    // "2600+9" needs no shift in Korea and keeps its 26 hours. Without a zone the time stays as
    // written, and malformed text gives -1.
    for (const Case& c : {Case{"2330+9", 84600, 52200},
                          {"0400+9", 14400, 68400},
                          {"2330+0", 30600, 84600},
                          {"2600+9", 93600, 61200},
                          {"0930", 34200, 34200},
                          {"23:30", -1, -1},
                          {"", -1, -1}}) {
        for (const auto& [zone, seconds] : {std::pair(korea, c.inKorea), std::pair("UTC0", c.inUtc)}) {
            const TestClock clock(TestClock::utc(2024, 1, 1), zone);
            EXPECT_EQ(TimeUtil::ParseHourMinToSeconds(c.text), seconds) << c.text << " " << zone;
        }
    }
    // A malformed zone is an exception, not a -1.
    EXPECT_THROW(TimeUtil::ParseHourMinToSeconds("0400+x"), FormatException);
}

// 2024-01-01 is a Monday.
TEST(TimeUtil, TheGameDayHasTheServersDayOfTheWeek) {
    const std::pair mondayAt1(3600, DayOfWeek::Monday);
    const DateTimeOffset now = TestClock::utc(2023, 12, 31, 16);
    const TestClock clock(now, korea);
    EXPECT_EQ(TimeUtil::getSecsOfDay(), mondayAt1);
    // The same instant on a device set to UTC: there it is still Sunday, but with the server's
    // basis the game day is Monday at 1:00.
    const TestClock abroad(now);
    useServerDay(-9 * hour);
    EXPECT_EQ(TimeUtil::getSecsOfDay(), mondayAt1);
}

TEST(TimeUtil, PeriodsOfOtherZonesMoveAsAWhole) {
    const struct {
        int32_t serverZone;
        const char *start, *end;
        DayOfWeek day;
        int32_t startHour, endHour;
    } cases[] = {{9, "0800+9", "1000+9", DayOfWeek::Monday, 8, 10},
                 {0, "0800+9", "1000+9", DayOfWeek::Sunday, 23, 25},
                 {0, "0100+9", "0300+9", DayOfWeek::Sunday, 16, 18},
                 {9, "2000+0", "2600+0", DayOfWeek::Tuesday, 5, 11},
                 {9, "2200", "2600", DayOfWeek::Monday, 22, 26}};
    const TestClock clock(TestClock::utc(2024, 1, 1));
    for (const auto& c : cases) {
        // The device is on UTC, so a server ahead of it begins its day earlier, hence the minus.
        useServerDay(-c.serverZone * hour);
        const PeriodOfDay period = TimeUtil::ParsePeriod(DayOfWeek::Monday, c.start, c.end);
        EXPECT_EQ(period.dayOfWeek, c.day) << c.start << " at " << c.serverZone;
        EXPECT_EQ(period.startSec, c.startHour * 3600) << c.start << " at " << c.serverZone;
        EXPECT_EQ(period.endSec, c.endHour * 3600) << c.start << " at " << c.serverZone;
    }
    EXPECT_EQ(TimeUtil::ParsePeriod(DayOfWeek::Monday, "9:00", "1200").startSec, -1);
}

TEST(TimeUtil, BringsTimesOfTheServersDayToTheDevices) {
    const TestClock clock(TestClock::utc(2024, 1, 1));
    useServerDay(hour);
    // 86000 + 3600 passes the end of the day and wraps: 89600 - 86400 = 3200. In the other
    // direction, 1800 - 3600 wraps to 84600.
    EXPECT_EQ(TimeUtil::ApplyLocalDiff(86000), 3200);
    // The default value is left alone; it is not shifted as a real moment would be.
    EXPECT_EQ(TimeUtil::ApplyLocalDiff(DateTimeOffset()), DateTimeOffset());
    EXPECT_EQ(TimeUtil::ApplyLocalDiff(TestClock::utc(2024, 1, 1)), TestClock::utc(2024, 1, 1, 1));
    PeriodOfDay period;
    period.startSec = 9 * 3600 + 1800;
    period.endSec = 23 * 3600;
    EXPECT_EQ(TimeUtil::GetPeriodString(period), "10:30 ~ 00:00");
    useServerDay(-hour);
    EXPECT_EQ(TimeUtil::ApplyLocalDiff(1800), 84600);
}

TEST(TimeUtil, ShortTexts) {
    const DateTimeOffset now = TestClock::utc(2024, 1, 31, 20);
    const TestClock clock(now, korea);
    // 20:00 UTC is 5:00 of the next day in Korea, and the dates written are those of the device.
    EXPECT_EQ(TimeUtil::GetPeriodString(now, now + 24 * hour), "02-01 ~ 02-02");
    // Just the largest unit is written, rounded down: 86399 s are "23h". A passed moment leaves
    // the unit without a number.
    const std::pair<int32_t, const char*> cases[] = {{-5, "s"},    {5, "5s"},      {90, "1m"},
                                                     {5000, "1h"}, {86399, "23h"}, {172800, "2d"}};
    for (const auto& [seconds, text] : cases) {
        EXPECT_EQ(TimeUtil::GetRemainUSecStringShorten(TimeUtil::ToUSec(now) + seconds), text);
    }
}

TEST(TimeUtil, ToolsShiftTheClockAndPutItBack) {
    const DateTimeOffset now = TestClock::utc(2024, 1, 1);
    const TestClock clock(now);
    const auto test = TimeUtil::StartTest();
    // The test begins at game day 0 although the clock stands at day 2553, so added days can be
    // read off directly.
    EXPECT_EQ(TimeUtil::getGameDay(), 0);
    test->AddTestDays(2);
    EXPECT_EQ(TimeUtil::getGameDay(), 2);
    test->Dispose();
    EXPECT_EQ(TimeUtil::Now(), now);
}

TEST(TimeUtil, ParallelReadersSeeTheOldClockOrTheNew) {
    const TestClock clock(TestClock::utc(2024, 1, 1));
    std::atomic<bool> done = false;
    // The reader runs while the basis is replaced over and over. Midnight of 1 January 2024 is day
    // 2553 with the basis of the device and 2552 with one an hour later; a third number would mean
    // that old and new state were mixed.
    std::thread reader([&] {
        while (!done) {
            const int32_t day = TimeUtil::getGameDay();
            EXPECT_TRUE(day == 2553 || day == 2552) << day;
            GameTime::GetGameTick();
        }
    });
    for (int i = 0; i < 1000; ++i) {
        useServerDay(i % 2 * hour);
        GameTime::SetServerTick(i, 0);
    }
    // The thread uses done by reference, so it has to be joined before this function returns.
    done = true;
    reader.join();
}

} // namespace
} // namespace game

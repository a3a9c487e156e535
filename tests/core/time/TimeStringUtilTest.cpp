/*
 * Checks the texts made of spans, moments and weekly opening hours. Spans use named sets of
 * formats held in the static fmtStr, and moments are measured against the TestClock. Opening hours
 * are given in the server's day and moved to the device's day before they are grouped and written,
 * so those tests set the day basis as well as the zone.
 */
#include "core/time/TimeStringUtil.h"

#include <gtest/gtest.h>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/CultureInfo.h"
#include "core/time/PeriodOfDay.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

const CultureInfo english("en");

// The hours may exceed 24: an end of 26 is 2:00 on the next day, with dayOfWeek still naming the
// day of the start.
std::shared_ptr<PeriodOfDay> period(DayOfWeek day, int32_t startHour, int32_t endHour) {
    auto period = std::make_shared<PeriodOfDay>();
    period->dayOfWeek = day;
    period->startSec = startHour * 3600;
    period->endSec = endHour * 3600;
    return period;
}

TEST(TimeStringUtil, SpansByTheirLargestUnits) {
    struct Case {
        double seconds;
        const char *text, *shortText;
    };
    // 90061 s are 25 h 1 min 1 s, and the started hour counts as a whole one: 26 h, or "1D 2H". In
    // the same way 86399 s round up to 24 h and read "1D". Below a day the hours are not rounded,
    // so 7260 s stay "2H 1M".
    for (const Case& c : {Case{90061, "1D 2H", "1D"},
                          {86399, "1D", "1D"},
                          {82800, "23H", "23H"},
                          {7200, "2H", "2H"},
                          {7260, "2H 1M", "2H"},
                          {61.9, "1M 1S", "1M"},
                          {60, "1M", "1M"},
                          {59, "59S", "59S"},
                          {0, "0S", "0S"},
                          {-90000, "-1D", "-1D"}}) {
        EXPECT_EQ(TimeStringUtil::GetTimeString(c.seconds, "plain"), c.text);
        EXPECT_EQ(TimeStringUtil::GetTimeString(c.seconds, "plain", true), c.shortText);
    }
    // The minutes are not carried into hours here: 4500 / 60 = 75.
    EXPECT_EQ(TimeStringUtil::SecToMinAndSecString(4500), "75:00");
    EXPECT_EQ(TimeStringUtil::SecToHouAndMinString(4500), "01:15");
}

TEST(TimeStringUtil, EachSetOfFormatsHasItsName) {
    // fmtStr is shared by the whole program, so the changed format has to be put back for the
    // tests that follow.
    const TimeStringUtil::FmtStr before = TimeStringUtil::fmtStr;
    TimeStringUtil::fmtStr.remainToEnd.hmstr = "{1} past {0}";
    EXPECT_EQ(TimeStringUtil::GetTimeString(7260, "remainToEnd"), "1 past 2");
    // Names of sets are matched with their case. This one finds no set and gets the same text as
    // the plain one.
    EXPECT_EQ(TimeStringUtil::GetTimeString(7260, "remaintoend"), "2H 1M");
    TimeStringUtil::fmtStr = before;
}

TEST(TimeStringUtil, MomentsAgainstNow) {
    const DateTimeOffset now = TestClock::utc(2024, 3, 15, 3, 10);
    const TestClock clock(now, "KST-9");
    const uint32_t usec = TimeUtil::ToUSec(now);
    const auto& plain = TimeStringUtil::fmtStr.plain;
    EXPECT_EQ(TimeStringUtil::GetRemainTimeString(usec + 60, plain), "1M");
    EXPECT_EQ(TimeStringUtil::GetRemainTimeString(usec, plain), "");
    const uint32_t farOff = TimeUtil::ToUSec(TestClock::utc(2099, 12, 31, 3, 10));
    // 27684 days are 2,391,897,600 seconds, more than a signed 32-bit number holds, so the
    // difference must stay unsigned or be widened.
    EXPECT_EQ(TimeStringUtil::GetRemainTimeString(farOff, plain), "27684D");
    EXPECT_EQ(TimeStringUtil::GetElapsedTimeString(usec - 60, plain), "1M");
    EXPECT_EQ(TimeStringUtil::GetElapsedTimeString(usec + 60, plain), "");
    EXPECT_EQ(TimeStringUtil::ConvertToDateString(usec), "2024-03-15");
    // Now is 12:10 in this zone. Five minutes earlier is 12:05, and the hour after noon is written
    // as 00.
    EXPECT_EQ(TimeStringUtil::ConvertToDateStringForChat(usec - 300), "PM 00:05");
    // 25 hours back falls on the day before, which puts the date in front.
    EXPECT_EQ(TimeStringUtil::ConvertToDateStringForChat(usec - 86400 - 3600), "03.14 AM 11:10");
}

TEST(TimeStringUtil, OpeningHours) {
    const TestClock clock(TestClock::utc(2024, 3, 15));
    const auto build = [](const List<std::shared_ptr<PeriodOfDay>>& periods) {
        return TimeStringUtil::BuildPeriods(periods, "", english);
    };
    EXPECT_EQ(build({}), "");
    // Days with the same hours share one line and appear in the order in which they were first
    // given, not in that of the week. The end of 26 hours is written as 02:00.
    EXPECT_EQ(build({period(DayOfWeek::Friday, 10, 12), period(DayOfWeek::Monday, 10, 12),
                     period(DayOfWeek::Friday, 20, 26), period(DayOfWeek::Monday, 20, 26)}),
              "Friday, Monday 10:00~12:00 20:00~02:00");
    // When the hours differ, each day gets a line of its own that ends with a line break.
    EXPECT_EQ(build({period(DayOfWeek::Friday, 10, 12), period(DayOfWeek::Monday, 10, 13)}),
              "Friday 10:00~12:00\nMonday 10:00~13:00\n");

    List<std::shared_ptr<PeriodOfDay>> everyDay;
    for (const DayOfWeek day : EnumUtil<DayOfWeek>::GetValues())
        everyDay.edit().push_back(period(day, 10, 12));
    EXPECT_EQ(build(everyDay), "Monday~Sunday 10:00~12:00");

    // 79200 s are 22:00 and 1800 s are 00:30. Such a period names its end day itself, so it can
    // span several days.
    const TimeStringUtil::Period weekend{DayOfWeek::Friday, 79200, DayOfWeek::Sunday, 1800};
    EXPECT_EQ(TimeStringUtil::BuildPeriods({weekend, weekend}, "", CultureInfo("ko-KR")),
              "금요일 22:00~일요일 00:30 / 금요일 22:00~일요일 00:30");
    EXPECT_EQ(TimeStringUtil::BuildPeriod({}, "", english), "");
}

// Players elsewhere would come a day late.
TEST(TimeStringUtil, OpeningHoursAreThoseOfThisDevicesDays) {
    const TestClock clock(TestClock::utc(2024, 3, 15));
    // The server's day begins nine hours before the device's, so its times come out nine hours
    // earlier here: Saturday 1:00 is Friday 16:00, while Saturday 20:00 stays on Saturday at
    // 11:00.
    TimeUtil::Init(TimeUtil::GetTickProvider(), DateTimeKind::Utc,
                   TestClock::local(2017, 1, 4).toUtc() + -9 * DateTimeOffset::ticksPerHour); // in Korea
    const List<std::shared_ptr<PeriodOfDay>> saturday{period(DayOfWeek::Saturday, 1, 3),
                                                      period(DayOfWeek::Saturday, 20, 22)};
    EXPECT_EQ(TimeStringUtil::BuildPeriods(saturday, "", english),
              "Friday 16:00~18:00\nSaturday 11:00~13:00\n");
    List<std::shared_ptr<PeriodOfDay>> everyDay;
    for (const DayOfWeek day : EnumUtil<DayOfWeek>::GetValues()) {
        everyDay.edit().push_back(period(day, 1, 3));
        everyDay.edit().push_back(period(day, 20, 22));
    }
    // The early hours move to the previous day on all seven days alike, so the days still match
    // and merge into one range. The hours keep the order of the periods, not that of the clock.
    EXPECT_EQ(TimeStringUtil::BuildPeriods(everyDay, "", english), "Monday~Sunday 16:00~18:00 11:00~13:00");
    const TimeStringUtil::Period night{DayOfWeek::Sunday, 8 * 3600, DayOfWeek::Sunday, 10 * 3600};
    EXPECT_EQ(TimeStringUtil::BuildPeriod(night, "", english), "Saturday 23:00~Sunday 01:00");
}

TEST(TimeStringUtil, OpeningHoursFollowSummerTime) {
    // The day basis is a fixed instant, midnight of a winter day. In summer that same point of the
    // day is 1:00 on the device.
    TestClock clock(TestClock::utc(2024, 1, 15), "CET-1CEST,M3.5.0,M10.5.0/3");
    const auto evening = period(DayOfWeek::Monday, 23, 24);
    EXPECT_EQ(TimeStringUtil::BuildPeriods({evening}, "", english), "Monday 23:00~00:00");
    clock.set(TestClock::local(2024, 7, 16, 0, 30));
    // 0:30 on Tuesday in summer is 23:30 on Monday by the winter basis, which is half an hour into
    // the period.
    EXPECT_EQ(TimeUtil::getSecsOfDay(), std::pair(evening->startSec + 1800, DayOfWeek::Monday));
    EXPECT_EQ(TimeStringUtil::BuildPeriods({evening}, "", english), "Tuesday 00:00~01:00");
}

TEST(CultureInfo, IsKnownByItsLanguage) {
    // The part before the hyphen decides, whatever its case.
    EXPECT_EQ(CultureInfo("ZH-Hant").GetDayName(DayOfWeek::Monday), "星期一");
    for (const char* name : {"", "xx", "english"}) EXPECT_THROW(CultureInfo{name}, ArgumentException) << name;
}

} // namespace
} // namespace game

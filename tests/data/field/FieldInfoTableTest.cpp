/*
 * Checks how schedules in a table row become weekly periods and how those answer whether a field
 * is open, for how long and when next. Each test writes its schedules as CSV columns, lets readRow
 * parse them and asks with a day and the seconds since its midnight. The week is treated as a
 * circle, so a period can reach from Saturday into Sunday. Tests about time zones first set the
 * server's zone through useServerZone, which changes state shared by the whole program.
 */
#include "data/field/FieldInfoTable.h"

#include <gmock/gmock.h>

#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using enum DayOfWeek;
using testing::ElementsAre;
using testing::SizeIs;
namespace Periods = FieldInfoDataExtension;

// In seconds, the unit in which the periods are compared.
constexpr int32_t hour = 3600;

// The row of "arena" with these schedules: days, start and end.
FieldInfoData readRow(const std::string& schedules) {
    CSVLine line("arena,Battle_Arena,3,true,999,,,600.5,,ArenaCount," + schedules);
    FieldInfoData row;
    EXPECT_TRUE(row.Set(line.reader));
    return row;
}

// Has the server's day begin at midnight of a clock that is so many hours ahead of UTC.
void useServerZone(int32_t hours) {
    // The third argument is a moment at which a server day begins. Nine hours ahead of UTC,
    // midnight comes nine hours earlier in UTC, hence the minus. The current tick provider is
    // handed back in, so a TestClock set before stays in use.
    TimeUtil::Init(TimeUtil::GetTickProvider(), DateTimeKind::Utc,
                   TestClock::utc(2017, 1, 4) + -hours * DateTimeOffset::ticksPerHour);
}

// Columns come in groups of days, start and end. The empty group and the Friday without times give
// no period, and Monday;Tuesday gives two. The result is sorted by day and start, not by column,
// and round numbers it from 0. Days are listed once, although Monday has two periods. Times
// without a day apply to all seven.
TEST(FieldInfoTable, ReadsWhoCanEnterAndWhen) {
    const FieldInfoData row =
        readRow("Wednesday,0900,1000,,,,Monday;Tuesday,2000,2100,Friday,,,Monday,0800,0900");
    EXPECT_EQ(row.contentType, ContentType::Battle_Arena);
    EXPECT_TRUE(row.isDevelopState());
    EXPECT_EQ(row.successExp, 0);
    EXPECT_EQ(row.duration, 600.5f);
    const auto packed = roundTrip(row);
    std::vector<std::pair<DayOfWeek, int32_t>> starts;
    for (const auto& period : packed->periods) {
        EXPECT_EQ(period->round, std::ssize(starts));
        starts.emplace_back(period->dayOfWeek, period->startSec / hour);
    }
    EXPECT_THAT(starts, ElementsAre(std::pair(Monday, 8), std::pair(Monday, 20), std::pair(Tuesday, 20),
                                    std::pair(Wednesday, 9)));
    EXPECT_THAT(Periods::GetPeriodDays(packed.get()), ElementsAre(Monday, Tuesday, Wednesday));
    EXPECT_THAT(readRow(",0900,1000").periods.get(), SizeIs(7));
}

// An end of 2600 means two o'clock on the next day. Friday's period thus lasts until Saturday
// 2:00, that second included, and Saturday's goes on into Sunday although the week starts again
// there. Friday at 1:00 is closed because Thursday has no period.
TEST(FieldInfoTable, PeriodsReachPastMidnight) {
    const FieldInfoData row = readRow("Friday;Saturday,2200,2600");
    const struct {
        DayOfWeek day;
        int32_t secs;
        bool open;
    } cases[] = {{Friday, 22 * hour - 1, false}, {Friday, 22 * hour, true},
                 {Saturday, 2 * hour, true},     {Saturday, 2 * hour + 1, false},
                 {Sunday, hour / 2, true},       {Sunday, 23 * hour, false},
                 {Friday, hour, false}};
    for (const auto& c : cases) {
        EXPECT_EQ(Periods::IsAvailableTime2(&row, c.secs, c.day), c.open)
            << EnumUtil<DayOfWeek>::ToString(c.day) << ' ' << c.secs;
    }
}

TEST(FieldInfoTable, CountsTheSecondsToTheNextPeriod) {
    const FieldInfoData row = readRow("Monday,1000,1200");
    const PeriodOfDay* const period = row.periods[0].get();
    // One second after the end, the same period is the next one, a week later. The start is 7201
    // seconds back, so 604800 - 7201 = 597599 remain, and the end is 604800 - 1 away.
    auto remain = Periods::GetRemainSecsToStart(&row, 12 * hour + 1, Monday);
    EXPECT_EQ(remain->inPeriod, nullptr);
    EXPECT_EQ(remain->secsToStart, 597599);
    EXPECT_EQ(remain->secsToEnd, 604799);
    remain = Periods::GetRemainSecsToStart(&row, 10 * hour, Monday);
    EXPECT_EQ(remain->inPeriod, period);
    EXPECT_EQ(remain->secsToStart, 0);
    EXPECT_EQ(Periods::GetNearestPeriod(&row, 12 * hour + 1, Monday), period);

    // Saturday's period runs until Sunday 1:00. At Sunday 0:00 it is still going on with one hour
    // left, while at 2:00 Monday's is the next.
    const FieldInfoData two = readRow("Monday,1000,1200,Saturday,2300,2500");
    EXPECT_EQ(Periods::GetNearestPeriod(&two, 0, Tuesday)->dayOfWeek, Saturday);
    EXPECT_EQ(Periods::GetNearestPeriod(&two, 2 * hour, Sunday)->dayOfWeek, Monday);
    EXPECT_EQ(Periods::GetRemainSecsToStart(&two, 0, Sunday)->secsToEnd, hour);
}

// A row without periods and an id without a row behave alike: open at any time, with no period to
// show. Code that shows a countdown therefore has to expect null here.
TEST(FieldInfoTable, WithoutPeriodsAFieldIsAlwaysOpen) {
    FieldInfoTable table;
    table.Add(std::make_unique<FieldInfoData>(readRow("")));
    const LogCapture log(Logger::levelWarning);
    for (const char* id : {"arena", "unknown"}) {
        EXPECT_TRUE(table.IsAvailableTime2(id, 0, Monday));
        EXPECT_EQ(table.GetAvailablePeriod(id, 0, Monday), nullptr);
        EXPECT_EQ(table.GetNearestPeriod(id, 0, Monday), nullptr);
        EXPECT_FALSE(table.GetRemainSecsToStart(id, 0, Monday));
    }
    EXPECT_THAT(log.lines(), SizeIs(2));
    // For timed contents the rule is turned round: a row without periods does not count as open.
    // The second row needs its own id because readRow names each one "arena".
    EXPECT_FALSE(table.IsAvailableTimeOfTimedContents(ContentType::Battle_Arena, 0, Monday));
    auto timed = std::make_unique<FieldInfoData>(readRow("Monday,0000,0100"));
    timed->id = "timed";
    table.Add(std::move(timed));
    EXPECT_TRUE(table.IsAvailableTimeOfTimedContents(ContentType::Battle_Arena, 0, Monday));
    EXPECT_FALSE(table.IsAvailableTimeOfTimedContents(ContentType::Battle_Arena, 0, Tuesday));
}

// Monday 8 to 10 in Korea begins on Sunday in Europe.
TEST(FieldInfoTable, PeriodsOfAnotherZoneMoveAsAWhole) {
    const TestClock clock(TestClock::utc(2024, 1, 1));
    useServerZone(0);
    const FieldInfoData row = readRow("Monday,0800+9,1000+9");
    // Eight o'clock at +9 is 23:00 UTC on the day before, and ten o'clock is 1:00 on Monday. If
    // the hour moved without the day, Monday 23:00 would be open instead.
    EXPECT_TRUE(Periods::IsAvailableTime2(&row, 23 * hour, Sunday));
    EXPECT_TRUE(Periods::IsAvailableTime2(&row, hour, Monday));
    EXPECT_FALSE(Periods::IsAvailableTime2(&row, 23 * hour, Monday));
    useServerZone(9);
    // The row is read again after the zone has changed. In the server's own zone the times stay as
    // written, and 9:00 on Monday lies between them.
    const FieldInfoData inKorea = readRow("Monday,0800+9,1000+9");
    EXPECT_TRUE(Periods::IsAvailableTime2(&inKorea, 9 * hour, Monday));
}

// At 16:00 UTC on Sunday it is already 1:00 on Monday for a server nine hours ahead, and that day
// counts. The period covers the present moment and lasts through the next day until noon, 12:00:00
// included.
TEST(FieldInfoTable, TheFreePeriodBeginsOnTheServersDay) {
    const TestClock clock(TestClock::utc(2024, 1, 7, 16)); // Sunday on this device
    useServerZone(9);
    const PeriodOfDay period = Periods::GetFreePeriodOfDay();
    EXPECT_EQ(period.dayOfWeek, Monday);
    const auto [secs, day] = TimeUtil::getSecsOfDay();
    EXPECT_TRUE(Periods::IsInPeriod(secs, day, period));
    EXPECT_TRUE(Periods::IsInPeriod(12 * hour, Tuesday, period));
    EXPECT_FALSE(Periods::IsInPeriod(12 * hour + 1, Tuesday, period));
}

} // namespace
} // namespace game

/*
 * Tells the time and derives game days, weekdays, remaining spans and coming moments from it.
 * Everything rests on the Clock in force: a tick provider, a kind and the timebasis from which
 * game days are counted. Init adds a new Clock and then publishes it, while readers fetch it
 * through currentClock without a lock. Moments come as seconds since 1970 in a uint32_t (USec) or
 * as ticks of 100 ns in an int64_t, so overloads that differ in that type also differ in unit.
 */
#include "core/time/TimeUtil.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdlib>
#include <forward_list>
#include <mutex>
#include <optional>

#include "core/generic/Exception.h"
#include "core/math/ToInteger.h"
#include "core/text/Format.h"
#include "core/time/DefaultTickProvider.h"
#include "core/time/GameTime.h"
#include "core/time/PeriodOfDay.h"
#include "core/time/TimeStringUtil.h"

namespace game {

namespace {

constexpr int64_t ticksPerDay = DateTimeOffset::ticksPerDay;
constexpr int64_t firstDay = TimeUtil::UnixTimeStampOrigin.ticks + 17'170 * ticksPerDay; // 2017-01-04

// One setting of the clock. It must not change once it is in force, since other threads read it
// without a lock.
struct Clock {
    std::shared_ptr<TimeUtil::ITickProvider> provider;
    DateTimeKind kind;
    DateTimeOffset syncedTimebasis;
    int64_t localTimeDiff; // from this device's day basis to the synced one

    DateTimeOffset read(int64_t ticks) const { return DateTimeOffset::onClock(kind, ticks); }
    // What the server's clock is ahead of UTC: its days begin at midnight, the first one on firstDay. Where
    // that is another date, no zone is taken to be further away than half a day.
    int64_t serverZone() const {
        // If the first day began at 15:00 UTC on the day before firstDay, the zone is 9 hours.
        const int64_t basis = syncedTimebasis.utcTicks(), zone = firstDay - basis;
        if (std::abs(zone) <= 14 * DateTimeOffset::ticksPerHour) return zone;
        // Takes the midnight nearest to the basis: 15:00 UTC plus half a day is 03:00, whose
        // midnight lies 9 hours after the basis. The result stays within 12 hours either way.
        return DateTimeOffset{basis + ticksPerDay / 2}.midnight() - basis;
    }
};

DateTimeOffset localTimebasis() {
    // The moment at which this device's clock showed midnight of that day.
    return DateTimeOffset::local(firstDay).toUtc();
}

// Replaced as a whole, so that whoever asks meanwhile gets the clock from before or the new one. Nobody waits
// for a lock to ask, so those from before stay: one for each time that the clock is set.
struct Clocks {
    std::mutex lock;
    // A forward_list leaves its nodes in place when one is added, so pointers and references to
    // older clocks stay valid. The first entry serves until Init is called.
    std::forward_list<Clock> all{
        {std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, localTimebasis(), 0}};
    // Has to be declared after `all`, because members are initialised in that order and this one
    // points into the list.
    std::atomic<const Clock*> inForce = &all.front();
};

Clocks& clocks() {
    // Built at the first call, so the clock also works for code that runs during static
    // initialisation.
    static Clocks clocks;
    return clocks;
}

const Clock& currentClock() {
    // Pairs with the release in Init: whoever sees the new pointer also sees the finished Clock
    // behind it.
    return *clocks().inForce.load(std::memory_order_acquire);
}

int64_t ticksOfDay(int32_t hour, int32_t minute) {
    return hour * DateTimeOffset::ticksPerHour + minute * DateTimeOffset::ticksPerMinute;
}

DayOfWeek daysLater(DayOfWeek day, int32_t days) {
    // The 7 added keeps the remainder from being negative: a day before Sunday is (0 - 1 + 7) % 7
    // = 6, Saturday.
    return DayOfWeek{(static_cast<int32_t>(day) + days % 7 + 7) % 7};
}

// "0930", or "0930+9" on a clock that is nine hours ahead of UTC.
struct ClockTime {
    explicit ClockTime(std::string_view text) {
        const std::size_t plus = text.find('+');
        if (plus != text.npos) zone = parse<int32_t>(text.substr(plus + 1));
        // Without a plus sign, substr takes the whole text.
        readable = TimeUtil::ParseHourMin(text.substr(0, plus), hour, min);
    }

    // Since midnight on a clock that is so many seconds ahead of UTC; one without a zone means that clock.
    int32_t seconds(int32_t clockZone) const {
        const int32_t secs = hour * TimeUtil::Const_SecPerHour + min * TimeUtil::Const_SecPerMinute;
        // On a UTC clock "0930+9" gives 34200 - 32400 = 1800. The result can be negative or exceed
        // a day; ParsePeriod moves the weekday for that.
        return zone ? secs - *zone * TimeUtil::Const_SecPerHour + clockZone : secs;
    }

    bool readable;
    int32_t hour = 0;
    int32_t min = 0;
    std::optional<int32_t> zone;
};

// When this device's clock shows these ticks; that many days later if it was before `from`.
DateTimeOffset nextOnLocalClock(const DateTimeOffset& from, int64_t clockTicks, int32_t days) {
    const DateTimeOffset next = DateTimeOffset::local(clockTicks);
    // The days are added to the clock reading and not to the moment, so the hour stays the same
    // when summer time begins or ends in between.
    return next < from ? DateTimeOffset::local(clockTicks + days * ticksPerDay) : next;
}

// The same day and time of the next month, or its last day when it is shorter.
int64_t monthLater(const DateTimeOffset& date) {
    // December gives month 1, and 12 / 12 adds the year. 31 January 2024 gives 29 February.
    const int32_t month = date.month() % 12 + 1;
    const int32_t year = date.year() + date.month() / 12;
    const unsigned lastDay{(std::chrono::year(year) / month / std::chrono::last).day()};
    const int32_t day = std::min(date.day(), static_cast<int32_t>(lastDay));
    return DateTimeOffset::ticksOf(year, month, day) + date.timeOfDay();
}

} // namespace

void TimeUtil::Init(std::shared_ptr<ITickProvider> tickProvider, DateTimeKind dateTimeKind,
                    const DateTimeOffset& serverSync) {
    if (!tickProvider) throw ArgumentException("The clock needs a tick provider");
    // Keeps two callers from changing the list at once; readers do not take this lock.
    const std::lock_guard guard(clocks().lock);
    clocks().all.push_front(
        {std::move(tickProvider), dateTimeKind, serverSync, serverSync - localTimebasis()});
    // Comes last, so that no reader can reach an entry that is still being built.
    clocks().inForce.store(&clocks().all.front(), std::memory_order_release);
}

DateTimeOffset TimeUtil::Now() {
    // Provider and kind are taken from one Clock, so an Init in between cannot mix the old and the
    // new.
    const Clock& clock = currentClock();
    return clock.read(clock.provider->GetNow());
}

int64_t TimeUtil::NowTicks() {
    return currentClock().provider->GetNow();
}

DateTimeOffset TimeUtil::timebasis() {
    return currentClock().syncedTimebasis;
}

DateTimeKind TimeUtil::dateTimeKind() {
    return currentClock().kind;
}

std::shared_ptr<TimeUtil::ITickProvider> TimeUtil::GetTickProvider() {
    return currentClock().provider;
}

std::shared_ptr<TestTickProvider> TimeUtil::StartTest() {
    const Clock& before = currentClock();
    const auto test = std::make_shared<TestTickProvider>(before.provider, before.kind);
    // The timebasis becomes this moment, so game days count from 0 when the test starts.
    Init(test, before.kind, DateTimeOffset::deviceNow().toLocal());
    return test;
}

uint32_t TimeUtil::ToUSec(const DateTimeOffset& dt) {
    // Parts of a second are cut off. The uint32_t lasts until 2106 and wraps beyond that.
    return static_cast<uint32_t>((dt - UnixTimeStampOrigin) / DateTimeOffset::ticksPerSecond);
}

DateTimeOffset TimeUtil::FromUSec(uint32_t usec) {
    return UnixTimeStampOrigin + usec * DateTimeOffset::ticksPerSecond;
}

DateTimeOffset TimeUtil::ConvertToDateTime(int64_t tick) {
    return currentClock().read(tick).toLocal();
}

int64_t TimeUtil::SecondsToTicks(float secs) {
    return toInteger<int64_t>(secs * 1e7f);
}

int32_t TimeUtil::USecToDay(uint32_t usec) {
    // A float has 24 significant bits, so a large count is rounded before the division, and the
    // last seconds of a day may already give the next one.
    return static_cast<int32_t>(static_cast<float>(usec) / 86400.0f);
}

void TimeUtil::USecToDayHourMin(uint32_t remainSecs, int32_t& day, int32_t& hour, int32_t& min,
                                int32_t& sec) {
    day = static_cast<int32_t>(remainSecs / Const_SecPerDay);
    SecsOfDayToHourMin(static_cast<int32_t>(remainSecs % Const_SecPerDay), hour, min, sec);
}

void TimeUtil::SecsOfDayToHourMin(int32_t secsOfDay, int32_t& hour, int32_t& min, int32_t& sec) {
    // A negative time counts as midnight.
    const int32_t secs = std::max(secsOfDay, 0);
    hour = secs / Const_SecPerHour;
    min = secs / Const_SecPerMinute % 60;
    sec = secs % 60;
}

int32_t TimeUtil::getGameDay(const DateTimeOffset& date) {
    // Meant for dates from the timebasis on. Division rounds towards 0, so the day before it would
    // give 0 as well.
    return static_cast<int32_t>((date - timebasis()) / ticksPerDay);
}

int32_t TimeUtil::calcGameDay(uint32_t usec) {
    // The difference is unsigned: a USec before the timebasis would wrap to a huge one.
    return USecToDay(usec - ToUSec(timebasis()));
}

double TimeUtil::getGameDayDouble() {
    return static_cast<double>(Now() - timebasis()) / ticksPerDay;
}

int32_t TimeUtil::getGameHour() {
    return static_cast<int32_t>((Now() - timebasis()) / DateTimeOffset::ticksPerHour % Const_HourPerDay);
}

int32_t TimeUtil::getSecsOfDay(const DateTimeOffset& now) {
    return static_cast<int32_t>((now - timebasis()) % ticksPerDay / DateTimeOffset::ticksPerSecond);
}

std::pair<int32_t, DayOfWeek> TimeUtil::getSecsOfDay() {
    const DateTimeOffset now = Now();
    // Shifting the UTC ticks by the server's zone makes dayOfWeek read the server's calendar,
    // whatever zone the device has.
    return {getSecsOfDay(now), DateTimeOffset{now.utcTicks() + currentClock().serverZone()}.dayOfWeek()};
}

int32_t TimeUtil::calcGameMonth(uint32_t usec) {
    const DateTimeOffset date = convertGameDayToLocalDateTime(calcGameDay(usec));
    // Numbers the months without a gap: December 2024 is 24300 and January 2025 is 24301.
    return date.year() * 12 + date.month();
}

DateTimeOffset TimeUtil::convertGameDayToLocalDateTime(int32_t gameDay) {
    return (timebasis() + gameDay * ticksPerDay).toLocal();
}

int64_t TimeUtil::getNextGameDayTick() {
    return (timebasis() + (getGameDay() + 1) * ticksPerDay).ticks;
}

uint32_t TimeUtil::getNextGameDayUsec() {
    return CalcEndOfDayInUSec(getGameDay());
}

uint32_t TimeUtil::getNextGameWeekUSec() {
    // Week 3 ends with game day 3 * 7 + 6 = 27, so the answer is the start of day 28.
    return CalcEndOfDayInUSec(getGameWeek() * 7 + 6);
}

uint32_t TimeUtil::CalcEndOfDayInUSec(int32_t day) {
    return ToUSec(timebasis() + (day + 1) * ticksPerDay);
}

bool TimeUtil::isSameDate(const DateTimeOffset& a, const DateTimeOffset& b) {
    // Each date is cut at midnight on its own clock, so both should be given with the same offset.
    return a.midnight() == b.midnight();
}

uint32_t TimeUtil::GetRemainUSec(uint32_t endSec) {
    const uint32_t now = GetCurrentUSec();
    // Tested before the subtraction, as an unsigned difference would wrap once the end has passed.
    return endSec < now ? 0 : endSec - now;
}

uint32_t TimeUtil::GetElapsedUSec(uint32_t usec) {
    const uint32_t now = GetCurrentUSec();
    return now < usec ? 0 : now - usec;
}

float TimeUtil::GetRemainSeconds(uint32_t startTime, float duration) {
    return GetRemainSeconds(CalcElapsedTimeInSec(startTime, duration));
}

float TimeUtil::GetRemainSeconds(int64_t endTime) {
    // Below 0 when the end has passed; unlike GetRemainUSec, nothing stops it at 0.
    return GameTime::ticksToSec(endTime - NowTicks());
}

float TimeUtil::GetRemainSeconds(int64_t startTime, float duration) {
    return GetRemainSeconds(CalcElapsedTimeInSec(startTime, duration));
}

int32_t TimeUtil::CalcElapsedDays(int64_t ticks) {
    return toInteger<int32_t>(GetElapsedSeconds(ticks) / 86400.0f);
}

uint32_t TimeUtil::CalcElapsedTimeInSec(uint32_t startTime, float sec) {
    return startTime + toInteger<uint32_t>(sec);
}

int64_t TimeUtil::CalcElapsedTimeInSec(int64_t startTime, float sec) {
    return startTime + GameTime::secToTicks(sec);
}

int64_t TimeUtil::CalcElapsedTimeFromNowInSec(double sec) {
    return CalcElapsedTimeFromNow(toInteger<int64_t>(sec * DateTimeOffset::ticksPerSecond));
}

uint32_t TimeUtil::CalcElapsedUSecByDays(double days) {
    return CalcElapsedUSecBySeconds(days * Const_SecPerDay);
}

uint32_t TimeUtil::CalcElapsedUSecBySeconds(double sec) {
    return ToUSec(Now() + toInteger<int64_t>(sec * DateTimeOffset::ticksPerSecond));
}

int64_t TimeUtil::CalcRemainTime(int64_t lastTick, int64_t maxTick) {
    // `maxTick` is a length of time that began at `lastTick`, not a moment.
    return std::max<int64_t>(maxTick - (GetCurrentTick() - lastTick), 0);
}

DayOfWeek TimeUtil::GetCurrentDayOfWeek() {
    return Now().toLocal().dayOfWeek();
}

DayOfWeek TimeUtil::GetTomorrowDayOfWeek() {
    return (Now().toLocal() + ticksPerDay).dayOfWeek();
}

DateTimeOffset TimeUtil::GetNextOnUtc(const DateTimeOffset& fromUtc, int32_t hour, int32_t minute) {
    const DateTimeOffset next{fromUtc.toUtc().midnight() + ticksOfDay(hour, minute)};
    // UTC has no summer time, so a day can simply be added to the moment. A time equal to
    // `fromUtc` counts as next.
    return next < fromUtc ? next + ticksPerDay : next;
}

DateTimeOffset TimeUtil::GetNextOnLocal(const DateTimeOffset& fromUtc, int32_t hour, int32_t minute) {
    return nextOnLocalClock(fromUtc, fromUtc.toLocal().midnight() + ticksOfDay(hour, minute), 1);
}

DateTimeOffset TimeUtil::GetNextOnDayOfWeekLocal(const DateTimeOffset& from, DayOfWeek dayofweek,
                                                 int32_t hour, int32_t minute) {
    const DateTimeOffset day = from.toLocal();
    // From Friday to Monday is (1 + 7 - 5) % 7 = 3 days. The same weekday gives 0, and
    // nextOnLocalClock adds a week if the time has passed.
    const int32_t ahead = (static_cast<int32_t>(dayofweek) + 7 - static_cast<int32_t>(day.dayOfWeek())) % 7;
    return nextOnLocalClock(from, day.midnight() + ahead * ticksPerDay + ticksOfDay(hour, minute), 7);
}

DateTimeOffset TimeUtil::GetNextOnDayLocal(const DateTimeOffset& from, int32_t day) {
    const DateTimeOffset next = DateTimeOffset::local(from.toLocal().midnight() + day * ticksPerDay);
    return (next < from ? DateTimeOffset::local(monthLater(next)) : next).toUtc();
}

uint32_t TimeUtil::SecOfDayToUSec(int32_t secOfDay) {
    return ToUSec(DateTimeOffset::local(Now().toLocal().midnight())) + static_cast<uint32_t>(secOfDay);
}

std::pair<uint32_t, uint32_t> TimeUtil::GetSecsOfWeek(const DateTimeOffset& nowDt) {
    const uint32_t today = ToUSec(DateTimeOffset::local(nowDt.midnight()));
    // Weeks begin on Sunday at midnight. Tuesday 01:00 is 2 * 86400 + 3600 = 176400 seconds into
    // the week, if no clock change lies between. `nowDt` has to be on this device's clock, since
    // its midnight is read as local.
    const uint32_t weekStart = today - DayToUSec(static_cast<int32_t>(nowDt.dayOfWeek()));
    return {weekStart, ToUSec(nowDt) - weekStart};
}

int32_t TimeUtil::GetMyTimeZoneHour() {
    // Cuts off the minutes: an offset of 330 gives 5.
    return Now().toLocal().offsetMinutes / 60;
}

bool TimeUtil::ParseHourMin(std::string_view str, int32_t& hour, int32_t& min) {
    int32_t number = 0;
    const bool readable = str.size() == 4 && tryParse(str, number);
    // "0930" is read as 930 and splits into 9 and 30. The range is not checked, so "2400" gives
    // hour 24. Both outputs are written even when the result is false.
    hour = number / 100;
    min = number % 100;
    return readable;
}

int32_t TimeUtil::ParseHourMinToSeconds(std::string_view str) {
    DayOfWeek any{};
    return ParseHourMinToSeconds(str, any);
}

int32_t TimeUtil::ParseHourMinToSeconds(std::string_view str, DayOfWeek& dayOfWeek) {
    const ClockTime time(str);
    // -1 marks an unreadable time; `dayOfWeek` is then left alone.
    if (!time.readable) return -1;
    int32_t hour = time.hour - (time.zone ? GetTimeZoneHourDiff(*time.zone) : 0);
    // Wraps only what the zone has pushed over midnight. A time written as 24 hours or more stays
    // above 86400 or equal to it on the same weekday, as the end of a period may.
    if (time.hour < 24 && hour >= 24) {
        hour -= 24;
        dayOfWeek = daysLater(dayOfWeek, 1);
    } else if (hour < 0) {
        hour += 24;
        dayOfWeek = daysLater(dayOfWeek, -1);
    }
    return hour * Const_SecPerHour + time.min * Const_SecPerMinute;
}

PeriodOfDay TimeUtil::ParsePeriod(DayOfWeek dayOfWeek, std::string_view startTime, std::string_view endTime) {
    const auto zone = static_cast<int32_t>(currentClock().serverZone() / DateTimeOffset::ticksPerSecond);
    const ClockTime start(startTime), end(endTime);
    const int32_t startSec = start.seconds(zone);
    // A week more keeps it above 0, so that the division rounds down.
    const int32_t daysAhead = start.zone ? (startSec + 7 * Const_SecPerDay) / Const_SecPerDay - 7 : 0;
    PeriodOfDay period;
    period.dayOfWeek = daysLater(dayOfWeek, daysAhead);
    period.startSec = start.readable ? startSec - daysAhead * Const_SecPerDay : -1;
    // Shifted by the days of the start, not by its own, so an end after midnight stays above the
    // start.
    period.endSec = end.readable ? end.seconds(zone) - daysAhead * Const_SecPerDay : -1;
    return period;
}

int32_t TimeUtil::ApplyLocalDiff(int32_t secsOfDay) {
    // By today's clock: the server's days know no summer time, but this device may have it.
    const DateTimeOffset today = timebasis() + getGameDay() * ticksPerDay;
    const DateTimeOffset here = (today + secsOfDay * DateTimeOffset::ticksPerSecond).toLocal();
    // Keeps the time of day alone; that the weekday may have changed is for localDay to tell.
    return static_cast<int32_t>(here.timeOfDay() / DateTimeOffset::ticksPerSecond);
}

DateTimeOffset TimeUtil::ApplyLocalDiff(const DateTimeOffset& dataEventStartTime) {
    // A default date stands for none and must not be shifted into a real one.
    if (dataEventStartTime == DateTimeOffset()) return dataEventStartTime;
    return dataEventStartTime + currentClock().localTimeDiff;
}

std::string TimeUtil::GetPeriodString(const DateTimeOffset& startTime, const DateTimeOffset& endTime,
                                      std::string_view fmt) {
    return startTime.toLocal().text(fmt) + " ~ " + endTime.toLocal().text(fmt);
}

std::string TimeUtil::GetPeriodString(const PeriodOfDay& period) {
    return TimeStringUtil::SecToHouAndMinString(ApplyLocalDiff(period.startSec)) + " ~ " +
           TimeStringUtil::SecToHouAndMinString(ApplyLocalDiff(period.endSec));
}

std::string TimeUtil::GetRemainUSecStringShorten(uint32_t endSec) {
    int32_t day, hour, min, sec;
    USecToDayHourMin(GetRemainUSec(endSec), day, hour, min, sec);
    // Writes the largest unit alone and cuts off the rest: 47 hours give "1d".
    if (day > 0) return format("{0:#}d", day);
    if (hour > 0) return format("{0:#}h", hour);
    if (min > 0) return format("{0:#}m", min);
    return format("{0:#}s", sec);
}

} // namespace game

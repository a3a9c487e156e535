/*
 * Reads a date, with an optional time and offset, from the front of a text to its end. A Scanner
 * holds what is still unread, and takeDate, takeTime and takeOffset each cut their part off it in
 * that order. A part that fails may have used up some of the text already, so parseDateTime gives
 * up at once instead of trying another form.
 */
#include "core/time/DateTimeText.h"

#include <charconv>
#include <chrono>

#include "core/text/TextUtil.h"

namespace game {

namespace {

// Takes the parts of a text off its front. What is not there leaves the text as it is.
class Scanner {
public:
    explicit Scanner(std::string_view text) : rest_(trim(text)) {}

    bool atEnd() const { return rest_.empty(); }

    // Ignores case. When less text is left than the sign is long, substr returns the shorter rest,
    // which cannot match.
    bool take(std::string_view sign) {
        if (!equalsIgnoreCase(rest_.substr(0, sign.size()), sign)) return false;
        rest_.remove_prefix(sign.size());
        return true;
    }

    // One of the signs, or '\0'.
    char takeAny(std::string_view signs) {
        if (rest_.empty() || signs.find(rest_.front()) == std::string_view::npos) return '\0';
        const char sign = rest_.front();
        rest_.remove_prefix(1);
        return sign;
    }

    void skipBlanks() {
        while (take(" ")) {
        }
    }

    // A number of at most that many digits; its length, or 0 when there is none.
    int takeNumber(int mostDigits, int32_t& value) {
        const std::string_view digits = rest_.substr(0, mostDigits);
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
        // from_chars accepts a minus, which would let "-5" pass as a number, so it is refused
        // here. The error is tested first because front() must not be called on an empty rest.
        if (error != std::errc() || rest_.front() == '-') return 0;
        const int length = static_cast<int>(end - digits.data());
        rest_.remove_prefix(length);
        return length;
    }

private:
    std::string_view rest_;
};

std::optional<int64_t> takeDate(Scanner& text) {
    int32_t first = 0, second = 0, third = 0;
    // Three or four digits in front mean year, month, day; one or two mean month, day, year.
    const bool yearFirst = text.takeNumber(4, first) > 2;
    const char separator = text.takeAny("-/.");
    // Both separators must be the same, so "2024-03/05" is refused.
    if (!separator || !text.takeNumber(2, second) || text.takeAny("-/.") != separator) return {};
    const int length = text.takeNumber(yearFirst ? 2 : 4, third);
    // A year at the end needs all four digits: "3/5/24" gives nothing.
    if (length == 0 || (!yearFirst && length != 4)) return {};

    using namespace std::chrono;
    const year_month_day date = yearFirst ? year(first) / second / third : year(third) / first / second;
    // ok() refuses days that the calendar lacks, such as 30 February.
    if (!date.ok() || date.year() < year(1)) return {};
    return (sys_days(date) - sys_days(year(1) / 1 / 1)).count() * DateTimeOffset::ticksPerDay;
}

std::optional<int64_t> takeTime(Scanner& text) {
    int32_t hour = 0, minute = 0, second = 0;
    if (!text.takeNumber(2, hour) || !text.take(":") || !text.takeNumber(2, minute)) return {};
    if (text.take(":") && !text.takeNumber(2, second)) return {};
    int64_t ticks = 0;
    if (text.take(".")) {
        int32_t fraction = 0;
        int length = text.takeNumber(7, fraction);
        if (length == 0) return {};
        // Scales the digits to seven places: ".5" reads 5 with length 1 and becomes 5,000,000
        // ticks, half a second.
        for (ticks = fraction; length < 7; ++length) ticks *= 10;
    }

    text.skipBlanks();
    const bool afternoon = text.take("PM");
    if (afternoon || text.take("AM")) {
        if (hour < 1 || hour > 12) return {};
        // 12 AM becomes 0, 12 PM stays 12 and 9 PM becomes 21.
        hour = hour % 12 + (afternoon ? 12 : 0);
    }
    if (hour > 23 || minute > 59 || second > 59) return {};
    return ticks + (hour * 3600 + minute * 60 + second) * DateTimeOffset::ticksPerSecond;
}

bool takeOffset(Scanner& text, std::optional<int32_t>& offsetMinutes) {
    text.skipBlanks();
    // No offset is no failure: offsetMinutes stays unset, and the caller falls back on its own
    // clock.
    if (text.atEnd()) return true;
    int32_t hours = 0, minutes = 0;
    if (!text.take("Z")) {
        const char sign = text.takeAny("+-");
        if (!sign || !text.takeNumber(2, hours) || (text.take(":") && !text.takeNumber(2, minutes)))
            return false;
        if (hours > 14 || minutes > 59) return false;
        minutes += hours * 60;
        // The sign covers the minutes too: "-03:30" gives -210.
        if (sign == '-') minutes = -minutes;
    }
    offsetMinutes = minutes;
    return text.atEnd();
}

} // namespace

std::optional<DateTimeOffset> parseDateTime(std::string_view text, DateTimeKind clock) {
    Scanner scanner(text);
    const std::optional<int64_t> date = takeDate(scanner);
    if (!date) return {};
    if (scanner.atEnd()) return DateTimeOffset::onClock(clock, *date);

    if (!scanner.takeAny(" T")) return {};
    scanner.skipBlanks();
    const std::optional<int64_t> time = takeTime(scanner);
    std::optional<int32_t> offsetMinutes;
    if (!time || !takeOffset(scanner, offsetMinutes)) return {};
    if (!offsetMinutes) return DateTimeOffset::onClock(clock, *date + *time);
    // The ticks are what a clock at that offset shows, so they go in unshifted, together with the
    // offset.
    const DateTimeOffset result{*date + *time, *offsetMinutes};
    return clock == DateTimeKind::Utc ? result.toUtc() : result.toLocal();
}

} // namespace game

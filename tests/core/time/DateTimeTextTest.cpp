/*
 * Checks the parser of dates typed in several forms. A text without an offset is read in the zone
 * of the kind asked for, one with an offset keeps its instant, and in both cases the result
 * carries the offset of that kind. Text that fits no form gives an empty optional.
 */
#include "core/time/DateTimeText.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(DateTimeText, ReadsTheUsualForms) {
    const TestClock clock(TestClock::utc(2024, 1, 1), "KST-9");
    const int64_t day = DateTimeOffset::ticksOf(2024, 3, 5);
    const int64_t evening = DateTimeOffset::ticksOf(2024, 3, 5, 21, 30, 15);
    const struct {
        const char* text;
        int64_t ticks;
        std::optional<int32_t> offsetMinutes;
    } cases[] = {
        {"2024-03-05", day, {}},
        {" 2024/3/5 ", day, {}},
        {"3/5/2024 12:00 AM", day, {}},
        {"2024-03-05 21:30:15", evening, {}},
        {"3/5/2024 9:30:15 pm", evening, {}},
        {"2024-03-05T21:30:15.25Z", evening + 2'500'000, 0},
        {"2024.3.5 21:30:15 +09:00", evening, 540},
        {"2024-03-05 21:30:15-03:30", evening, -210},
    };
    for (const auto& c : cases) {
        const auto utc = parseDateTime(c.text, DateTimeKind::Utc);
        const auto local = parseDateTime(c.text, DateTimeKind::Local);
        // The lines below dereference both results, so an empty one has to end the test here.
        ASSERT_TRUE(utc && local) << c.text;
        EXPECT_EQ(*utc, (DateTimeOffset{c.ticks, c.offsetMinutes.value_or(0)})) << c.text;
        EXPECT_EQ(*local, (DateTimeOffset{c.ticks, c.offsetMinutes.value_or(540)})) << c.text;
        // Equality compares instants and would not notice a wrong offset, hence the separate
        // checks.
        EXPECT_EQ(utc->offsetMinutes, 0) << c.text;
        EXPECT_EQ(local->offsetMinutes, 540) << c.text;
    }
}

TEST(DateTimeText, RefusesAllOthers) {
    for (const char* text :
         {"", "x", "2024", "2024-03", "2024-03/05", "2024-02-30", "2024-13-01", "5-3-24", "0000-01-01",
          "-024-1-1", "2024-03-05x", "2024-03-05 24:00", "2024-03-05 10", "2024-03-05 10:60",
          "2024-03-05 13:00 PM", "2024-03-05 10:00 +15:00", "2024-03-05 10:00Zx", "2024-03-05 10:00."}) {
        EXPECT_FALSE(parseDateTime(text, DateTimeKind::Utc)) << text;
    }
}

} // namespace
} // namespace game

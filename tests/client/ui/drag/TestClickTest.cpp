/*
 * Checks that a callback runs on the third of three quick taps, with the clock set by hand.
 */
#include "client/ui/drag/TestClick.h"

#include <gtest/gtest.h>

#include "tests/support/TestClock.h"

namespace game {
namespace {

TEST(TestClick, NeedsQuickTapsInARow) {
    // The tap at 1.0 follows a complete row and starts a new one. In the second case 1.5 is 1.1 s
    // after 0.4, more than the 1 s allowed, so counting starts again there and is complete at 2.5.
    const std::pair<std::vector<double>, std::vector<bool>> cases[] = {
        {{0, 0.4, 0.9, 1.0}, {false, false, true, false}},
        {{0, 0.4, 1.5, 2.0, 2.5}, {false, false, false, false, true}},
    };
    const DateTimeOffset start = TestClock::utc(2024, 5, 1, 12);
    for (const auto& [times, results] : cases) {
        TestClock clock(start);
        TestClick taps(3, 1);
        int opened = 0;
        for (std::size_t i = 0; i < times.size(); ++i) {
            clock.set({start.ticks + static_cast<int64_t>(times[i] * DateTimeOffset::ticksPerSecond)});
            EXPECT_EQ(taps.click([&] { ++opened; }), results[i]) << times[i];
        }
        EXPECT_EQ(opened, 1);
    }
}

} // namespace
} // namespace game

/*
 * Checks that a step's time runs up to the step after it, and the last one's up to the end, in
 * whole milliseconds. Steps noted without a running timer vanish, and ending one that does not run
 * gives an absent list and logs nothing.
 */
#include "core/log/StepTime.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"

namespace game {
namespace {

using std::chrono::microseconds;

TEST(StepTime, ReportsTheTimeUpToTheNextStep) {
    const StepTime::Time start{std::chrono::hours(24 * 365)};
    const std::vector<StepTime::Data> steps = {{"a", start}, {"b", start + microseconds(15'900)}};
    const std::string table = StepTime::makeTableString("load", steps, start + microseconds(40'900));
    // 15,900 microseconds are cut to 15, not rounded to 16. Depending on the time zone, the date
    // falls in 1970 or 1971.
    EXPECT_THAT(table, testing::MatchesRegex("\\[load\\]\na : 15\n[01][0-9]/[0-9]+/197[01] [0-9:]+ : 25"));
    EXPECT_EQ(StepTime::makeTableString("load", {}, start), "[load]");
}

TEST(StepTime, NotesStepsWhileATimerRuns) {
    const LogCapture log;
    StepTime::check("load", "too early");
    EXPECT_TRUE(StepTime::end("load", true).absent());
    EXPECT_THAT(log.lines(), testing::IsEmpty());

    StepTime::start("load");
    StepTime::check("load", "files");
    StepTime::start("load");
    StepTime::check("load", "tables");
    const List<StepTime::Data> steps = StepTime::end("load", true);
    ASSERT_EQ(steps.size(), 2u);
    EXPECT_EQ(steps[1].step, "tables");
    EXPECT_EQ(log.lines().size(), 1u);
    EXPECT_TRUE(StepTime::end("load", true).absent());
}

} // namespace
} // namespace game

/*
 * Checks that lines logged under a name are kept only while the name is toggled on and between its
 * start and end, which then writes them out as one block.
 */
#include "core/log/StepLog.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"

namespace game {
namespace {

TEST(StepLog, KeepsLinesBetweenStartAndEndOfANameThatIsOn) {
    const LogCapture log;
    StepLog::start("damage");
    StepLog::log("damage", "off");
    StepLog::end("damage", true);

    EXPECT_TRUE(StepLog::toggle("damage"));
    StepLog::log("damage", "too early");
    StepLog::start("damage");
    StepLog::log("damage", "{0} hits {1}", "wolf", 12);
    StepLog::end("damage", true);
    StepLog::log("damage", "too late");
    // Nothing has been started since the last end, so this one writes just the header.
    StepLog::end("damage", true);
    EXPECT_FALSE(StepLog::toggle("damage"));
    EXPECT_THAT(log.lines(), testing::ElementsAre("<<damage>>\nStart\nwolf hits 12", "<<damage>>"));
}

} // namespace
} // namespace game

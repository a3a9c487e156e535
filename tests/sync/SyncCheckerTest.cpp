/*
 * Checks two helpers built on synchronizers: one reports how many bytes were written between two
 * calls, the other tells whether two visits write the same bytes.
 */
#include "sync/SyncChecker.h"

#include <gtest/gtest.h>

#include "sync/SynchronizerEqualChecker.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(SyncChecker, ReportsTheBytesOfEachStretch) {
    SyncChecker checker;
    int32_t number = 300;
    Text text = "abc";
    SynchronizerMem s(10);
    s.sync("number", number);
    s.sync("second", number);
    // The value 300 takes two bytes and the tags of both numbers share one, so this stretch is 1 +
    // 2 + 2 = 5 bytes, reported under its first field.
    checker.Check(s);
    checker.Check(s);
    // The presence bit fits into the tag byte already open, which leaves one length byte and three
    // characters: 4.
    s.sync("text", text);
    checker.Check(s);

    const std::vector<uint8_t> bytes = s.getBuffer();
    SynchronizerMem reading(bytes);
    // A check on a reading synchronizer adds no line to the report.
    checker.Check(reading);
    EXPECT_EQ(checker.BuildReport(),
              "[syncChecker:1] number 5\n[syncChecker:2]  0\n[syncChecker:3] text 4\n");
}

TEST(SynchronizerEqualChecker, ComparesAllThatIsWritten) {
    const auto record = [](std::string text) {
        return Visit{[text](ISynchronizer& s) {
            Text field = text;
            s.sync("text", field);
        }};
    };
    const std::string longText(1000, 'a');
    // The text far outgrows the 10 passed here, and a difference in its last character must still
    // be found.
    EXPECT_TRUE(SynchronizerEqualChecker::CheckEqual(record(longText), record(longText), 10));
    EXPECT_FALSE(SynchronizerEqualChecker::CheckEqual(record(longText), record(longText + "b"), 10));
    EXPECT_FALSE(SynchronizerEqualChecker::CheckEqual(record("a"), record("b"), 10));
}

} // namespace
} // namespace game

/*
 * Sends one row from CSV through bytes and back to CSV, where the same text must come out.
 */
#include "data/presentation/VoiceClipVolumeTable.h"

#include <gtest/gtest.h>

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(VoiceClipVolumeTable, RowsOfTheFileAndOfThePack) {
    EXPECT_EQ(csvOf(*roundTrip(*csvRoundTrip<VoiceClipVolumeData>("hello,80"))), "hello,80");
}

} // namespace
} // namespace game

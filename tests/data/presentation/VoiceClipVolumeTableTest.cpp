#include "data/presentation/VoiceClipVolumeTable.h"

#include <gtest/gtest.h>

#include "tests/support/CSVLines.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(VoiceClipVolumeTable, RowsOfTheFileAndOfThePack) {
    EXPECT_EQ(csvOf(*roundTrip(*csvRoundTrip<VoiceClipVolumeData>("hello,80"))), "hello,80");
}

} // namespace
} // namespace game

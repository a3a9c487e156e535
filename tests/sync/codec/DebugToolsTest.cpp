/*
 * Covers logging helpers, a readable dump of a memory stream and conversions between bytes and
 * hexadecimal text. Log lines are captured and compared as a whole.
 */
#include "sync/codec/DebugTools.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "sync/codec/MemoryStream.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

TEST(DebugTools, LogsBehindThePrefixOfTheType) {
    const LogCapture log;
    DebugTools::Log("{0} of {1:X2}", 3, 255);
    DebugTools::LogWarning("rule={0}", "Checksum");
    DebugTools::LogError("lost");
    // No prefix belongs to type 3, so this call must not add a fourth line.
    DebugTools::Log(DebugTools::LogType{3}, "nothing");
    EXPECT_THAT(log.lines(),
                testing::ElementsAre("[NORMAL] 3 of FF", "[WARNING] rule=Checksum", "[ERROR] lost"));
}

TEST(DebugTools, DumpsTheFirstBytesOfAStream) {
    MemoryStream stream{{0x0A, 0xFF, 0x00}, 1};
    // The dump prints the capacity, which has to match the three bytes.
    stream.bytes.shrink_to_fit();
    EXPECT_EQ(DebugTools::Dump(stream, 128), "MEMORYSTREAM: Capacity=3, Length=3, Position=1, DUMP=0AFF00");
    // The limit shortens only the dumped bytes; Length still says 3. A negative limit gives a
    // message as the result and does not throw.
    EXPECT_EQ(DebugTools::Dump(stream, 2), "MEMORYSTREAM: Capacity=3, Length=3, Position=1, DUMP=0AFF");
    EXPECT_EQ(DebugTools::Dump(stream, -1), "Offset and length were out of bounds for the array.");
}

TEST(DebugTools, ReadsOnlyPairsOfHexadecimalDigits) {
    const std::vector<uint8_t> bytes{0x0A, 0xFF};
    EXPECT_EQ(DebugTools::ToByteArray("0aFF"), bytes);
    EXPECT_EQ(DebugTools::ToHHexString(bytes), "0A-FF");
    // The text 0A-F has an even length, so the digits themselves must be checked too.
    for (const char* text : {"0AF", "0A-F", "0x", " 1"}) {
        EXPECT_THROW(DebugTools::ToByteArray(text), FormatException) << text;
    }
}

} // namespace
} // namespace game

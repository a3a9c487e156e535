/*
 * Checks the byte-level helpers of the codecs: numbers read from and written to a stream, a store
 * of reusable arrays, and bit operations on single bytes.
 */
#include "sync/codec/StreamRW.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "sync/codec/ByteRotator.h"
#include "sync/codec/MemoryStream.h"

namespace game {
namespace {

TEST(StreamRW, ReadsAndWritesAtThePositionAndCountsTheBytes) {
    MemoryStream stream;
    EXPECT_EQ(StreamRW::Write(stream, uint32_t{0x04030201}), 4);
    EXPECT_EQ(StreamRW::Write(stream, uint16_t{0x0605}), 2);
    EXPECT_EQ(stream.bytes, (std::vector<uint8_t>{1, 2, 3, 4, 5, 6}));

    // From 6 back to 1, so the next four bytes are 2, 3, 4, 5. One byte is left for the read after
    // that, which returns 1 and does not throw.
    stream.moveBack(5);
    uint32_t number = 0;
    EXPECT_EQ(StreamRW::Read(stream, number), 4);
    EXPECT_EQ(number, 0x05040302u);
    EXPECT_EQ(StreamRW::Read(stream, number), 1);

    EXPECT_THROW(stream.moveBack(7), InvalidOperationException);
    // The failed move left the position at 6. Now it is 8, past the end: reading gives 0 bytes,
    // and writing fills the gap with two zeros.
    stream.position += 2;
    EXPECT_EQ(StreamRW::Read(stream, number), 0);
    EXPECT_EQ(StreamRW::Write(stream, uint16_t{0x0A09}), 2);
    EXPECT_EQ(stream.bytes, (std::vector<uint8_t>{1, 2, 3, 4, 5, 6, 0, 0, 9, 10}));
}

TEST(ByteBuffer, KeepsArraysOfTheSizesThatWereAskedFor) {
    ByteBuffer buffer;
    EXPECT_FALSE(buffer.ReleaseBuffer({}));
    EXPECT_FALSE(buffer.ReleaseBuffer({1, 2, 3}));
    EXPECT_TRUE(buffer.ReleaseBuffer({1, 2}));
    EXPECT_EQ(buffer.GetBuffer(2), (std::vector<uint8_t>{1, 2}));
    // The kept array was handed out with its old content; this one is new and zeroed.
    EXPECT_EQ(buffer.GetBuffer(2), (std::vector<uint8_t>{0, 0}));
    EXPECT_TRUE(buffer.ReleaseBuffer(buffer.GetBuffer(16)));
}

TEST(ByteRotator, TurnsAndShowsBits) {
    // 10000001 turned left by one is 00000011; the top bit comes back in at the bottom.
    EXPECT_EQ(ByteRotator::RotateLeft(0x81, 1), 0x03);
    EXPECT_EQ(ByteRotator::RotateRight(0x81, 1), 0xC0);
    EXPECT_EQ(ByteRotator::RotateLeft(0x81, 8), 0x81);
    EXPECT_EQ(ByteRotator::GetBit(4, 2), 1);
    EXPECT_EQ(ByteRotator::GetBit(4, 1), 0);
    std::string digits;
    ByteRotator::Print(5, [&](std::string_view text) { digits = text; });
    EXPECT_EQ(digits, "00000101");
}

} // namespace
} // namespace game

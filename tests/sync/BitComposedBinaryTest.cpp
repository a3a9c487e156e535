/*
 * Writes values through a BitComposedBinaryWriter, compares the bytes as hex text and reads values
 * back with the reader. Flags and the size tags of numbers are gathered as bits in a shared byte,
 * which keeps its place from the first bit on but is filled in later. Therefore the order of
 * writes, seeks and closing decides the result. Most tests go through written, which runs the
 * given writes on an empty buffer; the one for appending and seeking keeps a buffer of its own.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <limits>

#include "core/generic/Exception.h"
#include "sync/BitComposedBinaryReader.h"
#include "sync/BitComposedBinaryWriter.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using Writer = BitComposedBinaryWriter;
using Reader = BitComposedBinaryReader;

std::vector<uint8_t> written(const std::function<void(Writer&)>& write) {
    std::vector<uint8_t> buffer;
    Writer writer(buffer);
    write(writer);
    // Needed before the buffer is used: a shared byte that is not yet full gets its bits only now.
    writer.Close();
    return buffer;
}

// Bits fill a byte from the lowest up. The tag of a 32-bit number takes two of them: 0 for no
// bytes, 2 for one, 1 for two and 3 for four. So true, 0, -5 and false give the bits 1, 00, 10 and
// 0, which make 0x11, and then FB for -5.
TEST(BitComposedBinary, BitsShareTheByteThatStandsWhereTheFirstOfThemWasWritten) {
    const struct {
        std::function<void(Writer&)> write;
        const char* bytes;
    } cases[] = {
        {[](Writer& w) { w.Write(300); }, "01 2C 01"},
        {[](Writer& w) { w.Write(-1); }, "02 FF"},
        {[](Writer& w) { w.Write(100000); }, "03 A0 86 01 00"},
        {[](Writer& w) { w.Write(300), w.Write(true); }, "05 2C 01"},
        {[](Writer& w) { w.Write(true), w.Write(0), w.Write(-5), w.Write(false); }, "11 FB"},
        {[](Writer& w) {
             // Eight flags fill the first byte to FF, and the ninth begins another with 01.
             for (int i = 0; i < 9; ++i) w.Write(true);
         },
         "FF 01"},
        {[](Writer& w) {
             // Four tags of 01 make 0x55. The fifth needs a new byte, which stands after the four
             // numbers before it.
             for (int i = 0; i < 5; ++i) w.Write(300);
         },
         "55 2C 01 2C 01 2C 01 2C 01 01 2C 01"},
        {[](Writer& w) { w.Write(uint64_t{1} << 32); }, "03 00 00 00 00 01 00 00 00"},
        {[](Writer& w) { w.Write(1.5f); }, "01 00 00 C0 3F"},
        // The tag of the fifth number lies in two bytes.
        {[](Writer& w) {
             w.Write(true);
             // The flag and three tags of 11 take seven bits. The fourth tag puts one bit into the
             // eighth place and the other into a new byte, the 01 that stands just before its
             // number.
             for (int i = 0; i < 4; ++i) w.Write(100000);
             w.Write(uint8_t{7});
         },
         "FF A0 86 01 00 A0 86 01 00 A0 86 01 00 01 A0 86 01 00 07"},
        {[](Writer& w) { w.Write("a\xC3\xA9"), w.Write(uint16_t{258}), w.Write(int8_t{-2}), w.Write(1.0); },
         "03 61 C3 A9 02 01 FE 00 00 00 00 00 00 F0 3F"},
    };
    // The last case has no tags: the text has its length in bytes before it, 3 for two characters,
    // and the others take their full width, lowest byte first.
    for (const auto& [write, bytes] : cases) EXPECT_EQ(toHex(written(write)), bytes);
}

// Each number takes as many bytes beside its tag as the table says, and comes back.
template <class T>
void expectSizes(const std::vector<std::pair<T, std::size_t>>& cases, T (Reader::*read)()) {
    for (const auto& [value, size] : cases) {
        const std::vector<uint8_t> bytes = written([&](Writer& w) { w.Write(value); });
        // The 1 is the byte with the tag, which is all that a zero takes.
        EXPECT_EQ(bytes.size(), 1 + size) << value;
        Reader reader(bytes);
        EXPECT_EQ((reader.*read)(), value);
        // Nothing left over means that the reader took the same size from the tag as the writer
        // did.
        EXPECT_EQ(reader.remaining(), 0u);
    }
}

TEST(BitComposedBinary, NumbersTakeTheFewestBytesThatHoldThem) {
    using Int = std::numeric_limits<int32_t>;
    using Long = std::numeric_limits<int64_t>;
    // The values stand on both sides of each limit: signed ones leave one byte after 127 and -128,
    // and two bytes after 32767 and -32768.
    expectSizes<int32_t>({{0, 0},
                          {127, 1},
                          {-128, 1},
                          {128, 2},
                          {-129, 2},
                          {32767, 2},
                          {-32768, 2},
                          {32768, 4},
                          {-32769, 4},
                          {Int::max(), 4},
                          {Int::min(), 4}},
                         &Reader::ReadInt32);
    expectSizes<uint32_t>({{0, 0}, {255, 1}, {256, 2}, {65535, 2}, {65536, 4}, {4294967295, 4}},
                          &Reader::ReadUInt32);
    // With 64 bits there is no form of two bytes, so 128 goes straight from one byte to four.
    expectSizes<int64_t>({{0, 0},
                          {127, 1},
                          {-128, 1},
                          {128, 4},
                          {-129, 4},
                          {2147483647, 4},
                          {-2147483648, 4},
                          {2147483648, 8},
                          {-2147483649, 8},
                          {Long::max(), 8},
                          {Long::min(), 8}},
                         &Reader::ReadInt64);
    expectSizes<uint64_t>({{0, 0}, {255, 1}, {256, 4}, {4294967295, 4}, {4294967296, 8}, {UINT64_MAX, 8}},
                          &Reader::ReadUInt64);
    // A float takes no bytes or all four. Even 1e-45, the smallest above zero, is not rounded
    // away.
    expectSizes<float>({{0.0f, 0}, {-0.0f, 0}, {1e-45f, 4}, {-1.5f, 4}}, &Reader::ReadSingle);
}

TEST(BitComposedBinary, NegativeZeroLosesItsSignAndNaNKeepsItsBits) {
    const float nan = std::bit_cast<float>(0x7FC01234);
    const std::vector<uint8_t> bytes = written([&](Writer& w) { w.Write(-0.0f), w.Write(nan); });
    Reader reader(bytes);
    // -0.0 equals 0, so it is written as a zero without bytes. A comparison with == could not show
    // the lost sign.
    EXPECT_FALSE(std::signbit(reader.ReadSingle()));
    // NaN is unequal to itself, so only its bits can be compared.
    EXPECT_EQ(std::bit_cast<uint32_t>(reader.ReadSingle()), 0x7FC01234u);
}

TEST(BitComposedBinary, AppendsToWhatTheBufferHoldsAndWritesOverItAfterSeek) {
    std::vector<uint8_t> buffer = {0xAA, 0xBB};
    Writer writer(buffer);
    writer.Write(true);
    writer.Write(uint8_t{0x11});
    writer.Flush();
    // The flag's byte has its place at index 2 but is still 00 after Flush, as more bits may
    // follow.
    EXPECT_EQ(toHex(buffer), "AA BB 00 11");
    // This is the second bit of the byte at index 2, which becomes 03 at Close although the writer
    // has moved about since.
    writer.Write(true);
    writer.Seek(1, SeekOrigin::Begin);
    writer.Write(uint8_t{0x22});
    // The position is 2 after the write at 1, so -3 would lead before the beginning. The writer
    // can still be used afterwards.
    EXPECT_THROW(writer.Seek(-3, SeekOrigin::Current), ArgumentException);
    writer.Seek(0, SeekOrigin::End);
    writer.Write(uint8_t{0x33});
    writer.Close();
    EXPECT_EQ(toHex(buffer), "AA 22 03 11 33");
    EXPECT_THROW(writer.Write(1), InvalidOperationException);
}

TEST(BitComposedBinary, BitsKeepTheirPlaceWhenOthersAreWrittenBeforeAndOverIt) {
    const auto writeTrue = [](Writer& w, int count) {
        for (; count > 0; --count) w.Write(true);
    };
    EXPECT_EQ(toHex(written([&](Writer& w) {
                  // The flag takes the byte at index 2. After the seek, seven more fill it to FF,
                  // and the eighth starts a byte at index 0, where its 01 replaces the old one.
                  w.Write(uint8_t{1}), w.Write(uint8_t{2}), w.Write(true);
                  w.Seek(0, SeekOrigin::Begin);
                  writeTrue(w, 8); // the last one begins a byte there
              })),
              "01 02 FF");
    EXPECT_EQ(toHex(written([&](Writer& w) {
                  writeTrue(w, 7);
                  w.Seek(0, SeekOrigin::Begin);
                  // The eighth bit completes the byte, which is stored at once as FF, so the 22
                  // written next replaces it.
                  w.Write(true);
                  w.Write(uint8_t{0x22}); // later than the eighth bit
              })),
              "22");
    EXPECT_EQ(toHex(written([&](Writer& w) {
                  // Here the byte has only seven bits and is stored at Close, so its 7F replaces
                  // the 22.
                  writeTrue(w, 7);
                  w.Write(uint8_t{0x33});
                  w.Seek(0, SeekOrigin::Begin);
                  w.Write(uint8_t{0x22}); // earlier
              })),
              "7F 33");
}

TEST(BitComposedBinary, RefusesShortInputAndBadTextLengths) {
    const auto readAll = [](std::vector<uint8_t> bytes) {
        Reader reader(bytes);
        reader.ReadString();
    };
    EXPECT_THROW(readAll({}), EndOfStreamException);
    // The length promises 5 bytes, but only two follow.
    EXPECT_THROW(readAll({5, 'a', 'b'}), EndOfStreamException);
    // A length has seven bits in each byte, and the high bit says that another follows. Five bytes
    // are enough for 32 bits, so a sixth is refused.
    EXPECT_THROW(readAll({0x80, 0x80, 0x80, 0x80, 0x80, 0x01}), FormatException);
    // These five bytes make 0xFFFFFFFF, which is -1 as a signed length.
    EXPECT_THROW(readAll({0xFF, 0xFF, 0xFF, 0xFF, 0x0F}), FormatException);

    const std::vector<uint8_t> number = written([](Writer& w) { w.Write(100000); });
    // The number takes five bytes, 03 and four more. Each shorter beginning has to throw, also the
    // empty one and the one with the tag alone.
    for (std::size_t size = 0; size < number.size(); ++size) {
        Reader reader({number.data(), size});
        EXPECT_THROW(reader.ReadInt32(), EndOfStreamException);
    }
}

} // namespace
} // namespace game

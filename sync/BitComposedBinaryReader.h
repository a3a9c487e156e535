#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <type_traits>

namespace game {

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

// Reads what BitComposedBinaryWriter wrote, by the same calls in the same order. Reading past the end throws
// EndOfStreamException.
class BitComposedBinaryReader {
public:
    // The bytes are not copied: they must outlive the reader.
    explicit BitComposedBinaryReader(std::span<const uint8_t> bytes)
        : begin_(bytes.data()), at_(begin_), end_(begin_ + bytes.size()) {}

    bool ReadBoolean() {
        if (bitComposed_ == 1) bitComposed_ = 0x100u | readPlain<uint8_t>();
        const bool bit = bitComposed_ & 1;
        bitComposed_ >>= 1;
        return bit;
    }
    int32_t ReadInt32() { return readTagged<int8_t, int16_t, int32_t>(); }
    uint32_t ReadUInt32() { return readTagged<uint8_t, uint16_t, uint32_t>(); }
    int64_t ReadInt64() { return readTagged<int8_t, int32_t, int64_t>(); }
    uint64_t ReadUInt64() { return readTagged<uint8_t, uint32_t, uint64_t>(); }
    float ReadSingle() { return ReadBoolean() ? readPlain<float>() : 0; }

    int8_t ReadSByte() { return readPlain<int8_t>(); }
    uint8_t ReadByte() { return readPlain<uint8_t>(); }
    int16_t ReadInt16() { return readPlain<int16_t>(); }
    uint16_t ReadUInt16() { return readPlain<uint16_t>(); }
    double ReadDouble() { return readPlain<double>(); }

    // Both give a view of the reader's own bytes.
    std::string_view ReadString();
    std::span<const uint8_t> ReadBytes(std::size_t count) {
        const uint8_t* const bytes = at_;
        skip(count);
        return {bytes, count};
    }

    std::size_t position() const { return at_ - begin_; }
    std::size_t remaining() const { return end_ - at_; }

private:
    void skip(std::size_t count) {
        if (remaining() < count) [[unlikely]]
            throwEndOfStream();
        at_ += count;
    }
    [[noreturn]] static void throwEndOfStream();

    template <class T>
    T readPlain() {
        skip(sizeof(T));
        T value;
        std::memcpy(&value, at_ - sizeof(T), sizeof(T));
        return value;
    }

    // A number takes one of four sizes, none for zero. Which one comes cannot be foreseen, so nothing
    // branches on it as long as there are bytes for any.
    template <class Small, class Middle, class Whole>
    Whole readTagged() {
        if (remaining() < 2 + sizeof(Whole)) return readLastTagged<Small, Middle, Whole>();
        static constexpr uint8_t sizes[] = {0, sizeof(Small), sizeof(Middle), sizeof(Whole)};
        static constexpr uint8_t unused[] = {0, 8 * (sizeof(Whole) - sizeof(Small)),
                                             8 * (sizeof(Whole) - sizeof(Middle)), 0};
        const int wide = ReadBoolean();
        const int tag = wide * 2 + ReadBoolean();
        std::make_unsigned_t<Whole> bits;
        std::memcpy(&bits, at_, sizeof(bits));
        at_ += sizes[tag];
        bits = tag == 0 ? 0 : bits;
        return static_cast<Whole>(bits << unused[tag]) >> unused[tag];
    }

    template <class Small, class Middle, class Whole>
    Whole readLastTagged() {
        const bool wide = ReadBoolean();
        const bool narrow = ReadBoolean();
        if (wide) return narrow ? readPlain<Whole>() : readPlain<Middle>();
        return narrow ? readPlain<Small>() : 0;
    }

    const uint8_t* begin_;
    const uint8_t* at_;
    const uint8_t* end_;
    uint32_t bitComposed_ = 1; // the bits not taken yet, below a 1 that marks their end
};

} // namespace game

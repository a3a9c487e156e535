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

    bool ReadBoolean() { return read<&BitComposedBinaryReader::takeBits<1>>(); }
    int32_t ReadInt32() { return read<&BitComposedBinaryReader::takeTagged<int32_t, 2>>(); }
    uint32_t ReadUInt32() { return read<&BitComposedBinaryReader::takeTagged<uint32_t, 2>>(); }
    int64_t ReadInt64() { return read<&BitComposedBinaryReader::takeTagged<int64_t, 4>>(); }
    uint64_t ReadUInt64() { return read<&BitComposedBinaryReader::takeTagged<uint64_t, 4>>(); }
    float ReadSingle() { return read<&BitComposedBinaryReader::takeFloat>(); }

    int8_t ReadSByte() { return readPlain<int8_t>(); }
    uint8_t ReadByte() { return readPlain<uint8_t>(); }
    int16_t ReadInt16() { return readPlain<int16_t>(); }
    uint16_t ReadUInt16() { return readPlain<uint16_t>(); }
    double ReadDouble() { return readPlain<double>(); }

    // Both give a view of the reader's own bytes.
    std::string_view ReadString();
    std::span<const uint8_t> ReadBytes(std::size_t count) {
        if (remaining() < count) throwEndOfStream();
        at_ += count;
        return {at_ - count, count};
    }

    std::size_t position() const { return at_ - begin_; }
    std::size_t remaining() const { return end_ - at_; }

private:
    static constexpr std::size_t most = 16; // the bytes that one `take` may look at

    template <class T>
    T readPlain() {
        T value;
        std::memcpy(&value, ReadBytes(sizeof(T)).data(), sizeof(T));
        return value;
    }

    template <auto take>
    std::invoke_result_t<decltype(take), BitComposedBinaryReader&> read() {
        return remaining() >= most ? (this->*take)() : readNearEnd(take);
    }

    // Takes from a copy with room behind it, then sees whether it took too much.
    template <class T>
    [[gnu::noinline]] T readNearEnd(T (BitComposedBinaryReader::*take)()) {
        uint8_t bytes[2 * most] = {};
        if (remaining() > 0) std::memcpy(bytes, at_, remaining());
        BitComposedBinaryReader copy = *this;
        copy.begin_ = copy.at_ = bytes;
        const T value = (copy.*take)();
        ReadBytes(copy.position());
        bits_ = copy.bits_;
        return value;
    }

    template <unsigned count>
    [[gnu::always_inline]] unsigned takeBits() {
        static_assert(count <= 2); // so that one bit is left at most, when there are too few
        // Too few are left: the next byte goes above them, in place of the 1, and a 1 above it.
        if (bits_ < 1 << count) bits_ += (255 + *at_++) << (bits_ >> 1);
        const unsigned bits = bits_ & ((1 << count) - 1);
        bits_ >>= count;
        return bits;
    }

    // The tag stands for no bytes, the middle size, one byte, or all. 8 bytes are read in any case, and the
    // bits that are too much shifted out.
    template <class T, int middleSize>
    [[gnu::always_inline]] T takeTagged() {
        const unsigned tag = takeBits<2>();
        const unsigned size = (uint32_t{sizeof(T)} << 24 | 1 << 16 | middleSize << 8) >> (8 * tag) & 0xFF;
        static constexpr uint8_t excess[] = {63, 64 - 8 * middleSize, 56, 64 - 8 * sizeof(T)};
        using Wide = std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>;
        Wide value;
        std::memcpy(&value, at_, sizeof(value));
        at_ += size;
        value = value << excess[tag] >> excess[tag];
        return static_cast<T>(value & -static_cast<Wide>(tag != 0));
    }

    [[gnu::always_inline]] float takeFloat() {
        const unsigned present = takeBits<1>();
        uint32_t value;
        std::memcpy(&value, at_, sizeof(value));
        at_ += present * sizeof(value);
        return std::bit_cast<float>(value & (0 - present));
    }

    [[noreturn]] static void throwEndOfStream();

    const uint8_t* begin_;
    const uint8_t* at_;
    const uint8_t* end_;
    uint32_t bits_ = 1; // those that are left of their byte, below a 1 that marks their end
};

} // namespace game

#pragma once

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <vector>

namespace game {

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

enum class SeekOrigin { Begin, Current, End };

// Writes numbers, texts and bytes in little-endian form, small numbers in few bytes: a bool takes one bit, a
// float one bit that says whether 4 bytes follow, an integer two bits that say how many. Eight bits share a
// byte, which stands where the first of them was written. Doubles and integers below 32 bits are always
// written whole.
class BitComposedBinaryWriter {
public:
    // Appends to the buffer, which is the writer's until Close. In between, Flush cuts it to its content.
    explicit BitComposedBinaryWriter(std::vector<uint8_t>& buffer);
    ~BitComposedBinaryWriter() { Close(); }
    BitComposedBinaryWriter(const BitComposedBinaryWriter&) = delete;
    BitComposedBinaryWriter& operator=(const BitComposedBinaryWriter&) = delete;

    void Write(std::same_as<bool> auto value) {
        makeRoom(1);
        putBit(value);
    }
    void Write(int32_t value) {
        const int width =
            (value != 0) + (value != static_cast<int8_t>(value)) + (value != static_cast<int16_t>(value));
        putTagged(value, width, (1 << width) / 2);
    }
    void Write(uint32_t value) {
        const int width = (value != 0) + (value > 0xFF) + (value > 0xFFFF);
        putTagged(value, width, (1 << width) / 2);
    }
    void Write(int64_t value) {
        const int width =
            (value != 0) + (value != static_cast<int8_t>(value)) + (value != static_cast<int32_t>(value));
        putTagged(value, width, width < 2 ? width : 4 * width - 4);
    }
    void Write(uint64_t value) {
        const int width = (value != 0) + (value > 0xFF) + (value > 0xFFFF'FFFF);
        putTagged(value, width, width < 2 ? width : 4 * width - 4);
    }
    void Write(float value) {
        makeRoom(5);
        putBit(value != 0);
        if (value != 0) put(std::bit_cast<uint32_t>(value), 4);
    }

    void Write(int8_t value) { putPlain(value, 1); }
    void Write(uint8_t value) { putPlain(value, 1); }
    void Write(int16_t value) { putPlain(value, 2); }
    void Write(uint16_t value) { putPlain(value, 2); }
    void Write(double value) { putPlain(std::bit_cast<uint64_t>(value), 8); }
    // The number of bytes, in groups of 7 bits, then the bytes.
    void Write(std::string_view text);
    // The bytes alone.
    void Write(std::span<const uint8_t> bytes);

    // Ends the byte that the next bits would share. A reader expects that only where everything ends.
    void FlushBitComposing() {
        if (bitComposedCount_ != 0) bytes_[bitComposingPosition_] = bitComposed_;
        bitComposed_ = 0;
        bitComposedCount_ = 0;
    }
    // Cuts the buffer to what was written; the byte that the next bits share is 0 until it is ended.
    void Flush();
    // Ends writing: the buffer is complete and its owner's again.
    void Close();

    std::size_t position() const { return position_; }
    // Goes to another place of the buffer, to write over what is there.
    void Seek(int32_t offset, SeekOrigin origin);

private:
    void makeRoom(std::size_t size) {
        if (room_ < position_ + size + spare) [[unlikely]]
            grow(size);
    }
    void grow(std::size_t size);
    void resizeBuffer(std::size_t size);
    void putBytes(const void* bytes, std::size_t size);

    void putBit(bool bit) {
        if (bitComposedCount_ == 0) {
            bitComposingPosition_ = position_;
            bytes_[position_++] = 0;
        }
        bitComposed_ |= static_cast<uint8_t>(bit << bitComposedCount_);
        if (++bitComposedCount_ == 8) FlushBitComposing();
    }

    // `width` is 0 to 3, from nothing to the whole number.
    void putTagged(uint64_t value, int width, int size) {
        makeRoom(10);
        putBit(width & 2);
        putBit(width & 1);
        put(value, size);
    }

    void putPlain(uint64_t value, int size) {
        makeRoom(8);
        put(value, size);
    }

    // Copies all 8 bytes where nothing follows: that is quicker than to choose.
    void put(uint64_t value, int size) {
        std::memcpy(bytes_ + position_, &value, position_ >= length_ ? 8 : size);
        position_ += size;
    }

    static constexpr std::size_t spare = 8; // what `put` may touch beyond the value

    std::vector<uint8_t>& buffer_; // larger than its content while writing
    uint8_t* bytes_ = nullptr;     // the buffer's
    std::size_t room_ = 0;         // their number
    std::size_t position_;
    std::size_t length_; // up to here, the content may stand beyond the position
    std::size_t bitComposingPosition_ = 0;
    uint8_t bitComposed_ = 0;
    int bitComposedCount_ = 0;
    bool closed_ = false;
};

} // namespace game

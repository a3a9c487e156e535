#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <type_traits>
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
        if (at_ >= limit_) return writeSlowly(value, 1, value, 0);
        putBits(value, 1);
    }
    void Write(int32_t value) { writeTagged(value, fold(value), shortForms, 0xFFFF); }
    void Write(uint32_t value) { writeTagged(value, value, shortForms, 0xFFFF); }
    void Write(int64_t value) { writeTagged(value, fold(value), longForms, 0xFFFF'FFFF); }
    void Write(uint64_t value) { writeTagged(value, value, longForms, 0xFFFF'FFFF); }
    void Write(float value) {
        const bool present = value != 0;
        if (at_ >= limit_) return writeSlowly(present, 1, value, 4 * present);
        putBits(present, 1);
        put(value, 4 * present);
    }

    void Write(int8_t value) { writePlain(value); }
    void Write(uint8_t value) { writePlain(value); }
    void Write(int16_t value) { writePlain(value); }
    void Write(uint16_t value) { writePlain(value); }
    void Write(double value) { writePlain(value); }
    // The number of bytes, in groups of 7 bits, then the bytes.
    void Write(std::string_view text);
    // The bytes alone.
    void Write(std::span<const uint8_t> bytes);

    // Ends the byte that the next bits would share. A reader expects that only where everything ends.
    void FlushBitComposing();
    // Cuts the buffer to what was written; the byte that the next bits share is 0 until it is ended.
    void Flush();
    // Ends writing: the buffer is complete and its owner's again.
    void Close();

    std::size_t position() const { return at_ - buffer_.data(); }
    // Goes to another place of the buffer, to write over what is there.
    void Seek(int32_t offset, SeekOrigin origin);

private:
    // How an integer is written: 0 bytes, 1, the middle size, or all.
    struct Form {
        uint8_t tag;
        uint8_t size;
    };
    static constexpr Form shortForms[] = {{0, 0}, {2, 1}, {1, 2}, {3, 4}};
    static constexpr Form longForms[] = {{0, 0}, {2, 1}, {1, 4}, {3, 8}};

    // 0, -1, 1, -2 ... as 0, 1, 2, 3 ...: what fits 8 bits signed then fits 8 bits unsigned.
    static uint32_t fold(int32_t value) { return static_cast<uint32_t>(value) << 1 ^ value >> 31; }
    static uint64_t fold(int64_t value) { return static_cast<uint64_t>(value) << 1 ^ value >> 63; }

    template <class T, class Folded>
    void writeTagged(T value, Folded folded, const Form* forms, std::type_identity_t<Folded> mostOfMiddle) {
        const Form form = forms[(folded > 0) + (folded > 0xFF) + (folded > mostOfMiddle)];
        if (at_ >= limit_) return writeSlowly(form.tag, 2, value, form.size);
        putBits(form.tag, 2);
        put(value, form.size);
    }
    template <class T>
    void writePlain(T value) {
        if (at_ >= limit_) return writeSlowly(0, 0, value, sizeof(value));
        put(value, sizeof(value));
    }

    // The lowest bit first.
    void putBits(unsigned bits, unsigned count) {
        bitComposed_ |= bits << bitComposedCount_;
        bitComposedCount_ += count;
        if (bitComposedCount_ > 8) {
            if (bitComposingPosition_) *bitComposingPosition_ = static_cast<uint8_t>(bitComposed_);
            bitComposingPosition_ = at_++;
            bitComposed_ >>= 8;
            bitComposedCount_ -= 8;
        }
    }

    // Copies the whole value, even when fewer bytes count: the rest will be written over.
    template <class T>
    void put(T value, std::size_t size) {
        uint8_t* const at = at_;
        at_ += size;
        std::memcpy(at, &value, sizeof(value));
    }

    // Where there is no room, or something stands behind the position that has to stay.
    template <class T>
    [[gnu::noinline]] void writeSlowly(unsigned bits, unsigned count, T value, std::size_t size) {
        makeRoom();
        for (; count > 0; --count, bits >>= 1) putBit(bits & 1);
        putBytes(&value, size);
    }
    void throwIfClosed() const;
    void makeRoom();
    void putBit(unsigned bit);
    void putBytes(const void* bytes, std::size_t size);
    void resizeBuffer(std::size_t size);

    static constexpr std::size_t spare = 16; // the most that one number touches

    std::vector<uint8_t>& buffer_; // larger than its content while writing
    uint8_t* at_;
    uint8_t* limit_;                          // from here on there is no room for a number
    uint8_t* written_;                        // the content's end when something stands behind the position
    uint8_t* bitComposingPosition_ = nullptr; // where the pending bits will stand
    unsigned bitComposed_ = 0;
    unsigned bitComposedCount_ = 8; // 8 when the next bit starts a new byte
    bool closed_ = false;
};

} // namespace game

/*
 * Holds the slower half of the writer: growing the buffer, writing over earlier content, and
 * ending or moving the output. Numbers come here through writeSlowly when the position has reached
 * limit_, and go on inline once makeRoom has set a new limit. Bits gather in bitComposed_ while
 * their byte is already reserved in the buffer, so later bytes can follow before it is filled.
 */
#include "sync/BitComposedBinaryWriter.h"

#include <algorithm>

#include "core/generic/Exception.h"

namespace game {

BitComposedBinaryWriter::BitComposedBinaryWriter(std::vector<uint8_t>& buffer) : buffer_(buffer) {
    // With the limit at the position, the first number takes the slow way, which makes room.
    at_ = limit_ = written_ = buffer.data() + buffer.size();
}

void BitComposedBinaryWriter::Write(std::string_view text) {
    std::size_t rest = text.size();
    // A set high bit says that another group follows: 300 is written as 0xAC 0x02.
    for (; rest >= 0x80; rest >>= 7) Write(static_cast<uint8_t>(rest | 0x80));
    Write(static_cast<uint8_t>(rest));
    putBytes(text.data(), text.size());
}

void BitComposedBinaryWriter::Write(std::span<const uint8_t> bytes) {
    putBytes(bytes.data(), bytes.size());
}

void BitComposedBinaryWriter::putBytes(const void* bytes, std::size_t size) {
    if (size == 0) return;
    throwIfClosed();
    const std::size_t end = position() + size;
    if (end > buffer_.size()) resizeBuffer(std::max(end, 2 * buffer_.size()));
    std::memcpy(at_, bytes, size);
    at_ += size;
}

void BitComposedBinaryWriter::throwIfClosed() const {
    if (closed_) throw InvalidOperationException("Cannot write to a closed writer.");
}

void BitComposedBinaryWriter::makeRoom() {
    throwIfClosed();
    // Inside earlier content no spare room is needed, since putBytes copies only the bytes that
    // count and grows the buffer itself.
    if (at_ < written_) return;
    resizeBuffer(std::max({position() + spare, 2 * buffer_.size(), std::size_t{256}}));
}

// The eighth bit writes their byte at once: what comes next may go over it.
void BitComposedBinaryWriter::putBit(unsigned bit) {
    if (bitComposedCount_ == 8) {
        // putBits can leave a full byte pending, which must be stored before a new one is opened.
        FlushBitComposing();
        constexpr uint8_t none = 0;
        putBytes(&none, 1);
        bitComposingPosition_ = at_ - 1;
        bitComposedCount_ = 0;
    }
    bitComposed_ |= bit << bitComposedCount_;
    if (++bitComposedCount_ == 8) FlushBitComposing();
}

void BitComposedBinaryWriter::resizeBuffer(std::size_t size) {
    // Resizing may move the bytes, so the pointers are kept as offsets meanwhile.
    const std::size_t at = position();
    const std::size_t written = written_ - buffer_.data();
    const std::size_t bits = bitComposingPosition_ ? bitComposingPosition_ - buffer_.data() : 0;
    buffer_.resize(size);
    uint8_t* const bytes = buffer_.data();
    at_ = bytes + at;
    written_ = bytes + written;
    if (bitComposingPosition_) bitComposingPosition_ = bytes + bits;
    // The last place with 16 bytes of room is size - 16, so 256 bytes give a limit of 241. Before
    // the content's end the limit is the start, which sends each number the slow way.
    limit_ = at < written || size < spare ? bytes : bytes + (size - spare) + 1;
}

void BitComposedBinaryWriter::FlushBitComposing() {
    if (bitComposingPosition_) *bitComposingPosition_ = static_cast<uint8_t>(bitComposed_);
    bitComposingPosition_ = nullptr;
    bitComposed_ = 0;
    bitComposedCount_ = 8;
}

void BitComposedBinaryWriter::Flush() {
    if (closed_) return;
    if (bitComposedCount_ == 8) FlushBitComposing();
    if (bitComposingPosition_) *bitComposingPosition_ = 0;
    // After writing over the middle, the content behind the position stays.
    written_ = std::max(written_, at_);
    resizeBuffer(written_ - buffer_.data());
    limit_ = buffer_.data();
}

void BitComposedBinaryWriter::Close() {
    if (closed_) return;
    // Ends the shared byte first, so that Flush has no pending place to set to 0.
    FlushBitComposing();
    Flush();
    closed_ = true;
}

void BitComposedBinaryWriter::Seek(int32_t offset, SeekOrigin origin) {
    // Cuts the buffer to its content, so that its size is the end to count from.
    Flush();
    int64_t target = offset;
    if (origin == SeekOrigin::Current) target += position();
    if (origin == SeekOrigin::End) target += buffer_.size();
    if (target < 0) throw ArgumentException("Cannot move to before the beginning.");
    if (target > std::ssize(buffer_)) resizeBuffer(target);
    at_ = buffer_.data() + target;
    // Takes a target beyond the old end into written_.
    Flush();
}

} // namespace game

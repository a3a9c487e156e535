#include "sync/BitComposedBinaryWriter.h"

#include "core/generic/Exception.h"

namespace game {

BitComposedBinaryWriter::BitComposedBinaryWriter(std::vector<uint8_t>& buffer)
    : buffer_(buffer), position_(buffer.size()), length_(buffer.size()) {}

void BitComposedBinaryWriter::Write(std::string_view text) {
    makeRoom(5);
    std::size_t rest = text.size();
    for (; rest >= 0x80; rest >>= 7) put((rest & 0x7F) | 0x80, 1);
    put(rest, 1);
    putBytes(text.data(), text.size());
}

void BitComposedBinaryWriter::Write(std::span<const uint8_t> bytes) {
    putBytes(bytes.data(), bytes.size());
}

void BitComposedBinaryWriter::putBytes(const void* bytes, std::size_t size) {
    if (size == 0) return;
    makeRoom(size);
    std::memcpy(bytes_ + position_, bytes, size);
    position_ += size;
}

void BitComposedBinaryWriter::grow(std::size_t size) {
    if (closed_) throw InvalidOperationException("Cannot write to a closed writer.");
    resizeBuffer(std::max({position_ + size + spare, 2 * room_, std::size_t{256}}));
}

void BitComposedBinaryWriter::resizeBuffer(std::size_t size) {
    buffer_.resize(size);
    bytes_ = buffer_.data();
    room_ = size;
}

void BitComposedBinaryWriter::Flush() {
    if (closed_) return;
    length_ = std::max(length_, position_);
    resizeBuffer(length_);
}

void BitComposedBinaryWriter::Close() {
    FlushBitComposing();
    Flush();
    closed_ = true;
}

void BitComposedBinaryWriter::Seek(int32_t offset, SeekOrigin origin) {
    Flush();
    const std::size_t from = origin == SeekOrigin::Begin ? 0
                             : origin == SeekOrigin::End ? length_
                                                         : position_;
    const int64_t target = static_cast<int64_t>(from) + offset;
    if (target < 0) {
        throw ArgumentException(
            "An attempt was made to move the position before the beginning of the stream.");
    }
    position_ = target;
    Flush();
}

} // namespace game

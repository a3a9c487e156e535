#include "sync/codec/MemoryStream.h"

#include <algorithm>

#include "core/generic/Exception.h"

namespace game {

void MemoryStream::moveBack(std::size_t count) {
    if (count > position) {
        throw InvalidOperationException(
            "An attempt was made to move the position before the beginning of the stream.");
    }
    position -= count;
}

void MemoryStream::write(std::span<const uint8_t> data) {
    const std::size_t end = position + data.size();
    if (end > bytes.size()) bytes.resize(end);
    std::copy(data.begin(), data.end(), bytes.begin() + position);
    position = end;
}

std::size_t MemoryStream::read(std::span<uint8_t> data) {
    const std::size_t left = bytes.size() - std::min(position, bytes.size());
    const std::size_t count = std::min(data.size(), left);
    std::copy_n(bytes.begin() + (bytes.size() - left), count, data.begin());
    position += count;
    return count;
}

std::span<const uint8_t> byteRange(std::span<const uint8_t> buffer, int64_t offset, int64_t count) {
    const int64_t size = static_cast<int64_t>(buffer.size());
    if (offset < 0 || count < 0 || offset > size || count > size - offset) {
        throw ArgumentException("Offset and length were out of bounds for the array.");
    }
    return buffer.subspan(offset, count);
}

} // namespace game

#include "sync/codec/ByteBuffer.h"

#include <utility>

namespace game {

ByteBuffer::ByteBuffer() : buffers_{{2, {}}, {4, {}}} {}

std::vector<uint8_t> ByteBuffer::GetBuffer(std::size_t size) {
    std::vector<std::vector<uint8_t>>& free = buffers_[size];
    if (free.empty()) return std::vector<uint8_t>(size);
    std::vector<uint8_t> bytes = std::move(free.back());
    free.pop_back();
    return bytes;
}

bool ByteBuffer::ReleaseBuffer(std::vector<uint8_t> bytes) {
    const auto free = buffers_.find(bytes.size());
    if (free == buffers_.end()) return false;
    free->second.push_back(std::move(bytes));
    return true;
}

} // namespace game

#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace game {

// Bytes in memory that grow as they are written, with one position for reading and writing. Clearing the
// bytes keeps their memory, so a stream that is used again stops allocating.
struct MemoryStream {
    std::vector<uint8_t> bytes;
    // May lie behind the end: nothing is read there, and writing fills the gap with zeros.
    std::size_t position = 0;

    void moveToEnd() { position = bytes.size(); }
    // Throws when that is before the beginning.
    void moveBack(std::size_t count);

    void write(std::span<const uint8_t> data);
    // How many bytes there were to read.
    std::size_t read(std::span<uint8_t> data);
};

// The bytes from `offset` to `offset + count - 1`. Throws when they are not all there.
std::span<const uint8_t> byteRange(std::span<const uint8_t> buffer, int64_t offset, int64_t count);

} // namespace game

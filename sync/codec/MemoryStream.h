#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace game {

enum class SeekOrigin { Begin, Current, End };

// Bytes in memory that grow as they are written, with one position for reading and writing. Clearing the
// bytes keeps their memory, so a stream that is used again stops allocating.
struct MemoryStream {
    std::vector<uint8_t> bytes;
    std::size_t position =
        0; // may lie behind the end: nothing to read there, and writing fills the gap with 0

    // Throws when that is before the beginning.
    void seek(int64_t offset, SeekOrigin origin);

    void write(std::span<const uint8_t> data);
    // How many bytes there were to read.
    std::size_t read(std::span<uint8_t> data);
};

// The bytes from `offset` to `offset + count - 1`. Throws when they are not all there.
std::span<const uint8_t> byteRange(std::span<const uint8_t> buffer, int64_t offset, int64_t count);

} // namespace game

#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace game {

// Byte arrays that are used again, kept by their size. For one thread at a time.
class ByteBuffer {
public:
    ByteBuffer();

    // An array of that size. One that was used before still holds its old bytes.
    std::vector<uint8_t> GetBuffer(std::size_t size);
    // Keeps the array for the next GetBuffer. False when no array of its size was ever asked for.
    bool ReleaseBuffer(std::vector<uint8_t> bytes);

private:
    std::unordered_map<std::size_t, std::vector<std::vector<uint8_t>>> buffers_;
};

} // namespace game

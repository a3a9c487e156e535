#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <type_traits>
#include <utility>
#include <vector>

namespace game {

// Writes what BinaryReader reads: plain numbers in their full width, the least significant byte first.
class BinaryWriter {
public:
    template <class T>
    requires std::is_arithmetic_v<T>
    void Write(T value) {
        static_assert(std::endian::native == std::endian::little);
        const std::size_t end = bytes_.size();
        bytes_.resize(end + sizeof(T));
        std::memcpy(bytes_.data() + end, &value, sizeof(T));
    }

    // Takes the bytes out.
    std::vector<uint8_t> release() { return std::exchange(bytes_, {}); }

private:
    std::vector<uint8_t> bytes_;
};

} // namespace game

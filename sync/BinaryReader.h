#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <type_traits>

#include "core/generic/Exception.h"

namespace game {

// Reads a file of plain numbers, each in its full width with the least significant byte first:
//
//     const int32_t width = reader.Read<int32_t>();
//
// Reading past the end throws EndOfStreamException.
class BinaryReader {
public:
    // The bytes are not copied: they must outlive the reader.
    explicit BinaryReader(std::span<const uint8_t> bytes) : left_(bytes) {}

    template <class T>
    requires std::is_arithmetic_v<T> T Read() {
        static_assert(std::endian::native == std::endian::little);
        T value;
        std::memcpy(&value, ReadBytes(sizeof(T)).data(), sizeof(T));
        return value;
    }

    // A view of the reader's own bytes.
    std::span<const uint8_t> ReadBytes(std::size_t count) {
        if (left_.size() < count) throw EndOfStreamException();
        const std::span<const uint8_t> bytes = left_.first(count);
        left_ = left_.subspan(count);
        return bytes;
    }

    std::size_t remaining() const { return left_.size(); }

private:
    std::span<const uint8_t> left_;
};

} // namespace game

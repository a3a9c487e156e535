#include "core/ids/Crc16.h"

#include <array>

namespace game {

namespace {

constexpr std::array<uint16_t, 256> makeTable() {
    std::array<uint16_t, 256> table{};
    for (uint32_t i = 0; i < table.size(); ++i) {
        uint32_t value = i;
        for (int bit = 0; bit < 8; ++bit) value = value >> 1 ^ (value & 1 ? Crc16::polynomial : 0);
        table[i] = static_cast<uint16_t>(value);
    }
    return table;
}

constexpr std::array<uint16_t, 256> table = makeTable();

} // namespace

Crc16& Crc16::Compute(std::span<const uint8_t> bytes) {
    for (const uint8_t byte : bytes) Compute(byte);
    return *this;
}

Crc16& Crc16::Compute(int32_t val) {
    for (int shift = 0; shift < 32; shift += 8) Compute(static_cast<uint8_t>(val >> shift));
    return *this;
}

Crc16& Crc16::Compute(uint64_t val) {
    for (int shift = 0; shift < 64; shift += 8) Compute(static_cast<uint8_t>(val >> shift));
    return *this;
}

Crc16& Crc16::Compute(uint8_t val) {
    crc_ = static_cast<uint16_t>(table[(crc_ ^ val) & 0xFF] ^ crc_ >> 8);
    return *this;
}

Crc16& Crc16::Compute(std::string_view val) {
    for (const char byte : val) Compute(static_cast<uint8_t>(byte));
    return *this;
}

} // namespace game

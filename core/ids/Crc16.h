#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace game {

// The CRC-16/ARC of what it is fed: `Crc16().Compute(name).Compute(level).Build()`.
class Crc16 {
public:
    static constexpr uint16_t polynomial = 0xA001;

    Crc16& Compute(std::span<const uint8_t> bytes);
    // All bytes of the number, the lowest first.
    Crc16& Compute(int32_t val);
    Crc16& Compute(uint64_t val);
    Crc16& Compute(uint8_t val);
    Crc16& Compute(std::string_view val);

    uint16_t Build() const { return crc_; }

private:
    uint16_t crc_ = 0;
};

} // namespace game

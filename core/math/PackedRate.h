#pragma once

#include <cmath>
#include <cstdint>

// A part of a whole, from 0 to 1, in steps of 1/65535: what states of party members carry.
namespace game::PackedRate {

// Any rate above 0 is at least one step.
inline uint16_t pack(float rate) {
    const float steps = std::ceil(rate * 65535.0f);
    constexpr float most = 2147483520.0f; // what fits 32 bits
    return std::abs(steps) <= most ? static_cast<uint16_t>(static_cast<int32_t>(steps)) : 0;
}

constexpr float unpack(uint16_t steps) {
    return static_cast<float>(steps) / 65535.0f;
}

} // namespace game::PackedRate

#pragma once

#include <cmath>
#include <cstdint>

#include "core/math/ToInteger.h"

namespace game {

// Numbers from 0 to 1 by place, so a field is the same each time. `what` is what they are for: for each
// purpose they are others.
inline float chance(int32_t x, int32_t z, uint32_t what) {
    uint32_t n = static_cast<uint32_t>(x) * 0x9E3779B1u ^ static_cast<uint32_t>(z) * 0x85EBCA77u ^
                 (what + 1) * 0xC2B2AE3Du;
    n = (n ^ n >> 15) * 0x2C1B3C6Du;
    n = (n ^ n >> 12) * 0x297A2D39u;
    return static_cast<float>((n ^ n >> 15) >> 8) / static_cast<float>(1 << 24);
}

// Chances that change slowly from metre to metre.
inline float drift(float x, float z, uint32_t what) {
    const float fx = std::floor(x), fz = std::floor(z);
    const auto ix = toInteger<int32_t>(fx), iz = toInteger<int32_t>(fz);
    const auto ease = [](float part) { return part * part * (3 - 2 * part); };
    const float px = ease(x - fx), pz = ease(z - fz);
    const float low = chance(ix, iz, what) * (1 - px) + chance(ix + 1, iz, what) * px;
    const float high = chance(ix, iz + 1, what) * (1 - px) + chance(ix + 1, iz + 1, what) * px;
    return low * (1 - pz) + high * pz;
}

} // namespace game

#pragma once

#include <bit>
#include <cmath>
#include <cstdint>
#include <limits>

namespace game {

// The bits of a float; both zeros are 0, and every NaN counts as infinity.
inline int32_t floatHash(float value) {
    if (value == 0) return 0;
    return std::bit_cast<int32_t>(std::isnan(value) ? std::numeric_limits<float>::infinity() : value);
}

} // namespace game

#pragma once

#include <cstdint>

namespace game {

// A set of bits.
struct BitFlag {
    int32_t val = 0;
};

} // namespace game

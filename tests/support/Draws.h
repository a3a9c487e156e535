#pragma once

#include <cstdint>

#include "core/random/MersenneTwister.h"

namespace game {

// The first draw of a generator with this seed is exactly 1: the end of all weights, and above every chance
// but that of 1.
inline constexpr int32_t topDrawSeed = 14784396;

// A generator that has made some draws already.
inline MersenneTwister afterDraws(int32_t count, int32_t seed = 5) {
    MersenneTwister random(seed);
    while (count-- > 0) random.Next();
    return random;
}

// One whose next draw from 0 to 1 is exactly 0, and one where it is exactly 1.
inline MersenneTwister beforeDrawOf0() {
    return afterDraws(141, 7603642);
}
inline MersenneTwister beforeDrawOf1() {
    return afterDraws(745, 10694);
}

} // namespace game

#pragma once

#include "core/random/MersenneTwister.h"

namespace game {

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

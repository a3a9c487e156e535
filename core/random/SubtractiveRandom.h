#pragma once

#include <array>
#include <cstdint>

namespace game {

// Knuth's subtractive generator, for picks that client and servers make from the same seed.
class SubtractiveRandom {
public:
    explicit SubtractiveRandom(int32_t seed);

    // A number from 0 up to maxValue, without maxValue unless it is 0.
    int32_t Next(int32_t maxValue);

private:
    int32_t sample();

    std::array<int32_t, 56> state_{}; // its places count from 1
    int32_t first_ = 0;
    int32_t second_ = 21;
};

} // namespace game

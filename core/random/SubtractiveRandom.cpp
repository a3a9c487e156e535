/*
 * Draws each number as the difference of two of 55 stored ones, modulo INT32_MAX, and stores it
 * back for later draws.
 */
#include "core/random/SubtractiveRandom.h"

#include <cstdlib>
#include <utility>

namespace game {

namespace {

constexpr int32_t modulus = INT32_MAX;

int32_t difference(int32_t a, int32_t b) {
    const int32_t result = a - b;
    return result < 0 ? result + modulus : result;
}

} // namespace

SubtractiveRandom::SubtractiveRandom(int32_t seed) {
    // INT32_MIN has no positive counterpart in 32 bits. Seeds 5 and -5 give the same sequence.
    int32_t last = 161803398 - (seed == INT32_MIN ? INT32_MAX : std::abs(seed));
    int32_t next = 1;
    state_[55] = last;
    for (int32_t i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so the steps 21, 42, 8 and so on reach each place from 1 to
        // 54 once.
        int32_t& place = state_[21 * i % 55];
        place = next;
        next = difference(last, next);
        last = place;
    }
    for (int round = 0; round < 4; ++round) {
        for (int32_t i = 1; i <= 55; ++i) state_[i] = difference(state_[i], state_[1 + (i + 30) % 55]);
    }
}

int32_t SubtractiveRandom::Next(int32_t maxValue) {
    return static_cast<int32_t>(static_cast<double>(sample()) / modulus * maxValue);
}

// The next number, from 0 up to the modulus, without it.
int32_t SubtractiveRandom::sample() {
    first_ = first_ % 55 + 1;
    second_ = second_ % 55 + 1;
    int32_t& place = state_[first_];
    place = difference(place, state_[second_]);
    // The modulus itself would let Next return maxValue.
    if (place == modulus) --place;
    return place;
}

} // namespace game

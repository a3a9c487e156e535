/*
 * Seeds and advances a Mersenne Twister and shapes its outputs into ranges. Seeding fills the
 * state and sets next_ to its end, so an ordinary first draw calls regenerate, which renews all
 * words at once; getInt and getFloat set next_ from their argument instead. Shared sequences
 * depend on the exact arithmetic and on the number and order of outputs taken.
 */
#include "core/random/MersenneTwister.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <random>
#include <vector>

#include "core/generic/Exception.h"
#include "core/math/ToInteger.h"

namespace game {

thread_local MersenneTwister MersenneTwister::instance = seededBySystem();

MersenneTwister MersenneTwister::seededBySystem() {
    std::random_device system;
    std::array<int32_t, 8> seed;
    for (int32_t& number : seed) number = static_cast<int32_t>(system());
    return MersenneTwister(seed);
}

void MersenneTwister::Initialize() {
    using namespace std::chrono;
    const auto now = duration_cast<milliseconds>(system_clock::now().time_since_epoch());
    // Only the part within the second counts: 12345 ms gives the seed 345.
    Initialize(static_cast<int32_t>(now.count() % 1000));
}

void MersenneTwister::Initialize(std::span<const int32_t> init) {
    init_by_array(std::vector<uint32_t>(init.begin(), init.end()));
}

void MersenneTwister::init_genrand(uint32_t seed) {
    seed_ = seed;
    state_[0] = seed;
    for (uint32_t i = 1; i < stateSize; ++i) {
        state_[i] = 1812433253 * (state_[i - 1] ^ state_[i - 1] >> 30) + i;
    }
    next_ = stateSize;
}

void MersenneTwister::init_by_array(std::span<const uint32_t> key) {
    if (key.empty()) throw ArgumentException("A random generator needs at least one number as its seed");
    init_genrand(19650218);
    uint32_t i = 1;
    const auto mixed = [&](uint32_t multiplier) {
        return state_[i] ^ (state_[i - 1] ^ state_[i - 1] >> 30) * multiplier;
    };
    const auto advance = [&] {
        if (++i < stateSize) return;
        // Word 0 has no predecessor to mix with, so it takes over the last word before the pass
        // starts again at 1.
        state_[0] = state_[stateSize - 1];
        i = 1;
    };
    for (std::size_t round = 0; round < std::max<std::size_t>(stateSize, key.size()); ++round) {
        const uint32_t j = static_cast<uint32_t>(round % key.size());
        state_[i] = mixed(1664525) + key[j] + j;
        advance();
    }
    for (uint32_t round = 1; round < stateSize; ++round) {
        state_[i] = mixed(1566083941) - i;
        advance();
    }
    // One set bit guarantees that the state is not all zeros, which the generator could never
    // leave.
    state_[0] = 0x80000000;
}

void MersenneTwister::regenerate() {
    constexpr uint32_t M = 397;
    constexpr uint32_t MATRIX_A = 0x9908B0DF;
    constexpr uint32_t UPPER_MASK = 0x80000000;
    constexpr uint32_t LOWER_MASK = 0x7FFFFFFF;
    const auto twist = [this](uint32_t k, uint32_t next, uint32_t far) {
        const uint32_t y = (state_[k] & UPPER_MASK) | (state_[next] & LOWER_MASK);
        state_[k] = state_[far] ^ y >> 1 ^ (y & 1 ? MATRIX_A : 0);
    };
    uint32_t k = 0;
    for (; k < stateSize - M; ++k) twist(k, k + 1, k + M);
    // From here the far word is one already renewed in this pass: k = 227 reads word 0. So the
    // words must be renewed in rising order.
    for (; k < stateSize - 1; ++k) twist(k, k + 1, k + M - stateSize);
    twist(k, 0, M - 1);
    next_ = 0;
}

int32_t MersenneTwister::Next(int32_t minValue, int32_t maxValue) {
    const double low = std::min(minValue, maxValue);
    const double high = std::max(minValue, maxValue);
    // Floor and not a bare cast, which rounds towards zero: bounds -2 and 2 with a draw of 0.3
    // give -0.8, so -1 and not 0.
    return static_cast<int32_t>(std::floor(low + genrand_real2() * (high - low)));
}

int64_t MersenneTwister::Next(int64_t minValue, int64_t maxValue) {
    const auto [low, high] = std::minmax(minValue, maxValue);
    const auto range = static_cast<double>(static_cast<uint64_t>(high) - static_cast<uint64_t>(low));
    return toInteger<int64_t>(std::floor(static_cast<double>(low) + genrand_real2() * range));
}

float MersenneTwister::Next(float minValue, float maxValue) {
    const auto [low, high] = std::minmax(minValue, maxValue);
    return static_cast<float>(low + genrand_real2() * (high - low));
}

double MersenneTwister::genrand_res53() {
    // Takes 27 bits from the first output and 26 from the second; separate statements fix which is
    // drawn first.
    const uint32_t high = genrand_int32() >> 5;
    const uint32_t low = genrand_int32() >> 6;
    return (high * 67108864.0 + low) * (1.0 / 9007199254740992.0);
}

int32_t MersenneTwister::getInt(int32_t v) {
    moveTo(v);
    return Next();
}

float MersenneTwister::getFloat(int32_t v) {
    moveTo(v);
    return NextFloat();
}

void MersenneTwister::moveTo(int32_t v) {
    // Negated unsigned, so the lowest int32 has a magnitude too. v and -v share a place, as do
    // magnitudes 622 apart: 5, -5 and 627 all lead to word 5.
    const uint32_t magnitude = v < 0 ? 0 - static_cast<uint32_t>(v) : static_cast<uint32_t>(v);
    next_ = magnitude % 622;
}

} // namespace game

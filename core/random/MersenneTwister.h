#pragma once

#include <array>
#include <cstdint>
#include <span>

namespace game {

// The random numbers of the whole system: the published MT19937 generator, and draws whose exact arithmetic
// client and servers share. The same seed gives the same numbers everywhere.
//
// Every draw takes one output of the generator, except Next53BitRes, which takes two. Bounds may come in
// either order; the lower one can be drawn, the upper one cannot unless both are equal.
class MersenneTwister {
public:
    static constexpr int32_t MaxRandomInt = 0x7FFFFFFF;

    // The calling thread's own generator, for draws that nobody has to repeat.
    static thread_local MersenneTwister instance;
    static int32_t Range(int32_t min, int32_t max) { return instance.Next(min, max); }

    // Seeded by the system, so that nobody can tell what it draws: for what players pay for.
    static MersenneTwister seededBySystem();
    // Seeded from the clock: one of 1000 seeds.
    MersenneTwister() { Initialize(); }
    explicit MersenneTwister(int32_t seed) { Initialize(seed); }
    explicit MersenneTwister(std::span<const int32_t> init) { Initialize(init); }

    void Initialize();
    void Initialize(int32_t seed) { init_genrand(static_cast<uint32_t>(seed)); }
    // An empty list throws.
    void Initialize(std::span<const int32_t> init);

    // The seed as last given; 19650218 when the generator was seeded by a list.
    uint32_t Seed() const { return seed_; }

    int32_t Next() { return static_cast<int32_t>(genrand_int32() >> 1); }
    int32_t Next(int32_t maxValue) { return Next(0, maxValue); }
    int32_t Next(int32_t minValue, int32_t maxValue);
    int64_t Next(int64_t minValue, int64_t maxValue);
    float Next(float minValue, float maxValue);

    // From 0 to 1. Rounding to a float can give 1 even where a double stays below.
    float NextFloat() { return static_cast<float>(genrand_real2()); }
    // Whether a chance from 0 to 1 hits. 1 is certain.
    bool hits(float chance) { return NextFloat() < chance || chance >= 1; }
    float NextFloat(bool includeOne) { return static_cast<float>(NextDouble(includeOne)); }
    float NextFloatPositive() { return static_cast<float>(genrand_real3()); }
    double NextDouble() { return genrand_real2(); }
    double NextDouble(bool includeOne) { return includeOne ? genrand_real1() : genrand_real2(); }
    double NextDoublePositive() { return genrand_real3(); }
    double Next53BitRes() { return genrand_res53(); }

    // Values that belong to a number: the same v gives the same value until the generator has used up its
    // state. They move the generator, whose next draws go on from there.
    int32_t getInt(int32_t v);
    float getFloat(int32_t v);

    // The generator's outputs under their published names.
    uint32_t genrand_int32() {
        if (next_ >= stateSize) regenerate();
        uint32_t y = state_[next_++];
        y ^= y >> 11;
        y ^= (y << 7) & 0x9D2C5680;
        y ^= (y << 15) & 0xEFC60000;
        return y ^ y >> 18;
    }
    int32_t genrand_int31() { return Next(); }
    double genrand_real1() { return genrand_int32() * (1.0 / 4294967295.0); }         // [0, 1]
    double genrand_real2() { return genrand_int32() * (1.0 / 4294967296.0); }         // [0, 1)
    double genrand_real3() { return (genrand_int32() + 0.5) * (1.0 / 4294967296.0); } // (0, 1)
    double genrand_res53();                                                           // [0, 1), 53 bits

    void init_genrand(uint32_t seed);
    void init_by_array(std::span<const uint32_t> key);

private:
    static constexpr uint32_t stateSize = 624;

    void regenerate();
    void moveTo(int32_t v);

    std::array<uint32_t, stateSize> state_;
    uint32_t next_; // the word of the state that the next output is made of
    uint32_t seed_;
};

} // namespace game

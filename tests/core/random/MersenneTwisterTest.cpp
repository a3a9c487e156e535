/*
 * Holds the random generator to fixed sequences, so that a seed gives the same draws on each
 * platform. Raw output is compared with std::mt19937, and derived draws with literal values that
 * depend on how many outputs were taken before them. The shared instance is tested through
 * threads: each has a generator of its own, which seeding or drawing in another thread leaves
 * alone.
 */
#include "core/random/MersenneTwister.h"

#include <gtest/gtest.h>

#include <array>
#include <random>
#include <set>
#include <thread>

#include "core/generic/Exception.h"
#include "tests/support/Draws.h"

namespace game {
namespace {

TEST(MersenneTwister, GivesTheReferenceOutput) {
    for (const int32_t seed : {5489, 0, -1}) {
        MersenneTwister random(seed);
        std::mt19937 reference(static_cast<uint32_t>(seed));
        // The generator works on blocks of 624 words, so 2000 draws pass through several refills
        // and not just the first block.
        for (int i = 0; i < 2000; ++i) ASSERT_EQ(random.genrand_int32(), reference()) << seed << " " << i;
        EXPECT_EQ(random.Seed(), static_cast<uint32_t>(seed));
    }

    // The list and the output that were published with the algorithm.
    MersenneTwister random(std::array{0x123, 0x234, 0x345, 0x456});
    for (const uint32_t expected : {1067595299u, 955945823u, 477289528u, 4107218783u, 4228976476u}) {
        EXPECT_EQ(random.genrand_int32(), expected);
    }
    EXPECT_EQ(random.Seed(), 19650218u);
    EXPECT_THROW(random.Initialize(std::span<const int32_t>()), ArgumentException);
}

TEST(MersenneTwister, EachKindOfDrawHasItsExactArithmetic) {
    // One generator serves all lines below, so their order counts. A draw that took one output
    // more or less would shift each later value, down to the raw output at the end.
    MersenneTwister random(42);
    EXPECT_EQ(random.Next(), 804318771);
    EXPECT_EQ(random.Next(100, -100), 59);
    EXPECT_EQ(random.Next(3, 10), 9);
    EXPECT_EQ(random.Next(int64_t{-5'000'000'000}, int64_t{5'000'000'000}), -3'165'652'124);
    EXPECT_EQ(random.Next(40.1f, -40.3f), 0x1.28d642p+4f);
    EXPECT_EQ(random.NextFloat(), 0x1.8f33a8p-1f);
    EXPECT_EQ(random.NextFloat(true), 0x1.32835ep-1f);
    EXPECT_EQ(random.NextFloatPositive(), 0x1.319658p-1f);
    EXPECT_EQ(random.NextDouble(), 0x1.3f86b33p-3);
    EXPECT_EQ(random.NextDouble(true), 0x1.c88861e5c8886p-2);
    EXPECT_EQ(random.NextDoublePositive(), 0x1.3f7a0e94p-3);
    EXPECT_EQ(random.Next53BitRes(), 0x1.997f4c1dbd228p-4);
    EXPECT_EQ(random.genrand_int32(), 1972458954u);
}

TEST(MersenneTwister, RangesHoldTheirLowerBoundOnly) {
    MersenneTwister random(7);
    std::set<int32_t> drawn;
    // The bounds come in reverse order and are swapped: 3 can be drawn, 7 cannot.
    for (int i = 0; i < 200; ++i) drawn.insert(random.Next(7, 3));
    EXPECT_EQ(drawn, (std::set{3, 4, 5, 6}));
    EXPECT_EQ(random.Next(5, 5), 5);
    EXPECT_EQ(random.Next(0), 0);
    // This range is 4294967294 wide, which does not fit into int32_t.
    for (int i = 0; i < 50; ++i) EXPECT_LT(random.Next(INT32_MIN, INT32_MAX - 1), INT32_MAX - 1);
}

TEST(MersenneTwister, ValuesOfANumberStayWhileTheStateDoes) {
    MersenneTwister random(0);
    for (const int32_t v : {5, -5, 627}) EXPECT_EQ(random.getInt(v), 1172869462) << v;
    EXPECT_EQ(random.genrand_int32(), 1292321498u);
    // 1172869462 / 2^31 is about 0.54616, the float expected here, so the draw in between has not
    // changed what 5 gives.
    EXPECT_EQ(random.getFloat(5), 0x1.17a246p-1f);
    EXPECT_EQ(random.getInt(INT32_MIN), 1666894965);
}

// The clock gives 1000 sequences, which players could learn to tell apart.
TEST(MersenneTwister, NobodyCanForetellWhatAThreadDraws) {
    std::set<uint32_t> known;
    for (int32_t seed = 0; seed < 1000; ++seed) known.insert(MersenneTwister(seed).genrand_int32());
    for (int i = 0; i < 8; ++i) {
        // Each thread is joined before the next starts, so the set needs no lock. Inserting into
        // it also shows that no two threads begin alike.
        std::thread([&] {
            EXPECT_TRUE(known.insert(MersenneTwister::instance.genrand_int32()).second);
        }).join();
    }
}

TEST(MersenneTwister, ACertainChanceAlwaysHits) {
    MersenneTwister random(topDrawSeed);
    EXPECT_EQ(random.NextFloat(), 1);
    // The top draw is exactly 1, so a chance of 1 must hit even then, while 0.99 misses. Each case
    // seeds again because a draw moves the generator on.
    for (const auto& [chance, hits] : {std::pair(1.0f, true), {1.5f, true}, {0.99f, false}}) {
        random.Initialize(topDrawSeed);
        EXPECT_EQ(random.hits(chance), hits) << chance;
    }
    EXPECT_FALSE(random.hits(0));
}

TEST(MersenneTwister, ParallelThreadsDrawFromTheirOwn) {
    MersenneTwister::instance.Initialize(1);
    std::thread other([] {
        MersenneTwister::instance.Initialize(2);
        for (int i = 0; i < 1000; ++i) MersenneTwister::Range(0, 10);
    });
    for (int i = 0; i < 999; ++i) MersenneTwister::Range(0, 10);
    other.join();
    std::mt19937 reference(1);
    reference.discard(999);
    // Holds only if each Range call takes one output: after 999 of them the next is the 1000th of
    // seed 1, whatever the other thread did.
    EXPECT_EQ(MersenneTwister::instance.genrand_int32(), reference());
}

} // namespace
} // namespace game

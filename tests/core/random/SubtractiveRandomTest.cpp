/*
 * Fixes the first five draws below 1000 for two seeds. The sign of a seed does not count, and
 * INT32_MIN, which has no positive counterpart in 32 bits, acts as INT32_MAX.
 */
#include "core/random/SubtractiveRandom.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(SubtractiveRandom, GivesThePublishedNumbers) {
    const auto draw5 = [](int32_t seed) {
        SubtractiveRandom random(seed);
        std::vector<int32_t> drawn(5);
        for (int32_t& number : drawn) number = random.Next(1000);
        return drawn;
    };
    EXPECT_THAT(draw5(0), testing::ElementsAre(726, 817, 768, 558, 206));
    EXPECT_THAT(draw5(7), testing::ElementsAre(383, 871, 660, 52, 366));
    EXPECT_EQ(draw5(-7), draw5(7));
    EXPECT_EQ(draw5(INT32_MIN), draw5(INT32_MAX));
}

} // namespace
} // namespace game

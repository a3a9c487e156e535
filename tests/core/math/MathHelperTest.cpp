/*
 * Pins the edge cases of the number helpers: empty lists, NaN, limits that are exceeded, a total
 * of zero and the spread of the random numbers.
 */
#include "core/math/MathHelper.h"

#include <gtest/gtest.h>

#include <vector>

namespace game {
namespace {

using namespace MathHelper;

TEST(MathHelper, MinimaAndMaximaOfLists) {
    const float nan = std::nanf("");
    EXPECT_EQ(Min(std::span<const float>()), 0);
    EXPECT_EQ(Min(std::vector{3.0f, -2.0f, 5.0f}), -2);
    // Neither NaN nor negative infinity is greater than the lowest finite number, so that is what
    // remains.
    EXPECT_EQ(Max(std::vector{NegativeInfinity, nan}), std::numeric_limits<float>::lowest());
    EXPECT_EQ(Max(std::vector{nan, 2.0f}), 2);
    EXPECT_EQ(Max(std::span<const int32_t>()), std::numeric_limits<int32_t>::min());
    EXPECT_EQ(Max(3, 7), 7);
}

TEST(MathHelper, Clamps) {
    EXPECT_EQ(ClampAngle(-400, -720, 720), -40);
    // Whole turns come off before the limits apply: 400 - 360 = 40, which is within 0 to 90.
    EXPECT_EQ(ClampAngle(400, 0, 90), 40);
    EXPECT_EQ(Increase(250, 10, 255), 255);
    EXPECT_EQ(Increase(uint8_t{250}, 10, 255), 255); // does not wrap around
    EXPECT_EQ(CalcRate(5, 0), 1);
    EXPECT_EQ(CalcRate(-3, 10), 0);
    EXPECT_EQ(CalcRate(30, 10), 1);
    EXPECT_EQ(Lerp(10, 20, 3), 20);
    // A difference of exactly the tolerance no longer counts as close.
    EXPECT_FALSE(Approximately(1, 1.5f, 0.5f));
}

TEST(MathHelper, CountsTheDecimalPlacesToTheFirstDigit) {
    // 0.0012 has its first digit in the third place. Negative numbers, those from 1 up, infinity
    // and NaN give 0.
    const std::pair<float, int> cases[] = {
        {0.05f, 2}, {0.1f, 1}, {0.01f, 2}, {0.0012f, 3}, {0.001f, 3},   {0.999f, 1},       {1, 0},
        {-0.5f, 0}, {0, 0},    {1e10f, 0}, {1e-44f, 44}, {Infinity, 0}, {std::nanf(""), 0}};
    for (const auto& [number, places] : cases) EXPECT_EQ(getDecimalPointPlaces(number), places) << number;
}

TEST(MathHelper, RandomNumbersFillTheRange) {
    double lowest = 1, highest = 0;
    for (int i = 0; i < 1000; ++i) {
        const double value = random();
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
    }
    EXPECT_GE(lowest, 0);
    // The chance that a thousand even draws all miss the lowest tenth is 0.9^1000, about 1e-46.
    EXPECT_LT(lowest, 0.1);
    EXPECT_GT(highest, 0.9);
    EXPECT_LT(highest, 1);
}

} // namespace
} // namespace game

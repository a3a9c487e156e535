/*
 * Checks that converting a floating-point number gives a defined result for every input tried,
 * where a plain cast in C++ would be undefined once the value does not fit.
 */
#include "core/math/ToInteger.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace game {
namespace {

TEST(ToInteger, CutsTowardsZeroAndDefinesWhatDoesNotFit) {
    constexpr int32_t smallest = std::numeric_limits<int32_t>::min();
    constexpr int64_t smallest64 = std::numeric_limits<int64_t>::min();
    constexpr double infinity = std::numeric_limits<double>::infinity();

    EXPECT_EQ(toInteger<int32_t>(-1.9), -1);
    EXPECT_EQ(toInteger<int32_t>(2147483647.9), 2147483647);
    // Cutting comes before the range check, so this still fits.
    EXPECT_EQ(toInteger<int32_t>(-2147483648.5), smallest);
    for (const double value : {2147483648.0, -1e10, infinity, -infinity, std::nan("")}) {
        EXPECT_EQ(toInteger<int32_t>(value), smallest) << value;
    }

    EXPECT_EQ(toInteger<int64_t>(-1e15), -1'000'000'000'000'000);
    for (const double value : {0x1p63, -1e30, std::nan("")}) {
        EXPECT_EQ(toInteger<int64_t>(value), smallest64) << value;
    }

    EXPECT_EQ(toInteger<uint32_t>(4294967295.0), 4294967295u);
    // Unsigned targets wrap around instead: -1 becomes the largest value, and 257.5 in 8 bits
    // gives 257 - 256 = 1.
    EXPECT_EQ(toInteger<uint32_t>(-1.0), 4294967295u);
    EXPECT_EQ(toInteger<uint32_t>(infinity), 0u);
    EXPECT_EQ(toInteger<uint8_t>(257.5), 1);
}

} // namespace
} // namespace game

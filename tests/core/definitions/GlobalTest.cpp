/*
 * Checks tests on flag bits: checkType needs all the bits asked for, checkTypeOr one.
 */
#include "core/definitions/Global.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Global, ComparesFlags) {
    EXPECT_TRUE(Global::checkType(6, 2));
    EXPECT_FALSE(Global::checkType(4, 6));
    EXPECT_TRUE(Global::checkTypeOr(4, 6));

    // The sign bit is the only one shared, and only isFlagSet counts it.
    constexpr int32_t sign = std::numeric_limits<int32_t>::min();
    EXPECT_FALSE(Global::checkTypeOr(sign | 1, sign | 2));
    EXPECT_TRUE(Global::isFlagSet(sign | 1, sign | 2));
}

} // namespace
} // namespace game

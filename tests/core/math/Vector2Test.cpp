/*
 * Checks the two-dimensional vector: its conversions, which drop z or set it to 0, its arithmetic
 * by component, and its angles and steps. Exact comparison is used wherever the result can be
 * represented.
 */
#include "core/math/Vector2.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

TEST(Vector2, ConvertsToAndFromVector3) {
    const Vector2 flat = Vector3{1, 2, 3};
    EXPECT_TRUE(flat.Equals({1, 2}));
    const Vector3 raised = flat;
    EXPECT_TRUE(raised.Equals({1, 2, 0}));
}

TEST(Vector2, ComputesByComponent) {
    EXPECT_TRUE((Vector2{6, 8} * Vector2{2, 3} / Vector2{4, 4}).Equals({3, 6}));
    EXPECT_TRUE(Vector2::Perpendicular({1, 2}).Equals({-2, 1}));
    EXPECT_TRUE((Vector2{3, 4}.normalized().Equals({0.6f, 0.8f})));
    // The bits of y enter shifted left by two: 0x3F800000 becomes 0xFE000000.
    EXPECT_EQ((Vector2{1, 1}.GetHashCode()), static_cast<int32_t>(0x3F800000u ^ 0xFE000000u));
    EXPECT_EQ((Vector2{1, -0.04f}.ToString()), "(1.0, 0.0)");
    EXPECT_THROW((Vector2{1, 2}[2]), ArgumentException);
}

TEST(Vector2, AngleOfVeryLongVectors) {
    // The product of their squared lengths is beyond single precision.
    EXPECT_FLOAT_EQ(Vector2::Angle({1e10f, 0}, {1e10f, 1e10f}), 45);
    EXPECT_EQ(Vector2::Angle({1, 0}, {0, 0}), 0);
}

TEST(Vector2, NegativeStepsLeadAway) {
    // The direction is {0.6, 0.8}, so -10 leads to {-6, -8}. Already at the target there is no
    // direction, and the point stays.
    EXPECT_TRUE(Vector2::MoveTowards({0, 0}, {3, 4}, -10).Equals({-6, -8}));
    EXPECT_TRUE(Vector2::MoveTowards({0, 0}, {3, 4}, 10).Equals({3, 4}));
    EXPECT_TRUE(Vector2::MoveTowards({3, 4}, {3, 4}, -10).Equals({3, 4}));
}

} // namespace
} // namespace game

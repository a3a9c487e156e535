/*
 * Checks the three-dimensional vector down to single bits where it matters. Two kinds of equality
 * run through the tests: == and EXPECT_EQ allow a small tolerance, Equals demands the same values.
 * Many cases hand in zero, NaN or infinity, for which the vector has fixed answers instead of
 * passing NaN on. The tests of steps and damping also cover what happens on reaching the target.
 */
#include "core/math/Vector3.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

const float nan = std::nanf("");

TEST(Vector3, EqualWithinATolerance) {
    const Vector3 v{1, 2, 3};
    EXPECT_TRUE(v == (Vector3{1.000001f, 2, 3}));
    // Off by 0.000001 still counts as equal, off by 0.0001 does not.
    EXPECT_FALSE(v == (Vector3{1.0001f, 2, 3}));
    EXPECT_FALSE((Vector3{nan, 0, 0} == Vector3{nan, 0, 0}));

    EXPECT_FALSE(v.Equals({1.000001f, 2, 3}));
    EXPECT_TRUE((Vector3{0, 1, 2}.Equals({-0.0f, 1, 2})));
    EXPECT_FALSE((Vector3{nan, 0, 0}.Equals({nan, 0, 0})));
}

TEST(Vector3, HashesTheBitsOfItsComponents) {
    EXPECT_EQ((Vector3{1, 0, 0}.GetHashCode()), 0x3F800000);
    // -0 hashes like 0, as the two are equal. y is shifted left by two and z right by two with its
    // sign kept: 0xBF800000 becomes 0xEFE00000.
    EXPECT_EQ((Vector3{-0.0f, 1, -1}.GetHashCode()), static_cast<int32_t>(0xFE000000u ^ 0xEFE00000u));
    // The sign of a NaN does not reach the hash.
    EXPECT_EQ((Vector3{-nan, 0, 0}.GetHashCode()), 0x7F800000);
}

TEST(Vector3, ReachesItsComponentsByIndex) {
    Vector3 v{1, 2, 3};
    v[2] = 5;
    EXPECT_EQ(v.z, 5);
    EXPECT_EQ(std::as_const(v)[1], 2);
    EXPECT_THROW(v[3] = 7, ArgumentException);
    EXPECT_THROW(std::as_const(v)[-1], ArgumentException);
}

TEST(Vector3, NormalizesOnlyWhatHasALength) {
    // A length of 0.000005 is too small to divide by, and the result is zero rather than a
    // direction made of rounding errors.
    EXPECT_TRUE((Vector3{0.000005f, 0, 0}.GetNormalized().Equals(Vector3::zero)));
    EXPECT_TRUE((Vector3{nan, 1, 0}.GetNormalized().Equals(Vector3::zero)));
    Vector3 v{0, 3, 4};
    v.Normalize();
    EXPECT_TRUE(v.Equals({0, 0.6f, 0.8f}));
}

TEST(Vector3, SumsProductsInDouble) {
    // In single precision the small products would be lost beside the large ones.
    EXPECT_EQ(Vector3::Dot({10000, 1, -10000}, {10000, 1, 10000}), 1);
    // 4097 * 4097 - 4096 * 4098 = 16785409 - 16785408. Above 2^24 single precision holds only even
    // integers, so the 1 would be lost.
    EXPECT_EQ(Vector3::Cross({4097, 4096, 0}, {4098, 4097, 0}).z, 1);
}

TEST(Vector3, Angles) {
    const Vector3 right = Vector3::right, up = Vector3::up, forward = Vector3::forward;
    EXPECT_EQ(Vector3::Angle(right, Vector3::zero), 0);
    EXPECT_EQ(Vector3::Angle(right, Vector3::left), 180);
    EXPECT_EQ(Vector3::Angle(right, up * 3), 90);
    EXPECT_EQ(Vector3::SignedAngle(right, forward, up), -90);
    EXPECT_EQ(Vector3::SignedAngle(forward, right, up), 90);
    // The turn is about up, which is perpendicular to the given axis. That leaves it without a
    // sign, and the result is 0 although the vectors are 90 degrees apart.
    EXPECT_EQ(Vector3::SignedAngle(right, forward, right), 0);
    EXPECT_FLOAT_EQ(Vector3::AngleBetween(right, up), 1.5707964f);
}

TEST(Vector3, SplitsAlongADirection) {
    const Vector3 v{1, 2, 3};
    EXPECT_TRUE(Vector3::Project(v, {0, 2, 0}).Equals({0, 2, 0}));
    EXPECT_TRUE(Vector3::ProjectOnPlane(v, {0, 2, 0}).Equals({1, 0, 3}));
    EXPECT_TRUE(Vector3::Exclude({0, 2, 0}, v).Equals({1, 0, 3}));
    // A zero direction takes nothing out of the vector: the projection is zero and the remainder
    // is the whole vector.
    EXPECT_TRUE(Vector3::Project(v, Vector3::zero).Equals(Vector3::zero));
    EXPECT_TRUE(Vector3::ProjectOnPlane(v, Vector3::zero).Equals(v));
    EXPECT_TRUE(Vector3::Reflect(v, Vector3::up).Equals({1, -2, 3}));
}

TEST(Vector3, StepsTowardsATarget) {
    const Vector3 target{3, 4, 0};
    EXPECT_TRUE(Vector3::MoveTowards(Vector3::zero, target, 2.5f).Equals({1.5f, 2, 0}));
    EXPECT_TRUE(Vector3::MoveTowards(Vector3::zero, target, 6).Equals(target));
    // A negative step at least as long as the distance of 5 still lands on the target; only a
    // shorter one leads away from it. Vector2 behaves differently here.
    EXPECT_TRUE(Vector3::MoveTowards(Vector3::zero, target, -10).Equals(target));
    EXPECT_TRUE(Vector3::MoveTowards(Vector3::zero, target, -2.5f).Equals({-1.5f, -2, 0}));

    EXPECT_TRUE(Vector3::ClampMagnitude(target, 10).Equals(target));
    EXPECT_TRUE(Vector3::ClampMagnitude(target, 2.5f).Equals({1.5f, 2, 0}));

    EXPECT_TRUE(Vector3::Lerp({1, 1, 1}, target, 2).Equals(target));
    // Twice the way: 1 + 2 * 2 = 5, 1 + 2 * 3 = 7 and 1 - 2 = -1.
    EXPECT_TRUE(Vector3::LerpUnclamped({1, 1, 1}, target, 2).Equals({5, 7, -1}));

    // The angle is 30 degrees in radians and the length may grow by 1, from 2 to 3: 3 * sin(30°) =
    // 1.5 and 3 * cos(30°) = 2.598.
    EXPECT_EQ(Vector3::RotateTowards({0, 0, 2}, {4, 0, 0}, 0.5235988f, 1), (Vector3{1.5f, 0, 2.5980762f}));
    EXPECT_EQ(Vector3::RotateTowards({0, 0, 2}, {4, 0, 0}, 3, 9), (Vector3{4, 0, 0}));
    // Direction and length are blended separately: 45 degrees at length (1 + 3) / 2 = 2.
    EXPECT_EQ(Vector3::Slerp({0, 0, 1}, {3, 0, 0}, 0.5f), (Vector3{1.4142135f, 0, 1.4142135f}));
}

TEST(Vector3, MinimumAndMaximum) {
    const float infinity = std::numeric_limits<float>::infinity();
    EXPECT_TRUE(Vector3::Min({1, 5, -infinity}, {2, 4, -infinity}).Equals({1, 4, -infinity}));
    // NaN loses against any number, and where both sides are negative infinity the lowest finite
    // number remains.
    EXPECT_TRUE(Vector3::Max({1, nan, -infinity}, {2, 4, -infinity})
                    .Equals({2, 4, std::numeric_limits<float>::lowest()}));
}

TEST(Vector3, SmoothDampFollowsToTheLastBit) {
    const Vector3 target{10, 5, -1};
    // Runs three frames, feeding the position and velocity of each into the next. The caller's
    // velocity is changed along the way, so each run needs its own, starting at zero.
    const auto thirdFrame = [&](float maxSpeed, Vector3& velocity) {
        Vector3 position;
        for (int frame = 0; frame < 3; ++frame) {
            position = Vector3::SmoothDamp(position, target, velocity, 0.3f, maxSpeed, 0.02f);
        }
        return position;
    };
    Vector3 fast, slow;
    // Exact comparison: merely reordering the arithmetic can change the last bit and fail here.
    EXPECT_TRUE(thirdFrame(1000, fast).Equals({0.610413551f, 0.305206776f, -0.0610413551f}));
    EXPECT_TRUE(fast.Equals({17.8849258f, 8.94246292f, -1.78849256f}));
    EXPECT_TRUE(thirdFrame(5, slow).Equals({0.0821129084f, 0.0410564542f, -0.00821126997f}));
}

TEST(Vector3, SmoothDampStopsAtTheTarget) {
    const Vector3 target{10, 0, 0};
    Vector3 velocity;
    EXPECT_TRUE(Vector3::SmoothDamp(target, target, velocity, 0.3f, 100, 0.02f).Equals(target));
    EXPECT_TRUE(velocity.Equals(Vector3::zero));

    // At this speed a frame would carry the point far past the target, so it is put on the target
    // and the velocity cleared.
    velocity = {5000, 0, 0};
    EXPECT_TRUE(Vector3::SmoothDamp({9, 0, 0}, target, velocity, 0.3f, 100, 0.02f).Equals(target));
    EXPECT_TRUE(velocity.Equals(Vector3::zero));
}

TEST(Vector3, OrthoNormalizeAlsoHelpsParallelVectors) {
    // The second tangent is parallel to the normal and the third is zero. Neither leaves anything
    // once the normal's share is removed, so a perpendicular has to be found another way. The
    // tangent is a copy because the call changes it in place.
    for (Vector3 tangent : {Vector3{3, 4, 0}, Vector3{0, 2, 0}, Vector3::zero}) {
        Vector3 normal{0, 2, 0}, binormal{0, 0, -7};
        Vector3::OrthoNormalize(normal, tangent, binormal);
        EXPECT_TRUE(normal.Equals(Vector3::up));
        EXPECT_EQ(tangent.magnitude(), 1);
        EXPECT_EQ(binormal.magnitude(), 1);
        EXPECT_EQ(Vector3::Dot(normal, tangent), 0);
        EXPECT_EQ(Vector3::Dot(normal, binormal), 0);
        EXPECT_EQ(Vector3::Dot(tangent, binormal), 0);
    }
}

TEST(Vector3, Texts) {
    EXPECT_EQ((Vector3{1.24f, -2, 0.06f}.ToString()), "(1.2, -2.0, 0.1)");
    EXPECT_EQ((Vector3{1.24f, -2, 0.06f}.ToString("F2")), "(1.24, -2.00, 0.06)");
}

} // namespace
} // namespace game

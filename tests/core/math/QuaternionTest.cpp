/*
 * Checks rotations by what they do to points, since a quaternion and its negation turn alike
 * though their components differ. Products apply the right factor first, and the Euler tests build
 * on that order. The later tests cover the cases without a unique answer: zero lengths, opposite
 * directions, looking straight up or down. Angles are in degrees, except where a test passes
 * radians.
 */
#include "core/math/Quaternion.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

// Half the angle goes in: the sine and cosine of 45 degrees make a turn of 90 about up.
const Quaternion quarterAboutUp{0, 0.70710678f, 0, 0.70710678f};

// Checks that both turn a point alike.
void expectSameRotation(const Quaternion& a, const Quaternion& b) {
    // The angle can only be checked coarsely: one float below 1, an arc cosine already reads as a
    // turn of 0.04 degrees. The turned point makes the finer check.
    EXPECT_LT(Quaternion::Angle(a, b), 0.1f) << a.ToString("F4") << " and " << b.ToString("F4");
    EXPECT_LT(Vector3::Distance(a * Vector3{1, 2, 3}, b * Vector3{1, 2, 3}), 1e-5f)
        << a.ToString("F4") << " and " << b.ToString("F4");
}

TEST(Quaternion, RotatesPoints) {
    EXPECT_TRUE((Quaternion::identity * Vector3{1, 2, 3}).Equals({1, 2, 3}));
    EXPECT_EQ(quarterAboutUp * Vector3::forward, Vector3::right);
    // First about forward, then about up.
    const Quaternion both = quarterAboutUp * Quaternion::AngleAxis(90, Vector3::forward);
    // The turn about forward takes right to up, and the turn about up leaves it there. In the
    // other order the result would be different.
    EXPECT_EQ(both * Vector3::right, Vector3::up);
    EXPECT_EQ(Quaternion::Inverse(both) * Vector3::up, Vector3::right);
}

TEST(Quaternion, ComparesRotations) {
    const Quaternion q = quarterAboutUp;
    const Quaternion opposite{-q.x, -q.y, -q.z, -q.w};
    // The operator compares components, so the negated quaternion is unequal although Angle finds
    // no turn between the two.
    EXPECT_FALSE(q == opposite);
    EXPECT_NEAR(Quaternion::Angle(q, opposite), 0, 0.1f);
    EXPECT_TRUE(Quaternion::identity == (Quaternion{0, 0, 0.001f, 0.9999995f}));
    EXPECT_FLOAT_EQ(Quaternion::Angle(q, Quaternion::identity), 90);

    const float nan = std::nanf("");
    // Equals takes NaN as equal to itself and -0 as equal to 0, while == is false as soon as a NaN
    // is involved.
    EXPECT_TRUE((Quaternion{nan, 0, 0, 1}.Equals({nan, -0.0f, 0, 1})));
    EXPECT_FALSE((Quaternion{nan, 0, 0, 1} == Quaternion{nan, 0, 0, 1}));
    // The bits of w enter shifted right by one: 0x3F800000 becomes 0x1FC00000.
    EXPECT_EQ((Quaternion{0, 0, 0, 1}.GetHashCode()), 0x1FC00000);
}

TEST(Quaternion, NormalizesZeroToIdentity) {
    EXPECT_TRUE(Quaternion::Normalize({0, 0, 0, 0}).Equals(Quaternion::identity));
    EXPECT_TRUE(Quaternion::Normalize({0, 0, 0, 2}).Equals(Quaternion::identity));
    EXPECT_EQ((Quaternion{1, 2, 3, 4}[3]), 4);
    EXPECT_THROW((Quaternion{1, 2, 3, 4}[4]), ArgumentException);
    EXPECT_EQ(Quaternion::identity.ToString(), "(0.0, 0.0, 0.0, 1.0)");
}

TEST(Quaternion, EulerAnglesTurnAboutZThenXThenY) {
    const Quaternion about[] = {Quaternion::AngleAxis(20, Vector3::right),
                                Quaternion::AngleAxis(30, Vector3::up),
                                Quaternion::AngleAxis(40, Vector3::forward)};
    // The rightmost factor turns first, so this product is z, then x, then y.
    expectSameRotation(Quaternion::Euler(20, 30, 40), about[1] * about[0] * about[2]);
    // EulerRotation takes radians, unlike Euler.
    expectSameRotation(Quaternion::EulerRotation(0, 1.5707964f, 0), quarterAboutUp);
}

TEST(Quaternion, ReadsEulerAnglesBack) {
    struct Case {
        Vector3 given;
        Vector3 read;
    };
    // Angles come back within 0 to 360, so -20 reads as 340, but one just below zero stays as it
    // is. Looking straight down only the difference of y and z can be told, 50 - 20 = 30, and
    // straight up only their sum, 50 + 20 = 70; y gets all of it and z is 0.
    const Case cases[] =
        {
            {{20, 30, 40}, {20, 30, 40}},  {{-20, 200, -170}, {340, 200, 190}},
            {{0, -90, 0}, {0, 270, 0}},    {{-0.001f, 0, 0}, {-0.001f, 0, 0}},
            {{120, 0, 0}, {60, 180, 180}}, // the same rotation with x within a quarter turn
            {{90, 50, 20}, {90, 30, 0}},   // straight down, y and z turn about the same axis
            {{-90, 50, 20}, {270, 70, 0}},
        };
    for (const Case& c : cases) {
        const Vector3 read = Quaternion::Euler(c.given).eulerAngles();
        EXPECT_LT(Vector3::Distance(read, c.read), 1e-3f)
            << c.given.ToString() << " gives " << read.ToString();
    }
}

TEST(Quaternion, AxisAndAngle) {
    float angle = 0;
    Vector3 axis;
    Quaternion::AngleAxis(60, {0, 0, 5}).ToAngleAxis(angle, axis);
    EXPECT_FLOAT_EQ(angle, 60);
    EXPECT_EQ(axis, Vector3::forward);
    Quaternion::identity.ToAxisAngle(axis, angle);
    EXPECT_EQ(angle, 0);
    // No turn has no axis of its own, but callers still get one of length 1.
    EXPECT_EQ(axis.magnitude(), 1);
    EXPECT_TRUE(Quaternion::AngleAxis(60, Vector3::zero).Equals(Quaternion::identity));
}

TEST(Quaternion, TurnsOneDirectionToAnother) {
    // The pairs include exact opposites, where any perpendicular axis would do, and nearly
    // opposite ones, where the cross product almost vanishes. The lengths differ because only the
    // direction may count.
    const Vector3 directions[] = {{0, 0, 1}, {0, 0, -1}, {0, 1, 0}, {0, -5, 0}, {1, 2, 3}, {-1, -2, -3.001f}};
    for (const Vector3& from : directions) {
        for (const Vector3& to : directions) {
            const Vector3 turned = Quaternion::FromToRotation(from, to) * Vector3::Normalize(from);
            EXPECT_LT(Vector3::Distance(turned, Vector3::Normalize(to)), 1e-5f)
                << from.ToString() << " to " << to.ToString();
        }
    }
    EXPECT_TRUE(Quaternion::FromToRotation(Vector3::zero, Vector3::up).Equals(Quaternion::identity));
}

TEST(Quaternion, LooksAlongADirectionWithItsHeadUp) {
    const Vector3 views[] = {{0, 0, 1}, {0, 0, -2}, {3, 0, 0}, {-1, 2, -1}, {0.1f, -5, 0}};
    for (const Vector3& view : views) {
        const Quaternion look = Quaternion::LookRotation(view);
        EXPECT_LT(Vector3::Distance(look * Vector3::forward, Vector3::Normalize(view)), 1e-5f)
            << view.ToString();
        // A level right side means that the view does not roll.
        EXPECT_NEAR((look * Vector3::right).y, 0, 1e-5f) << view.ToString();
        EXPECT_GT((look * Vector3::up).y, 0) << view.ToString();
    }
    EXPECT_EQ(Quaternion::LookRotation(Vector3::forward, Vector3::right) * Vector3::up, Vector3::right);
    // Here the view is parallel to the default up, which leaves the roll open, so only the forward
    // direction is checked.
    EXPECT_EQ(Quaternion::LookRotation(Vector3::up) * Vector3::forward, Vector3::up);
}

TEST(Quaternion, InterpolatesTheShorterWay) {
    // The short way from 10 to 350 is 20 degrees back through 0. A quarter of it ends at 5, and
    // twice the way, unclamped, at 10 - 40 = -30.
    const Quaternion from = Quaternion::Euler(0, 10, 0), to = Quaternion::Euler(0, 350, 0);
    expectSameRotation(Quaternion::Slerp(from, to, 0.25f), Quaternion::Euler(0, 5, 0));
    expectSameRotation(Quaternion::Lerp(from, to, 0.5f), Quaternion::identity);
    expectSameRotation(Quaternion::Slerp(from, to, 3), to);
    expectSameRotation(Quaternion::SlerpUnclamped(from, to, 2), Quaternion::Euler(0, -30, 0));

    expectSameRotation(Quaternion::RotateTowards(from, to, 5), Quaternion::Euler(0, 5, 0));
    expectSameRotation(Quaternion::RotateTowards(from, to, 50), to);
    // Between equal rotations the angle is 0 and must not be divided by.
    EXPECT_TRUE(Quaternion::RotateTowards(to, to, 5).Equals(to));
}

} // namespace
} // namespace game

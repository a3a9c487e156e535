/*
 * Checks geometry on the ground plane, where x points right, z forward and y is height. Angles
 * grow from forward towards right, and the direction steps, rotations and curved paths share that
 * sense. Most checks hand in heights that must not matter, or values right on a border. Equals
 * compares exactly, while EXPECT_EQ on vectors goes through their tolerant ==.
 */
#include "core/math/PlaneGeometry.h"

#include <gtest/gtest.h>

#include "core/ids/GridPos.h"
#include "core/math/Ray.h"
#include "core/random/MersenneTwister.h"

namespace game {
namespace {

using namespace MathHelper;

TEST(PlaneGeometry, DirectionsTravelAsSixteenSteps) {
    struct Case {
        Vector3 dir;
        int step;
    };
    // A step is 22.5 degrees. The direction {-0.3, 9, 1} lies at -16.7 degrees, nearer to -22.5
    // than to 0, and so becomes step 15, while -5.7 degrees must round to 0 and not to 16.
    // Straight up has no direction on the plane and gives -1.
    const Case cases[] = {
        {{0, 5, 0}, -1}, {{0, 0, 1}, 0},   {{1, 0, 0}, 4},    {{0, 0, -1}, 8},    {{-1, 0, 0}, 12},
        {{1, 0, 1}, 2},  {{-1, 0, 1}, 14}, {{0.1f, 0, 1}, 0}, {{-0.1f, 0, 1}, 0}, {{-0.3f, 9, 1}, 15},
    };
    for (const Case& c : cases) EXPECT_EQ(DirToDirIdx(c.dir), c.step) << c.dir.ToString();

    for (int8_t step = 0; step < DirIdxMax; ++step) EXPECT_EQ(DirToDirIdx(DirIdxToDir(step)), step);
    EXPECT_TRUE(DirIdxToDir(-1).Equals(Vector3::zero));
    const Vector3 right = DirIdxToDir(4);
    EXPECT_EQ(right.x, 1);
    EXPECT_NEAR(right.z, 1.95e-7f, 1e-9f); // both sides of the network compute this trace
}

TEST(PlaneGeometry, AnglesRunFromForwardToRight) {
    EXPECT_EQ(CalcAngle2D({0, 0, 1}, {1, 8, 0}), 90);
    EXPECT_EQ(CalcAngle2D({0, 0, 1}, {-1, 0, 0}), -90);
    EXPECT_EQ(CalcAngle2D({0, 0, 1}, {0, 0, -1}), 180);
    // Without a part on the plane there is no angle to measure, so the result is 0.
    EXPECT_EQ(CalcAngle2D({0, 0, 1}, {0, 7, 0}), 0);
    EXPECT_EQ(DirToAngle({-1, 0, 1}), -45);

    EXPECT_EQ(RotateVector(Vector3{0, 2, 1}, 90), (Vector3{1, 2, 0}));
    EXPECT_EQ(RotateVector(Vector2{0, 1}, -90), (Vector2{-1, 0}));
}

TEST(PlaneGeometry, DistancesLeaveHeightAside) {
    // 3 and 4 apart on the plane, so the distance is exactly 5. At that border IsFarFrom is false
    // and IsNear2d true, so the two never hold together here.
    const Vector3 from{1, 100, 1}, to{4, 0, 5};
    EXPECT_EQ(CalcDist2DSq(from, to), 25);
    EXPECT_EQ(CalcDist2D(from, to), 5);
    EXPECT_FALSE(IsFarFrom(from, to, 5));
    EXPECT_TRUE(IsFarFrom(from, to, 4.99f));
    EXPECT_TRUE(IsNear2d(from, to, 5));
    EXPECT_FALSE(IsNear2d(from, to, 4.99f));
    EXPECT_EQ(CalcGridDist2D({-1, -1}, {2, 3}), 5);
    // The square of 120,000 is 14.4 billion, more than 32 bits can hold, so the sum of squares
    // needs a wider type.
    EXPECT_EQ(CalcGridDist2D({-60'000, 0}, {60'000, 0}), 120'000);
}

TEST(PlaneGeometry, CirclesIncludeTheirRim) {
    const Vector3 center{1, 0, 1};
    EXPECT_TRUE(IsInsideCircle(center, 2, {3, 50, 1}));
    EXPECT_FALSE(IsInsideCircle(center, 2, {3.01f, 0, 1}));

    const Vector3 inside{1, 0, 2}, outside{9, 0, 1}, beyond{-9, 0, 1};
    EXPECT_TRUE(IsIntersectingCircle(center, 2, inside, outside));
    // With both ends inside, the segment does not cross the rim.
    EXPECT_FALSE(IsIntersectingCircle(center, 2, center, inside));
    EXPECT_FALSE(IsIntersectingCircle(center, 2, beyond, outside)); // although it passes through
}

TEST(PlaneGeometry, BoxAheadOfOrAroundAPoint) {
    struct Case {
        Vector3 my;
        float margin;
        bool pivotIsCenter;
        bool inside;
    };
    // 10 long towards right, 4 wide, at (1, 1).
    const Case cases[] = {
        {{6, 3, 1}, 0, false, true},    {{0, 0, 1}, 0, false, false},    {{0, 0, 1}, 1.5f, false, true},
        {{11, 0, 1}, 0, false, false},  {{11, 0, 1}, 0.5f, false, true}, {{6, 0, 3}, 0, false, false},
        {{6, 0, 2.9f}, 0, false, true}, {{6, 0, -0.9f}, 0, false, true}, {{6, 0, -1.1f}, 0, false, false},
        {{-3, 0, 1}, 0, true, true},    {{6.5f, 0, 1}, 0, true, false},  {{6.5f, 0, 1}, 1, true, true},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(pointInObb(Vector3::right, c.my, {1, 0, 1}, 4, 10, c.margin, c.pivotIsCenter), c.inside)
            << c.my.ToString() << " margin " << c.margin;
    }
    // Diagonal: ahead to the left.
    EXPECT_TRUE(pointInObb({-1, 0, 1}, {-3, 0, 3}, Vector3::zero, 1, 5, 0, false));
    // The mirrored point is level with the pivot and 4.24 to the side, far beyond the half width
    // of 0.5.
    EXPECT_FALSE(pointInObb({-1, 0, 1}, {3, 0, 3}, Vector3::zero, 1, 5, 0, false));
}

TEST(PlaneGeometry, CurvedPaths) {
    // At 0 degrees the height stands upright, at 90 it tips over to the right of the direction.
    // The length of the direction does not count, only the height given.
    EXPECT_TRUE(CalcRotatedHeightVector({0, 0, 0.05f}, 0, 2).Equals({0, 2, 0}));
    EXPECT_EQ(CalcRotatedHeightVector({0, 0, 3}, 90, 2), (Vector3{2, 0, 0}));
    EXPECT_EQ(CalcRotatedHeightVector({3, 0, 0}, 90, 2), (Vector3{0, 0, -2}));

    // The control point pulls the curve without lying on it: halfway, a quarter of each end and
    // half of the control give x = 1 + 1 = 2 and y = 3.
    const Vector3 start{0, 0, 0}, end{4, 0, 0}, control{2, 6, 0};
    EXPECT_TRUE(Spline(start, end, control, 0).Equals(start));
    EXPECT_TRUE(Spline(start, end, control, 0.5f).Equals({2, 3, 0}));
    EXPECT_TRUE(Spline(start, end, control, 1).Equals(end));
}

TEST(PlaneGeometry, Lines) {
    EXPECT_EQ(ProjectPointDistanceOnLine({1, 0, 0}, Vector3::right, {5, 3, 2}), 4);
    EXPECT_TRUE(ProjectPointOnLine({1, 0, 0}, Vector3::right, {5, 3, 2}).Equals({5, 0, 0}));
    // The point lies behind the origin of the ray, yet the distance is sqrt(9 + 16) = 5, so the
    // line runs on in both directions.
    EXPECT_EQ(DistanceToLine(Ray({1, 0, 0}, {7, 0, 0}), {-5, 3, 4}), 5);
}

TEST(PlaneGeometry, PointsAroundACenter) {
    const Vector3 center{10, 3, 20};
    // Point 0 of 4 lies towards right and point 1 a quarter turn on, towards forward.
    EXPECT_TRUE(getPointOnCircle(center, 2, 0, 4).Equals({12, 3, 20}));
    EXPECT_EQ(getPointOnCircle(center, 2, 1, 4), (Vector3{10, 3, 22}));
    for (int i = 0; i < 100; ++i) {
        EXPECT_NEAR(Vector3::Distance(getRandomPointOnCircle(center, 2), center), 2, 1e-5f);
        EXPECT_LE(Vector3::Distance(getRandomPoint(center, 2), center), 2.00001f);
    }
}

TEST(PlaneGeometry, SeededPointsDependOnStateAndIndexOnly) {
    const Vector3 center{10, 3, 20};
    MersenneTwister random(5), same(5);
    const Vector3 first = getRandomPoint(random, 7, center, 4, 1);
    EXPECT_TRUE(first.Equals({12.2913055f, 3, 20.7438679f})) << first.ToString("F7");
    // A call with another index in between must not advance the generator, or the next check would
    // get a different point.
    getRandomPoint(random, 8, center, 4, 1);
    EXPECT_TRUE(getRandomPoint(random, 7, center, 4, 1).Equals(first));
    EXPECT_TRUE(getRandomPoint(same, 7, center, 4, 1).Equals(first));
    EXPECT_FALSE(getRandomPoint(same, 9, center, 4, 1).Equals(first));

    // Any index has to find its place in the generator's state, also negative and extreme ones.
    // With both radii at 4 the distance is fixed, whatever number is drawn.
    for (const int32_t idx :
         {0, 621, 622, -1, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()}) {
        EXPECT_NEAR(Vector3::Distance(getRandomPoint(random, idx, center, 4, 4), center), 4, 1e-5f) << idx;
    }
}

} // namespace
} // namespace game

/*
 * Distances, headings, turns and points on the ground plane, most of them built from a few basic
 * operations. Headings come from CalcAngle2D and are undone by RotateVector, which turns in the
 * same sense; the direction index is a heading cut into steps. Points around a center go through
 * pointAround instead, whose angle runs the other way and starts at the right.
 */
#include "core/math/PlaneGeometry.h"

#include <numbers>

#include "core/ids/GridPos.h"
#include "core/math/OrientedBox.h"
#include "core/math/Ray.h"
#include "core/math/ToInteger.h"
#include "core/random/MersenneTwister.h"

namespace game::MathHelper {
namespace {

constexpr double fullTurn = std::numbers::pi * 2;

// The angle is in radians and runs from right towards forward.
Vector3 pointAround(const Vector3& pos, double angle, double radius) {
    return {pos.x + static_cast<float>(std::cos(angle) * radius), pos.y,
            pos.z + static_cast<float>(std::sin(angle) * radius)};
}

} // namespace

bool IsNear2d(const Vector3& from, const Vector3& to, float dist) {
    // Summed in double, unlike CalcDist2DSq: client and servers agree on the last bit.
    const double x = from.x - to.x, z = from.z - to.z;
    // The differences are still single precision; the sum is rounded once, before the comparison.
    return dist * dist >= static_cast<float>(x * x + z * z);
}

float CalcGridDist2D(const GridPos& from, const GridPos& to) {
    // Subtracted in double, so the difference cannot wrap around in the coordinates' own type.
    const double x = static_cast<double>(from.X) - to.X;
    const double y = static_cast<double>(from.Y) - to.Y;
    return static_cast<float>(std::sqrt(x * x + y * y));
}

float CalcAngle2D(const Vector3& from, const Vector3& to) {
    const float angle = Angle({from.x, 0, from.z}, {to.x, 0, to.z});
    // The y part of the cross product gives the angle its sign: from forward to right it is 1, so
    // the turn is +90. Exactly opposite directions give 0 and keep a positive angle.
    const float side = static_cast<float>(double{from.z} * to.x - double{from.x} * to.z);
    return side < 0 ? -angle : angle;
}

float DirToAngle(const Vector3& dir) {
    return CalcAngle2D(Vector3::forward, dir);
}

bool IsInsideCircle(const Vector3& circlePos, float circleRad, const Vector3& checkPoint) {
    return CalcDist2DSq(circlePos, checkPoint) <= circleRad * circleRad;
}

bool IsIntersectingCircle(const Vector3& circlePos, float circleRad, const Vector3& lineStart,
                          const Vector3& lineEnd) {
    return IsInsideCircle(circlePos, circleRad, lineStart) != IsInsideCircle(circlePos, circleRad, lineEnd);
}

bool pointInObb(const Vector3& ddir, const Vector3& my, const Vector3& center, float width, float height,
                float margin, bool pivotIsCenter) {
    return OrientedBox(ddir, center, width, height, pivotIsCenter).contains(my, margin);
}

Vector2 RotateVector(const Vector2& v, float angle) {
    const float radians = angle * Deg2Rad;
    const float sine = Sin(radians), cosine = Cos(radians);
    // Positive angles turn forward towards right: (0, 1) turned by 90 becomes (1, 0).
    return {cosine * v.x + sine * v.y, cosine * v.y - sine * v.x};
}

Vector3 RotateVector(const Vector3& v, float angle) {
    const Vector2 rotated = RotateVector(Vector2{v.x, v.z}, angle);
    return {rotated.x, v.y, rotated.y};
}

Vector3 CalcRotatedHeightVector(const Vector3& dir, float angle, float height) {
    // A dir shorter than 0.1 counts as none, and the vector then leans as if dir were forward.
    const bool hasDirection = dir.sqrMagnitude() >= 0.01f;
    // The lean is made in the upright x/y plane first, then swung to the heading about the
    // vertical axis.
    const Vector2 leaning = RotateVector(Vector2{0, height}, angle);
    return RotateVector(Vector3{leaning.x, leaning.y}, hasDirection ? DirToAngle(dir) : 0);
}

Vector3 Spline(const Vector3& start, const Vector3& end, const Vector3& control, float ratio) {
    const float rest = 1 - ratio;
    // The weights of start, control and end add up to 1; at 0.5 they are a quarter, a half and a
    // quarter.
    return rest * (2 * control) * ratio + rest * rest * start + ratio * ratio * end;
}

Vector3 ProjectPointOnLine(const Vector3& linePoint, const Vector3& lineVec, const Vector3& point) {
    return linePoint + lineVec * ProjectPointDistanceOnLine(linePoint, lineVec, point);
}

float ProjectPointDistanceOnLine(const Vector3& linePoint, const Vector3& lineVec, const Vector3& point) {
    // Signed: negative for a point behind linePoint. Along (1, 0, 0) from the origin, the point
    // (3, 4, 0) gives 3.
    return Dot(lineVec, point - linePoint);
}

float DistanceToLine(const Ray& ray, const Vector3& point) {
    // The length of this cross product is the distance only while the ray's direction has length
    // 1.
    return Cross(ray.direction(), point - ray.origin).magnitude();
}

int8_t DirToDirIdx(const Vector3& dir) {
    if (dir.x == 0 && dir.z == 0) return -1;
    float angle = DirToAngle(dir);
    if (angle < 0) angle += 360;
    // Left is -90, hence 270 after the shift, and 270 / 360 * 16 is step 12.
    const float step = angle / 360 * DirIdxMax;
    // Halves go to the even step. Just left of forward the last one is the first again.
    return toInteger<int8_t>(std::nearbyint(step)) % DirIdxMax;
}

Vector3 DirIdxToDir(int8_t dirIdx) {
    if (dirIdx < 0) return Vector3::zero;
    // 0.0625 is one sixteenth, so index 4 gives 90 degrees, which is right.
    return RotateVector(Vector3::forward, dirIdx * 360 * 0.0625f);
}

Vector3 getPointOnCircle(const Vector3& pos, float radius, int32_t idx, int32_t total) {
    // With a total of 4, index 1 lies forward. A total of 0 leaves no usable angle.
    return pointAround(pos, fullTurn / total * idx, radius);
}

Vector3 getRandomPointOnCircle(const Vector3& pos, float range) {
    return pointAround(pos, random() * fullTurn, range);
}

Vector3 getRandomPoint(const Vector3& pos, float range) {
    const double angle = random() * fullTurn;
    // The product of two draws is a quarter on average, which puts the point at three quarters of
    // the range on average.
    const double toCenter = random() * random();
    return pointAround(pos, angle, (1 - toCenter) * range);
}

Vector3 getRandomPoint(MersenneTwister& random, int32_t idx, const Vector3& pos, float range,
                       float minRadius) {
    // Two statements fix the order of the reads; as arguments of one call they could happen in
    // either order.
    const float turn = random.getFloat(idx);
    const float out = random.getFloat(idx + 1);
    return pointAround(pos, turn * fullTurn, minRadius + (range - minRadius) * out);
}

} // namespace game::MathHelper

#pragma once

#include <cstdint>

#include "core/math/MathHelper.h"
#include "core/math/Vector2.h"
#include "core/math/Vector3.h"

namespace game {

class MersenneTwister;
class Ray;
struct GridPos;

// Geometry on the ground, the x/z plane: distances, directions and shapes leave y aside. Angles are in
// degrees and run from forward (+z) towards right (+x), -180 to 180.
//
// A direction also travels as an index of 16 steps: 0 forward, 4 right, 8 back, 12 left, -1 none.
namespace MathHelper {

inline Vector3 Cross(const Vector3& lhs, const Vector3& rhs) {
    return Vector3::Cross(lhs, rhs);
}
inline float Dot(const Vector3& lhs, const Vector3& rhs) {
    return Vector3::Dot(lhs, rhs);
}
inline float Angle(const Vector3& from, const Vector3& to) {
    return Vector3::Angle(from, to);
}

inline float Dot2D(const Vector3& a, const Vector3& b) {
    return a.z * b.z + a.x * b.x;
}
inline float CalcDist2DSq(const Vector3& from, const Vector3& to) {
    const Vector3 way = from - to;
    return Dot2D(way, way);
}
inline float CalcDist2D(const Vector3& from, const Vector3& to) {
    return Sqrt(CalcDist2DSq(from, to));
}
// Farther apart than dist.
inline bool IsFarFrom(const Vector3& from, const Vector3& to, float dist) {
    return CalcDist2DSq(from, to) > dist * dist;
}
// At most dist apart.
bool IsNear2d(const Vector3& from, const Vector3& to, float dist);
float CalcGridDist2D(const GridPos& from, const GridPos& to);

// The turn from one direction to the other; 0 when one of them points nowhere on the ground.
float CalcAngle2D(const Vector3& from, const Vector3& to);
// The heading of a direction.
float DirToAngle(const Vector3& dir);

// A circle includes its rim.
bool IsInsideCircle(const Vector3& circlePos, float circleRad, const Vector3& checkPoint);
// One end of the line is inside and the other is not.
bool IsIntersectingCircle(const Vector3& circlePos, float circleRad, const Vector3& lineStart,
                          const Vector3& lineEnd);
// Whether `my` is inside a box, height long in the direction ddir and width wide, and wider by the margin on
// all sides. The center is the box's middle, or else the middle of its near end. Without a direction on the
// ground the box lies towards back.
bool pointInObb(const Vector3& ddir, const Vector3& my, const Vector3& center, float width, float height,
                float margin, bool pivotIsCenter);

// Turned about the vertical axis; a Vector2 as if its y were z.
Vector2 RotateVector(const Vector2& v, float angle);
Vector3 RotateVector(const Vector3& v, float angle);
// A vector of this length that points up, but leans by the angle to the right of dir.
Vector3 CalcRotatedHeightVector(const Vector3& dir, float angle, float height);
// A point of the curve from start (ratio 0) to end (ratio 1) that bends towards control.
Vector3 Spline(const Vector3& start, const Vector3& end, const Vector3& control, float ratio);

// Lines in space. lineVec has length 1.
Vector3 ProjectPointOnLine(const Vector3& linePoint, const Vector3& lineVec, const Vector3& point);
float ProjectPointDistanceOnLine(const Vector3& linePoint, const Vector3& lineVec, const Vector3& point);
// Also measures to the line behind the ray's origin.
float DistanceToLine(const Ray& ray, const Vector3& point);

// To the nearest step, and back to a vector of length 1.
int8_t DirToDirIdx(const Vector3& dir);
Vector3 DirIdxToDir(int8_t dirIdx);

// Points around a center, at its height. The first of `total` on a circle lies to the right.
Vector3 getPointOnCircle(const Vector3& pos, float radius, int32_t idx, int32_t total);
Vector3 getRandomPointOnCircle(const Vector3& pos, float range);
// More often near the rim than near the center.
Vector3 getRandomPoint(const Vector3& pos, float range);
// The same point for the same generator state and idx, on every machine. Moves the generator's read position.
Vector3 getRandomPoint(MersenneTwister& random, int32_t idx, const Vector3& pos, float range,
                       float minRadius);

} // namespace MathHelper
} // namespace game

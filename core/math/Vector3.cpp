/*
 * Works out lengths, angles, projections, blends and movement steps for vectors in space. Much
 * rests on GetNormalized, which gives zero for vectors too short to have a direction, so its
 * callers meet a zero vector instead of a division by zero. Lerp and Slerp limit t and hand over
 * to their unclamped forms, and turns along an arc go through Quaternion. SmoothDamp carries its
 * motion from call to call in the caller's velocity.
 */
#include "core/math/Vector3.h"

#include "core/generic/Exception.h"
#include "core/math/FloatHash.h"
#include "core/math/MathHelper.h"
#include "core/math/Quaternion.h"
#include "core/text/Format.h"

namespace game {

float& Vector3::operator[](int32_t index) {
    switch (index) {
        case 0:
            return x;
        case 1:
            return y;
        case 2:
            return z;
        default:
            throw ArgumentException("Invalid Vector3 index!");
    }
}

int32_t Vector3::GetHashCode() const {
    return floatHash(x) ^ (floatHash(y) << 2) ^ (floatHash(z) >> 2);
}

Vector3 Vector3::Min(const Vector3& lhs, const Vector3& rhs) {
    return {MathHelper::Min(lhs.x, rhs.x), MathHelper::Min(lhs.y, rhs.y), MathHelper::Min(lhs.z, rhs.z)};
}

Vector3 Vector3::Max(const Vector3& lhs, const Vector3& rhs) {
    return {MathHelper::Max(lhs.x, rhs.x), MathHelper::Max(lhs.y, rhs.y), MathHelper::Max(lhs.z, rhs.z)};
}

Vector3 Vector3::Cross(const Vector3& lhs, const Vector3& rhs) {
    return {static_cast<float>(double{lhs.y} * rhs.z - double{lhs.z} * rhs.y),
            static_cast<float>(double{lhs.z} * rhs.x - double{lhs.x} * rhs.z),
            static_cast<float>(double{lhs.x} * rhs.y - double{lhs.y} * rhs.x)};
}

Vector3 Vector3::GetNormalized() const {
    const float length = magnitude();
    // A NaN length fails this comparison too and gives zero.
    return length > kEpsilon ? *this / length : zero;
}

float Vector3::Angle(const Vector3& from, const Vector3& to) {
    const float lengths = std::sqrt(from.sqrMagnitude() * to.sqrMagnitude());
    if (lengths < kEpsilonNormalSqrt) return 0;
    // Rounding can push the quotient just past 1 or -1, where the arc cosine is NaN, hence the
    // clamp.
    return MathHelper::Acos(MathHelper::Clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * MathHelper::Rad2Deg;
}

float Vector3::SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis) {
    // From forward to right the cross product is up, so about up the result is +90. Parallel and
    // exactly opposite vectors have a zero cross product and give 0.
    const float side = Dot(axis, Cross(from, to));
    const int sign = (side > 0) - (side < 0);
    return Angle(from, to) * sign;
}

float Vector3::AngleBetween(const Vector3& from, const Vector3& to) {
    // A vector without direction normalizes to zero, so the dot product is 0 and the angle a
    // quarter turn.
    return MathHelper::Acos(MathHelper::Clamp(Dot(Normalize(from), Normalize(to)), -1.0f, 1.0f));
}

Vector3 Vector3::Project(const Vector3& vector, const Vector3& onNormal) {
    const float sqrLength = onNormal.sqrMagnitude();
    if (sqrLength < MathHelper::Epsilon) return zero;
    // Dividing by the squared length spares normalizing onNormal: (3, 4, 0) on (2, 0, 0) is (2, 0,
    // 0) * 6 / 4 = (3, 0, 0).
    return onNormal * Dot(vector, onNormal) / sqrLength;
}

Vector3 Vector3::ClampMagnitude(const Vector3& vector, float maxLength) {
    const float sqrLength = vector.sqrMagnitude();
    // Squared in double, even the largest float does not overflow. Past this line the vector is
    // longer than 0, so the division holds.
    if (double{maxLength} * maxLength >= sqrLength) return vector;
    return vector / std::sqrt(sqrLength) * maxLength;
}

Vector3 Vector3::Lerp(const Vector3& a, const Vector3& b, float t) {
    return LerpUnclamped(a, b, MathHelper::Clamp01(t));
}

Vector3 Vector3::Slerp(const Vector3& a, const Vector3& b, float t) {
    return SlerpUnclamped(a, b, MathHelper::Clamp01(t));
}

Vector3 Vector3::SlerpUnclamped(const Vector3& a, const Vector3& b, float t) {
    const float lengthA = a.magnitude(), lengthB = b.magnitude();
    if (lengthA <= kEpsilon || lengthB <= kEpsilon) return LerpUnclamped(a, b, t);
    // The whole turn from a to b is scaled by t, starting at no turn. The length is blended
    // separately: from 2 to 4 at t = 0.5 it is 3.
    const Quaternion turn =
        Quaternion::SlerpUnclamped(Quaternion::identity, Quaternion::FromToRotation(a, b), t);
    return turn * (a / lengthA) * (lengthA + (lengthB - lengthA) * t);
}

Vector3 Vector3::MoveTowards(const Vector3& current, const Vector3& target, float maxDistanceDelta) {
    const Vector3 way = target - current;
    const float sqrDistance = way.sqrMagnitude();
    if (sqrDistance == 0 || double{maxDistanceDelta} * maxDistanceDelta >= sqrDistance) return target;
    return current + way / std::sqrt(sqrDistance) * maxDistanceDelta;
}

Vector3 Vector3::RotateTowards(const Vector3& current, const Vector3& target, float maxRadiansDelta,
                               float maxMagnitudeDelta) {
    const float angle = AngleBetween(current, target);
    // The share of the turn allowed now: 0.5 of 2 radians gives t = 0.25. When the angle is within
    // the limit, t is 1.
    const float t = angle > maxRadiansDelta ? maxRadiansDelta / angle : 1;
    const float length = current.magnitude();
    const float change =
        MathHelper::Clamp(target.magnitude() - length, -maxMagnitudeDelta, maxMagnitudeDelta);
    // Normalizing discards the length that the slerp blended, so that maxMagnitudeDelta alone
    // limits the change.
    return SlerpUnclamped(current, target, t).GetNormalized() * (length + change);
}

Vector3 Vector3::SmoothDamp(const Vector3& current, const Vector3& target, Vector3& currentVelocity,
                            float smoothTime, float maxSpeed, float deltaTime) {
    const float time = MathHelper::Max(0.0001f, smoothTime);
    const float omega = 2 / time;
    const double x = omega * deltaTime;
    // A cheap approximation of exp(-x), the damping over this frame for a critically damped
    // spring.
    const float decay = static_cast<float>(1 / (1 + x + 0.48 * x * x + 0.235 * x * x * x));

    // Limiting the distance limits the speed. Below, current - change stands in for the target,
    // which is nearer than the real one when the limit applies.
    const Vector3 change = ClampMagnitude(current - target, time * maxSpeed);
    const Vector3 step = (currentVelocity + omega * change) * deltaTime;
    // The step above needs the old velocity, so it is computed before this overwrites it.
    currentVelocity = (currentVelocity - omega * step) * decay;
    const Vector3 output = (current - change) + (change + step) * decay;

    // A positive product means output lies beyond the target, seen from current. It then stops
    // there, without velocity to carry it on.
    const bool passed = wideDot(target - current, output - target) > 0;
    if (!passed) return output;
    currentVelocity = zero;
    return target;
}

void Vector3::OrthoNormalize(Vector3& normal, Vector3& tangent) {
    normal.Normalize();
    // The tangent is normalized first, so whether anything is left depends on its angle to the
    // normal, not on its length.
    tangent = ProjectOnPlane(tangent.GetNormalized(), normal).GetNormalized();
    if (tangent.Equals(zero)) {
        // A tangent along the normal leaves nothing, so another is made from an axis that is not
        // nearly parallel to it: for a normal of up, right is taken and the tangent becomes
        // forward.
        const Vector3& other = MathHelper::Abs(normal.y) < 0.9f ? up : right;
        tangent = Cross(other, normal).GetNormalized();
    }
}

void Vector3::OrthoNormalize(Vector3& normal, Vector3& tangent, Vector3& binormal) {
    OrthoNormalize(normal, tangent);
    const Vector3 side = Cross(normal, tangent);
    // Only the side on which binormal lay counts. The cross product of two perpendicular unit
    // vectors already has length 1.
    binormal = Dot(binormal, side) < 0 ? -side : side;
}

std::string Vector3::ToString(std::string_view numberFormat) const {
    return format("({0}, {1}, {2})", Decimal(x).text(numberFormat), Decimal(y).text(numberFormat),
                  Decimal(z).text(numberFormat));
}

} // namespace game

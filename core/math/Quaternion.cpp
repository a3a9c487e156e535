/*
 * Rotations as quaternions: products, turning vectors, conversion from and to Euler angles, axes
 * and directions, and steps between two rotations. Most constructions go through turn(), which
 * wants a unit axis and radians, and are joined by products in which the right factor acts first.
 * The interpolations all end in blend(), which takes the shorter way and normalizes. Euler,
 * eulerAngles, AngleAxis, ToAngleAxis, Angle and RotateTowards speak degrees; EulerRotation,
 * ToEuler, AxisAngle and ToAxisAngle speak radians.
 */
#include "core/math/Quaternion.h"

#include <algorithm>
#include <numbers>

#include "core/generic/Exception.h"
#include "core/math/FloatHash.h"
#include "core/math/MathHelper.h"
#include "core/text/Format.h"

namespace game {
namespace {

constexpr float radiansPerDegree = 0.017453292f;

// The axis has length 1, the angle is in radians.
Quaternion turn(const Vector3& axis, float angle) {
    // A quaternion holds half the angle: 90 degrees about up gives y and w of about 0.7071 each.
    const float sine = MathHelper::Sin(angle / 2);
    return {axis.x * sine, axis.y * sine, axis.z * sine, MathHelper::Cos(angle / 2)};
}

// A weighted sum of two rotations, made a rotation again.
Quaternion blend(const Quaternion& a, double weightA, const Quaternion& b, double weightB) {
    if (Quaternion::Dot(a, b) < 0) weightB = -weightB; // the shorter way round
    const auto sum = [&](float fromA, float fromB) {
        return static_cast<float>(fromA * weightA + fromB * weightB);
    };
    // The weights need not add up to 1, since normalizing removes a common factor. SlerpUnclamped
    // relies on this and leaves out the division by the sine of the whole angle.
    return Quaternion::Normalize({sum(a.x, b.x), sum(a.y, b.y), sum(a.z, b.z), sum(a.w, b.w)});
}

// Angles that are 0 but for rounding stay close to 0, on either side.
float positiveDegrees(float degrees) {
    constexpr float lowest = -0.0057295775f;
    // -90 becomes 270 and 359.999 becomes -0.001, while -0.001 stays, so tiny errors do not jump
    // between 0 and 360.
    if (degrees < lowest) return degrees + 360;
    if (degrees > 360 + lowest) return degrees - 360;
    return degrees;
}

} // namespace

float& Quaternion::operator[](int32_t index) {
    switch (index) {
        case 0:
            return x;
        case 1:
            return y;
        case 2:
            return z;
        case 3:
            return w;
        default:
            throw ArgumentException("Invalid Quaternion index!");
    }
}

Quaternion operator*(const Quaternion& lhs, const Quaternion& rhs) {
    const double lx = lhs.x, ly = lhs.y, lz = lhs.z, lw = lhs.w;
    const double rx = rhs.x, ry = rhs.y, rz = rhs.z, rw = rhs.w;
    // Not commutative: turning a vector by the product turns it by rhs first, then by lhs.
    return {static_cast<float>(lx * rw + lw * rx + ly * rz - lz * ry),
            static_cast<float>(ly * rw + lw * ry + lz * rx - lx * rz),
            static_cast<float>(lz * rw + lw * rz + lx * ry - ly * rx),
            static_cast<float>(lw * rw - lx * rx - ly * ry - lz * rz)};
}

Vector3 operator*(const Quaternion& rotation, const Vector3& point) {
    const auto& [x, y, z, w] = rotation;
    const float x2 = x * 2, y2 = y * 2, z2 = z * 2;
    // The products are single precision, what they are summed up to is not.
    const double xx = x2 * x, yy = y2 * y, zz = z2 * z;
    const double xy = x2 * y, xz = x2 * z, yz = y2 * z;
    const double wx = x2 * w, wy = y2 * w, wz = z2 * w;
    const double px = point.x, py = point.y, pz = point.z;
    // The rows of the rotation matrix, which hold for a quaternion of length 1. Nothing is
    // normalized here, so another length also distorts the vector.
    return {static_cast<float>((1 - (yy + zz)) * px + (xy - wz) * py + (xz + wy) * pz),
            static_cast<float>((xy + wz) * px + (1 - (xx + zz)) * py + (yz - wx) * pz),
            static_cast<float>((xz - wy) * px + (yz + wx) * py + (1 - (xx + yy)) * pz)};
}

bool Quaternion::Equals(const Quaternion& other) const {
    // NaN equals NaN and the two zeros are equal, which matches floatHash: equal quaternions get
    // equal hash codes. A quaternion and its negative are the same rotation, yet not equal here.
    const auto same = [](float a, float b) { return a == b || (std::isnan(a) && std::isnan(b)); };
    return same(x, other.x) && same(y, other.y) && same(z, other.z) && same(w, other.w);
}

int32_t Quaternion::GetHashCode() const {
    return floatHash(x) ^ (floatHash(y) << 2) ^ (floatHash(z) >> 2) ^ (floatHash(w) >> 1);
}

Quaternion Quaternion::Normalize(const Quaternion& q) {
    const float length = std::sqrt(Dot(q, q));
    // Components so small that their squares vanish end here as well, which avoids a division by
    // zero.
    if (length < MathHelper::Epsilon) return identity;
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

float Quaternion::Angle(const Quaternion& a, const Quaternion& b) {
    const float dot = Dot(a, b);
    if (dot > 1 - kEpsilon) return 0;
    // The absolute value picks the shorter way, so the result stays within 0 to 180. Without the
    // limit of 1, rounding could push the dot product out of the range of acos and give NaN.
    const double half = MathHelper::Acos(MathHelper::Min(MathHelper::Abs(dot), 1.0f));
    return static_cast<float>(half * 2 * MathHelper::Rad2Deg);
}

Quaternion Quaternion::Euler(const Vector3& euler) {
    return EulerRotation(euler * radiansPerDegree);
}

Vector3 Quaternion::eulerAngles() const {
    const Vector3 degrees = ToEuler() * MathHelper::Rad2Deg;
    return {positiveDegrees(degrees.x), positiveDegrees(degrees.y), positiveDegrees(degrees.z)};
}

Quaternion Quaternion::EulerRotation(const Vector3& euler) {
    // Applied from right to left: about z, then x, then y. ToEuler undoes exactly this order, so
    // the two must change together.
    return turn(Vector3::up, euler.y) * turn(Vector3::right, euler.x) * turn(Vector3::forward, euler.z);
}

Vector3 Quaternion::ToEuler() const {
    // With the half angles hx, hy and hz, the first pair is (sin, cos) of hy - hz, times a length that grows
    // with hx, and the second pair that of hy + hz, times one that shrinks.
    const double sinDifference = double{y} - z, cosDifference = double{w} + x;
    const double sinSum = double{y} + z, cosSum = double{w} - x;
    const double raised = std::hypot(sinDifference, cosDifference);
    const double lowered = std::hypot(sinSum, cosSum);
    double difference = std::atan2(sinDifference, cosDifference);
    double sum = std::atan2(sinSum, cosSum);

    // Straight up or down only one of the two is known: the whole turn counts as one about y.
    constexpr double nothing = 1e-6;
    // With x at 90 degrees, y 30 and z 10 come back as y 20 and z 0, which is the same rotation.
    if (lowered < raised * nothing) sum = difference;
    if (raised < lowered * nothing) difference = sum;

    constexpr double pi = std::numbers::pi;
    // The two lengths stand as the sine to the cosine of hx plus 45 degrees, hence doubling and
    // taking off 90. Only ratios count, so the quaternion need not have length 1. The sum of the
    // half angle pairs is y and their difference z, both brought back to half a turn either way.
    return {static_cast<float>(std::atan2(raised, lowered) * 2 - pi / 2),
            static_cast<float>(std::remainder(sum + difference, pi * 2)),
            static_cast<float>(std::remainder(sum - difference, pi * 2))};
}

Quaternion Quaternion::AngleAxis(float angle, const Vector3& axis) {
    const Vector3 direction = Vector3::Normalize(axis);
    // An axis without a direction means no turn.
    return direction.Equals(Vector3::zero) ? identity : turn(direction, angle * radiansPerDegree);
}

Quaternion Quaternion::AxisAngle(const Vector3& axis, float angle) {
    return AngleAxis(angle * MathHelper::Rad2Deg, axis);
}

void Quaternion::ToAngleAxis(float& angle, Vector3& axis) const {
    ToAxisAngle(axis, angle);
    angle *= MathHelper::Rad2Deg;
}

void Quaternion::ToAxisAngle(Vector3& axis, float& angle) const {
    const Vector3 direction{x, y, z};
    const float sine = direction.magnitude();
    // Without a turn every axis would fit; right is chosen to avoid dividing by zero.
    axis = sine > 0 ? direction / sine : Vector3::right;
    // The sine is never negative, so the angle lies between 0 and a full turn; a negative w gives
    // more than half a turn.
    angle = 2 * MathHelper::Atan2(sine, w);
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& upwards) {
    // The shortest swing to the view direction; it leaves the roll to chance, which the rest
    // corrects. A zero forward gives the identity here, and the view stays forward.
    const Quaternion look = FromToRotation(Vector3::forward, forward);
    const Vector3 view = look * Vector3::forward;
    const Vector3 side = Vector3::Cross(Vector3::Normalize(upwards), view);
    if (side.magnitude() <= Vector3::kEpsilon) return look; // upwards says nothing
    // Rolls about the view until right points to the side.
    const Vector3 right = look * Vector3::right;
    // The signed angle from right to side, seen along the view. Both arguments carry the length of
    // side, which cancels, so side need not be normalized.
    const float roll =
        MathHelper::Atan2(Vector3::Dot(Vector3::Cross(right, side), view), Vector3::Dot(right, side));
    // The roll is the left factor because it acts after the swing, about the axis already reached.
    return turn(view, roll) * look;
}

Quaternion Quaternion::FromToRotation(const Vector3& fromDirection, const Vector3& toDirection) {
    Vector3 from = Vector3::Normalize(fromDirection);
    const Vector3 to = Vector3::Normalize(toDirection);
    const Vector3 middle = from + to;
    if (middle == Vector3::zero && !from.Equals(Vector3::zero)) {
        // Opposite directions: half a turn, about up where that is possible.
        Vector3 axis = Vector3::up;
        // Makes axis perpendicular to from and may change both, which is why from is not const.
        Vector3::OrthoNormalize(from, axis);
        return {axis.x, axis.y, axis.z, 0};
    }
    const Vector3 axis = Vector3::Cross(from, to);
    // The cross product has the sine of the angle as its length, and half the squared sum is 1
    // plus the cosine. Normalized, that is the half angle: for 90 degrees both are 1 and become
    // 0.7071.
    return Normalize({axis.x, axis.y, axis.z, middle.sqrMagnitude() / 2});
}

Quaternion Quaternion::Slerp(const Quaternion& a, const Quaternion& b, float t) {
    return SlerpUnclamped(a, b, MathHelper::Clamp01(t));
}

Quaternion Quaternion::SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t) {
    // The absolute value fits the sign change in blend(): the angle is that of the shorter way.
    const double angle = std::acos(std::min(std::fabs(double{Dot(a, b)}), 1.0));
    // Both sines would be 0 here, and blend() would return the identity instead of a.
    if (angle == 0) return LerpUnclamped(a, b, t);
    return blend(a, std::sin((1 - t) * angle), b, std::sin(t * angle));
}

Quaternion Quaternion::Lerp(const Quaternion& a, const Quaternion& b, float t) {
    return LerpUnclamped(a, b, MathHelper::Clamp01(t));
}

Quaternion Quaternion::LerpUnclamped(const Quaternion& a, const Quaternion& b, float t) {
    // Cheaper than SlerpUnclamped, but the speed of the turn is not even over t.
    return blend(a, 1 - t, b, t);
}

Quaternion Quaternion::RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegreesDelta) {
    const float angle = Angle(from, to);
    // Also keeps the division below from a zero angle.
    if (angle == 0) return to;
    const float t = maxDegreesDelta / angle;
    // With 30 degrees allowed of 90, t is a third. It stops at the target, but a negative
    // maxDegreesDelta turns away from it.
    return SlerpUnclamped(from, to, t <= 1 ? t : 1);
}

std::string Quaternion::ToString(std::string_view numberFormat) const {
    return format("({0}, {1}, {2}, {3})", Decimal(x).text(numberFormat), Decimal(y).text(numberFormat),
                  Decimal(z).text(numberFormat), Decimal(w).text(numberFormat));
}

} // namespace game

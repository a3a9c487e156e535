#pragma once

#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

namespace game {

struct Vector2;

// A position, direction or scale. y is up, the ground is x/z, forward is +z and right is +x.
//
// Client and servers compute the same results: components are single precision, dot products and lengths are
// summed in double and rounded once.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    // Vectors up to this length have no direction.
    static constexpr float kEpsilon = 0.00001f;
    static constexpr float kEpsilonNormalSqrt = 1e-15f;

    static const Vector3 zero;
    static const Vector3 one;
    static const Vector3 up;
    static const Vector3 down;
    static const Vector3 left;
    static const Vector3 right;
    static const Vector3 forward;
    static const Vector3 fwd; // the same as forward
    static const Vector3 back;
    static const Vector3 positiveInfinity;
    static const Vector3 negativeInfinity;

    // Drops z. Needs Vector2.h.
    operator Vector2() const;

    void Set(float newX, float newY, float newZ) { *this = {newX, newY, newZ}; }

    // 0 is x, 1 y, 2 z. Throws ArgumentException for any other index.
    float& operator[](int32_t index);
    float operator[](int32_t index) const { return Vector3(*this)[index]; }

    friend Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator-(const Vector3& a) { return {-a.x, -a.y, -a.z}; }
    friend Vector3 operator*(const Vector3& a, float d) { return {a.x * d, a.y * d, a.z * d}; }
    friend Vector3 operator*(float d, const Vector3& a) { return a * d; }
    friend Vector3 operator/(const Vector3& a, float d) { return {a.x / d, a.y / d, a.z / d}; }
    Vector3& operator+=(const Vector3& other) { return *this = *this + other; }
    Vector3& operator-=(const Vector3& other) { return *this = *this - other; }
    Vector3& operator*=(float d) { return *this = *this * d; }

    // Vectors closer than about 1e-5 are equal.
    friend bool operator==(const Vector3& a, const Vector3& b) {
        const Vector3 difference = a - b;
        return wideDot(difference, difference) < kEpsilon * kEpsilon;
    }
    // Every component is equal. GetHashCode belongs to this, not to ==; so vectors are no keys.
    bool Equals(const Vector3& other) const { return x == other.x && y == other.y && z == other.z; }
    int32_t GetHashCode() const;

    // Component by component.
    static Vector3 Scale(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    void Scale(const Vector3& scale) { *this = Scale(*this, scale); }
    static Vector3 Min(const Vector3& lhs, const Vector3& rhs);
    static Vector3 Max(const Vector3& lhs, const Vector3& rhs);

    static float Dot(const Vector3& lhs, const Vector3& rhs) { return static_cast<float>(wideDot(lhs, rhs)); }
    static Vector3 Cross(const Vector3& lhs, const Vector3& rhs);

    float sqrMagnitude() const { return Dot(*this, *this); }
    static float SqrMagnitude(const Vector3& v) { return v.sqrMagnitude(); }
    float magnitude() const { return static_cast<float>(std::sqrt(wideDot(*this, *this))); }
    static float Magnitude(const Vector3& vector) { return vector.magnitude(); }
    static float Distance(const Vector3& a, const Vector3& b) { return (a - b).magnitude(); }

    // The direction with length 1, or zero for a vector without one.
    Vector3 GetNormalized() const;
    static Vector3 Normalize(const Vector3& value) { return value.GetNormalized(); }
    void Normalize() { *this = GetNormalized(); }

    // In degrees, 0 to 180; 0 when a vector has no length.
    static float Angle(const Vector3& from, const Vector3& to);
    // Positive for a clockwise turn, seen with the axis pointing at you; 0 when the axis lies in the vectors'
    // plane.
    static float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis);
    // In radians.
    static float AngleBetween(const Vector3& from, const Vector3& to);

    // The part along a direction of any length.
    static Vector3 Project(const Vector3& vector, const Vector3& onNormal);
    // The rest.
    static Vector3 ProjectOnPlane(const Vector3& vector, const Vector3& planeNormal) {
        return vector - Project(vector, planeNormal);
    }
    static Vector3 Exclude(const Vector3& excludeThis, const Vector3& fromThat) {
        return ProjectOnPlane(fromThat, excludeThis);
    }
    // The normal has length 1.
    static Vector3 Reflect(const Vector3& inDirection, const Vector3& inNormal) {
        return inDirection + -2 * Dot(inNormal, inDirection) * inNormal;
    }
    // Shortened to maxLength when it is longer.
    static Vector3 ClampMagnitude(const Vector3& vector, float maxLength);

    // From a (t = 0) to b (t = 1) in a straight line; the first one never goes beyond.
    static Vector3 Lerp(const Vector3& a, const Vector3& b, float t);
    static Vector3 LerpUnclamped(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * t; }
    // The same along an arc around the origin.
    static Vector3 Slerp(const Vector3& a, const Vector3& b, float t);
    static Vector3 SlerpUnclamped(const Vector3& a, const Vector3& b, float t);

    // A step towards the target that does not pass it. A negative step arrives at once when it is as long as
    // the way, and leads away otherwise.
    static Vector3 MoveTowards(const Vector3& current, const Vector3& target, float maxDistanceDelta);
    // Turns and stretches current towards target, by at most so much.
    static Vector3 RotateTowards(const Vector3& current, const Vector3& target, float maxRadiansDelta,
                                 float maxMagnitudeDelta);
    // One frame of a follow that arrives softly after about smoothTime seconds. The caller keeps
    // currentVelocity from frame to frame.
    static Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& currentVelocity,
                              float smoothTime, float maxSpeed, float deltaTime);

    // Makes the vectors perpendicular to each other, with length 1. The normal keeps its direction, the
    // tangent its side of the normal.
    static void OrthoNormalize(Vector3& normal, Vector3& tangent);
    static void OrthoNormalize(Vector3& normal, Vector3& tangent, Vector3& binormal);

    // "(1.0, 2.0, 3.0)", or each component in the given number format.
    std::string ToString() const { return ToString("F1"); }
    std::string ToString(std::string_view numberFormat) const;

private:
    static double wideDot(const Vector3& a, const Vector3& b) {
        return double{a.x} * b.x + double{a.y} * b.y + double{a.z} * b.z;
    }
};

inline constexpr Vector3 Vector3::zero{0, 0, 0};
inline constexpr Vector3 Vector3::one{1, 1, 1};
inline constexpr Vector3 Vector3::up{0, 1, 0};
inline constexpr Vector3 Vector3::down{0, -1, 0};
inline constexpr Vector3 Vector3::left{-1, 0, 0};
inline constexpr Vector3 Vector3::right{1, 0, 0};
inline constexpr Vector3 Vector3::forward{0, 0, 1};
inline constexpr Vector3 Vector3::fwd = Vector3::forward;
inline constexpr Vector3 Vector3::back{0, 0, -1};
inline constexpr Vector3 Vector3::positiveInfinity{std::numeric_limits<float>::infinity(),
                                                   std::numeric_limits<float>::infinity(),
                                                   std::numeric_limits<float>::infinity()};
inline constexpr Vector3 Vector3::negativeInfinity{-std::numeric_limits<float>::infinity(),
                                                   -std::numeric_limits<float>::infinity(),
                                                   -std::numeric_limits<float>::infinity()};

} // namespace game

#pragma once

#include "core/math/Vector3.h"

namespace game {

// A point or direction in a plane. It computes as a Vector3 whose z is 0, except where a comment says more.
struct Vector2 {
    float x = 0;
    float y = 0;

    static constexpr float kEpsilon = Vector3::kEpsilon;
    static constexpr float kEpsilonNormalSqrt = Vector3::kEpsilonNormalSqrt;

    static const Vector2 zero;
    static const Vector2 one;
    static const Vector2 up;
    static const Vector2 down;
    static const Vector2 left;
    static const Vector2 right;
    static const Vector2 positiveInfinity;
    static const Vector2 negativeInfinity;

    operator Vector3() const { return {x, y, 0}; }

    void Set(float newX, float newY) { *this = {newX, newY}; }

    // 0 is x, 1 y. Throws ArgumentException for any other index.
    float& operator[](int32_t index);
    float operator[](int32_t index) const { return Vector2(*this)[index]; }

    friend Vector2 operator+(const Vector2& a, const Vector2& b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(const Vector2& a, const Vector2& b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator-(const Vector2& a) { return {-a.x, -a.y}; }
    friend Vector2 operator*(const Vector2& a, float d) { return {a.x * d, a.y * d}; }
    friend Vector2 operator*(float d, const Vector2& a) { return a * d; }
    friend Vector2 operator/(const Vector2& a, float d) { return {a.x / d, a.y / d}; }
    friend Vector2 operator*(const Vector2& a, const Vector2& b) { return {a.x * b.x, a.y * b.y}; }
    friend Vector2 operator/(const Vector2& a, const Vector2& b) { return {a.x / b.x, a.y / b.y}; }
    Vector2& operator+=(const Vector2& other) { return *this = *this + other; }
    Vector2& operator-=(const Vector2& other) { return *this = *this - other; }
    Vector2& operator*=(float d) { return *this = *this * d; }

    // Vectors closer than about 1e-5 are equal.
    friend bool operator==(const Vector2& a, const Vector2& b) { return Vector3(a) == Vector3(b); }
    // Every component is equal. GetHashCode belongs to this, not to ==; so vectors are no keys.
    bool Equals(const Vector2& other) const { return x == other.x && y == other.y; }
    int32_t GetHashCode() const;

    static Vector2 Scale(const Vector2& a, const Vector2& b) { return a * b; }
    void Scale(const Vector2& scale) { *this = *this * scale; }
    static Vector2 Min(const Vector2& lhs, const Vector2& rhs) { return Vector3::Min(lhs, rhs); }
    static Vector2 Max(const Vector2& lhs, const Vector2& rhs) { return Vector3::Max(lhs, rhs); }

    // A quarter turn from x towards y.
    static Vector2 Perpendicular(const Vector2& inDirection) { return {-inDirection.y, inDirection.x}; }

    static float Dot(const Vector2& lhs, const Vector2& rhs) { return Vector3::Dot(lhs, rhs); }
    float sqrMagnitude() const { return Dot(*this, *this); }
    float SqrMagnitude() const { return sqrMagnitude(); }
    static float SqrMagnitude(const Vector2& v) { return v.sqrMagnitude(); }
    float magnitude() const { return Vector3::Magnitude(*this); }
    static float Distance(const Vector2& a, const Vector2& b) { return (a - b).magnitude(); }

    // The direction with length 1, or zero for a vector without one.
    Vector2 normalized() const { return Vector3::Normalize(*this); }
    void Normalize() { *this = normalized(); }

    // In degrees, 0 to 180; 0 when a vector has no length.
    static float Angle(const Vector2& from, const Vector2& to);

    static Vector2 Reflect(const Vector2& inDirection, const Vector2& inNormal) {
        return Vector3::Reflect(inDirection, inNormal);
    }
    static Vector2 ClampMagnitude(const Vector2& vector, float maxLength) {
        return Vector3::ClampMagnitude(vector, maxLength);
    }
    static Vector2 Lerp(const Vector2& a, const Vector2& b, float t) { return Vector3::Lerp(a, b, t); }
    static Vector2 LerpUnclamped(const Vector2& a, const Vector2& b, float t) { return a + (b - a) * t; }

    // A step towards the target that does not pass it. A negative step leads away.
    static Vector2 MoveTowards(const Vector2& current, const Vector2& target, float maxDistanceDelta);

    // "(1.0, 2.0)", or each component in the given number format.
    std::string ToString() const { return ToString("F1"); }
    std::string ToString(std::string_view numberFormat) const;
};

inline constexpr Vector2 Vector2::zero{0, 0};
inline constexpr Vector2 Vector2::one{1, 1};
inline constexpr Vector2 Vector2::up{0, 1};
inline constexpr Vector2 Vector2::down{0, -1};
inline constexpr Vector2 Vector2::left{-1, 0};
inline constexpr Vector2 Vector2::right{1, 0};
inline constexpr Vector2 Vector2::positiveInfinity{Vector3::positiveInfinity.x, Vector3::positiveInfinity.y};
inline constexpr Vector2 Vector2::negativeInfinity{Vector3::negativeInfinity.x, Vector3::negativeInfinity.y};

inline Vector3::operator Vector2() const {
    return {x, y};
}

} // namespace game

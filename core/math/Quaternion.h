#pragma once

#include "core/math/Vector3.h"

namespace game {

// A rotation. (x, y, z) points along its axis and is sin(angle / 2) long, w is cos(angle / 2).
//
// A positive angle turns clockwise, seen with the axis pointing at you: about up, forward goes to right.
// Euler angles turn about z first, then x, then y.
struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static constexpr float kEpsilon = 0.000001f;

    static const Quaternion identity;

    void Set(float newX, float newY, float newZ, float newW) { *this = {newX, newY, newZ, newW}; }

    // 0 is x, 1 y, 2 z, 3 w. Throws ArgumentException for any other index.
    float& operator[](int32_t index);
    float operator[](int32_t index) const { return Quaternion(*this)[index]; }

    static float Dot(const Quaternion& a, const Quaternion& b) {
        return static_cast<float>(double{a.x} * b.x + double{a.y} * b.y + double{a.z} * b.z +
                                  double{a.w} * b.w);
    }

    // Rotations that nearly agree are equal; q and -q, which turn alike, are not.
    friend bool operator==(const Quaternion& lhs, const Quaternion& rhs) {
        return Dot(lhs, rhs) > 1 - kEpsilon;
    }
    // Every component is equal, NaN to NaN. GetHashCode belongs to this, not to ==; so rotations are no keys.
    bool Equals(const Quaternion& other) const;
    int32_t GetHashCode() const;

    // With length 1; identity for one without length.
    static Quaternion Normalize(const Quaternion& q);
    void Normalize() { *this = Normalize(*this); }
    Quaternion normalized() const { return Normalize(*this); }

    // The angle between two rotations in degrees, 0 to 180.
    static float Angle(const Quaternion& a, const Quaternion& b);

    // From Euler angles in degrees.
    static Quaternion Euler(const Vector3& euler);
    static Quaternion Euler(float x, float y, float z) { return Euler({x, y, z}); }
    // The Euler angles in degrees, 0 to 360; a trace below 0 stays one. To change them, assign Euler(...).
    Vector3 eulerAngles() const;

    // The same in radians.
    static Quaternion EulerRotation(const Vector3& euler);
    static Quaternion EulerRotation(float x, float y, float z) { return EulerRotation({x, y, z}); }
    static Quaternion EulerAngles(const Vector3& euler) { return EulerRotation(euler); }
    static Quaternion EulerAngles(float x, float y, float z) { return EulerRotation({x, y, z}); }
    void SetEulerRotation(const Vector3& euler) { *this = EulerRotation(euler); }
    void SetEulerRotation(float x, float y, float z) { *this = EulerRotation({x, y, z}); }
    void SetEulerAngles(const Vector3& euler) { *this = EulerRotation(euler); }
    void SetEulerAngles(float x, float y, float z) { *this = EulerRotation({x, y, z}); }
    // x from a quarter turn down to a quarter turn up, y and z within half a turn.
    Vector3 ToEuler() const;
    Vector3 ToEulerAngles() const { return ToEuler(); }
    static Vector3 ToEulerAngles(const Quaternion& rotation) { return rotation.ToEuler(); }

    // About an axis of any length. AngleAxis is in degrees, AxisAngle in radians.
    static Quaternion AngleAxis(float angle, const Vector3& axis);
    static Quaternion AxisAngle(const Vector3& axis, float angle);
    void SetAxisAngle(const Vector3& axis, float angle) { *this = AxisAngle(axis, angle); }
    void ToAngleAxis(float& angle, Vector3& axis) const;
    void ToAxisAngle(Vector3& axis, float& angle) const;

    // Turns forward to the given direction, and up as near to upwards as that allows.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& upwards = Vector3::up);
    void SetLookRotation(const Vector3& view, const Vector3& up = Vector3::up) {
        *this = LookRotation(view, up);
    }

    // The shortest turn from one direction to the other.
    static Quaternion FromToRotation(const Vector3& fromDirection, const Vector3& toDirection);
    void SetFromToRotation(const Vector3& fromDirection, const Vector3& toDirection) {
        *this = FromToRotation(fromDirection, toDirection);
    }

    static Quaternion Inverse(const Quaternion& rotation) {
        return {-rotation.x, -rotation.y, -rotation.z, rotation.w};
    }

    // From a (t = 0) to b (t = 1) the shorter way round: Slerp at an even speed, Lerp cheaper and faster in
    // the middle. The unclamped ones go beyond.
    static Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
    static Quaternion SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t);
    static Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);
    static Quaternion LerpUnclamped(const Quaternion& a, const Quaternion& b, float t);

    // Turns from towards to by at most so many degrees.
    static Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegreesDelta);

    // "(0.0, 0.0, 0.0, 1.0)", or each component in the given number format.
    std::string ToString() const { return ToString("F1"); }
    std::string ToString(std::string_view numberFormat) const;
};

inline constexpr Quaternion Quaternion::identity{0, 0, 0, 1};

// The rotation rhs followed by lhs.
Quaternion operator*(const Quaternion& lhs, const Quaternion& rhs);

// The rotated point. A rotation whose length is not 1 also scales and shears it.
Vector3 operator*(const Quaternion& rotation, const Vector3& point);

} // namespace game

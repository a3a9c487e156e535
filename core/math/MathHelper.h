#pragma once

#include <array>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <span>
#include <type_traits>

namespace game {

// What MathHelper::Epsilon is chosen from.
namespace MathInternal {

constexpr float FloatMinNormal = 1.17549393e-38f;
constexpr float FloatMinDenormal = std::numeric_limits<float>::denorm_min();
constexpr bool IsFlushToZeroEnabled = false;

} // namespace MathInternal

// Scalar math in single precision. Client and servers compare the results, so the order of the comparisons
// counts: a NaN falls through to the last case. The operations on the ground plane, in the same namespace,
// are in PlaneGeometry.h.
namespace MathHelper {

// The factors between degrees and radians differ in their last digits, and each has its own users.
constexpr float PIOver180 = 0.017453f;
constexpr float PIUnder180 = 57.29578f;
constexpr float PI = 3.141593f;
constexpr float Infinity = std::numeric_limits<float>::infinity();
constexpr float NegativeInfinity = -Infinity;
constexpr float Deg2Rad = 0.01745329f;
constexpr float Rad2Deg = 57.29578f;
constexpr int32_t DirIdxMax = 16; // steps of a direction index
constexpr float pi2 = 6.2831855f;

// The smallest positive float: a length below it is zero.
constexpr float Epsilon =
    MathInternal::IsFlushToZeroEnabled ? MathInternal::FloatMinNormal : MathInternal::FloatMinDenormal;

// A random number in [0, 1). Each thread draws from its own generator, and no two runs are alike: nothing
// that client and servers must agree on may use it.
double random();

inline float Sqrt(float f) {
    return std::sqrt(f);
}

inline float Abs(float f) {
    return std::fabs(f);
}
// The smallest integer stays as it is.
constexpr int32_t Abs(int32_t value) {
    return value < 0 ? -value : value;
}

constexpr float Clamp(float val, float min, float max) {
    return val < min ? min : val > max ? max : val;
}
constexpr int32_t Clamp(int32_t val, int32_t min, int32_t max) {
    return val < min ? min : val > max ? max : val;
}
constexpr float Clamp01(float v) {
    return v > 1 ? 1 : v < 0 ? 0 : v;
}
// Takes one turn back from an angle in degrees that is more than a full turn, then clamps it.
float ClampAngle(float angle, float min, float max);

constexpr float Min(float a, float b) {
    return a >= b ? b : a;
}
constexpr int32_t Min(int32_t a, int32_t b) {
    return a < b ? a : b;
}
constexpr int64_t Min(int64_t a, int64_t b) {
    return a < b ? a : b;
}
// 0 for no values.
float Min(std::span<const float> values);

// The lowest number of the type for no values. NaN is passed over.
float Max(std::span<const float> vals);
int32_t Max(std::span<const int32_t> vals);
inline float Max(float a, float b) {
    return Max(std::array{a, b});
}
inline int32_t Max(int32_t a, int32_t b) {
    return Max(std::array{a, b});
}

// Angles in radians; computed in double and rounded once.
inline float Sin(float f) {
    return static_cast<float>(std::sin(double{f}));
}
inline float Cos(float f) {
    return static_cast<float>(std::cos(double{f}));
}
inline float Tan(float f) {
    return static_cast<float>(std::tan(double{f}));
}
inline float Asin(float f) {
    return static_cast<float>(std::asin(double{f}));
}
inline float Acos(float f) {
    return static_cast<float>(std::acos(double{f}));
}
inline float Atan(float f) {
    return static_cast<float>(std::atan(double{f}));
}
inline float Atan2(float y, float x) {
    return static_cast<float>(std::atan2(double{y}, double{x}));
}

constexpr float DegToRad(float deg) {
    return deg * PIOver180;
}
constexpr float RadToDeg(float rad) {
    return rad * PIUnder180;
}

// From a (t = 0) to b (t = 1), never beyond.
constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * Clamp01(t);
}

inline bool Approximately(float f1, float f2, float margin) {
    return Abs(f1 - f2) < margin;
}

// val + inc, at most maxVal.
template <std::integral T>
constexpr T Increase(T val, std::type_identity_t<T> inc, std::type_identity_t<T> maxVal) {
    const int64_t sum = int64_t{val} + inc;
    return sum > maxVal ? maxVal : static_cast<T>(sum);
}

// How many decimal places a number needs until its first digit shows: 2 for 0.05. 0 from 1 upwards, for zero,
// negative numbers and NaN.
int32_t getDecimalPointPlaces(float number);

// The filled part of a bar, 0 to 1; full when max is 0.
constexpr float CalcRate(int32_t cur, int32_t max) {
    return max == 0 ? 1 : Clamp01(static_cast<float>(cur) / static_cast<float>(max));
}

// 0 to 1, fast at first, for a val of 0 to 1.
float EaseOut(float val);
// 0 to 1 in four bounces that grow, for a val of 0 to 1.
float BounceLogic(float val);

} // namespace MathHelper
} // namespace game

#pragma once

#include <cstdint>

// Waves and easings of shakes, and the angles and lengths that go with them. Times are in any one unit;
// progress stays within 0 and the total, and over a total of 0 it is complete at once.
namespace game::Math {

constexpr float DEG_45 = 0.7853982f;
constexpr float DEG_90 = 1.5707964f;
constexpr float DEG_180 = 3.1415927f;
constexpr float DEG_270 = 4.712389f;
constexpr float DEG_360 = 6.2831855f;

constexpr int32_t UNIT_M = 1;
constexpr int32_t UNIT_KM = 1000;
constexpr float UNIT_CM = 0.01f;

// A sine of so many periods that fades from the amplitude to 0.
float CalcSineWave(float waveCycle, float amplitude, float totalTime, float progressTime);
// The same, but it grows over the first half and fades over the second.
float CalcSineBiWave(float waveCycle, float amplitude, float totalTime, float progressTime);

// A value on a curve from the minimum to the maximum, fast at first.
float CalcSineCurve(float minValue, float maxValue, float totalValue, float progressValue);
// A value on a curve to the maximum in the middle, and back.
float CalcSineBiCurve(float minValue, float maxValue, float totalValue, float progressValue);

} // namespace game::Math

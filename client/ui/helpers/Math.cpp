/*
 * Turns elapsed time into shake offsets and eased values. Each function first gets its progress
 * from 0 to 1 and then puts it through a sine.
 */
#include "client/ui/helpers/Math.h"

#include "core/math/MathHelper.h"

namespace game::Math {

using MathHelper::Clamp01;
using MathHelper::Sin;

// The total is tested first, as 0 / 0 would give NaN.
static float progress(float total, float done) {
    return total == 0 ? 1 : Clamp01(done / total);
}

float CalcSineWave(float waveCycle, float amplitude, float totalTime, float progressTime) {
    const float p = progress(totalTime, progressTime);
    // With 2 periods, amplitude 10 and p = 0.125 this is 10 * 0.875 * Sin(90 degrees) = 8.75.
    return amplitude * (1 - p) * Sin(DEG_360 * waveCycle * p);
}

float CalcSineBiWave(float waveCycle, float amplitude, float totalTime, float progressTime) {
    const float p = progress(totalTime, progressTime);
    // Both p = 0.25 and p = 0.75 give 0.5, and the peak of 1 is at p = 0.5.
    const float envelope = p < 0.5f ? 2 * p : 1 - 2 * (p - 0.5f);
    return Sin(DEG_360 * waveCycle * p) * amplitude * envelope;
}

float CalcSineCurve(float minValue, float maxValue, float totalValue, float progressValue) {
    return minValue + (maxValue - minValue) * Clamp01(Sin(DEG_90 * progress(totalValue, progressValue)));
}

float CalcSineBiCurve(float minValue, float maxValue, float totalValue, float progressValue) {
    return minValue + (maxValue - minValue) * Clamp01(Sin(DEG_180 * progress(totalValue, progressValue)));
}

} // namespace game::Math

/*
 * Scalar helpers that loop, branch or draw random numbers. Both Max overloads share one search,
 * and BounceLogic is put together from four parabolas of the same shape.
 */
#include "core/math/MathHelper.h"

#include "core/random/MersenneTwister.h"

namespace game::MathHelper {
namespace {

template <class T>
T largest(std::span<const T> vals) {
    T result = std::numeric_limits<T>::lowest();
    for (const T value : vals) {
        if (value > result) result = value;
    }
    return result;
}

// One bounce: a parabola with its lowest point at `middle`.
float bounce(float val, float middle, float lowest) {
    const float distance = val - middle;
    return lowest + distance * (distance * 7.5625f);
}

} // namespace

double random() {
    return MersenneTwister::instance.NextDouble();
}

float ClampAngle(float angle, float min, float max) {
    // Only one turn is taken back: 370 becomes 10, but 800 becomes 440 and then meets the clamp.
    if (angle < -360) angle += 360;
    if (angle > 360) angle -= 360;
    return Clamp(angle, min, max);
}

float Min(std::span<const float> values) {
    if (values.empty()) return 0;
    float result = values.front();
    for (const float value : values) {
        if (value < result) result = value;
    }
    return result;
}

float Max(std::span<const float> vals) {
    return largest(vals);
}

int32_t Max(std::span<const int32_t> vals) {
    return largest(vals);
}

int32_t getDecimalPointPlaces(float number) {
    // Written as a negation so that NaN leaves here too.
    if (!(number > Epsilon) || number >= 1) return 0;
    // 0.05 is below 0.1 but not below 0.01, so the loop ends with 2.
    int32_t count = 0;
    double scale = 1;
    // Compared with the float nearest to 0.1, 0.01 ..., so that 0.01 counts as written.
    do {
        scale *= 10;
        ++count;
    } while (number < static_cast<float>(1 / scale));
    return count;
}

float EaseOut(float val) {
    return Sin(val * 1.5707965f);
}

float BounceLogic(float val) {
    // Neighbouring pieces meet at a height of about 1. Limits, middles and low points belong
    // together: changing one alone makes the curve jump.
    if (val < 0.363636f) return bounce(val, 0, 0);
    if (val < 0.727272f) return bounce(val, 0.545454f, 0.75f);
    if (val < 0.90909f) return bounce(val, 0.818181f, 0.9375f);
    return bounce(val, 0.9545454f, 0.984375f);
}

} // namespace game::MathHelper

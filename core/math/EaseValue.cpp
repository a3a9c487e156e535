/*
 * Bends linear progress into a curve: GetEaseVal clamps the input once, picks the curve and hands
 * the flag for steeper bending to the three sine curves. The curves rely on that clamp, and each
 * runs from 0 to 1.
 */
#include "core/math/EaseValue.h"

#include <numbers>

namespace game::EaseValue {
namespace {

constexpr double quarterTurn = std::numbers::pi / 2;

float easeIn(float v, bool steeper) {
    const float eased = static_cast<float>(1 + std::sin((1 - v) * -quarterTurn));
    return steeper ? eased * eased : eased;
}

float easeOut(float v, bool steeper) {
    const float eased = static_cast<float>(std::sin(v * quarterTurn));
    return steeper ? 1 - (1 - eased) * (1 - eased) : eased;
}

float easeInOut(float v, bool steeper) {
    const float angle = v * -MathHelper::pi2;
    // Progress minus one full sine wave: slow at both ends and quickest in the middle. For 0.25
    // this gives about 0.091, and the steeper form about 0.017.
    const float eased = v + static_cast<float>(std::sin(double{angle}) / double{MathHelper::pi2});
    if (!steeper) return eased;
    const float fromMiddle = eased * 2 - 1;
    const float toEnd = 1 - MathHelper::Abs(fromMiddle);
    return 0.5f + (1 - toEnd * toEnd) * std::copysign(1.0f, fromMiddle) * 0.5f;
}

} // namespace

float GetEaseVal(float factor, Method method, bool steeperCurves) {
    const float v = MathHelper::Clamp01(factor);
    switch (method) {
        case Method::EaseIn:
            return easeIn(v, steeperCurves);
        case Method::EaseOut:
            return easeOut(v, steeperCurves);
        case Method::EaseInOut:
            return easeInOut(v, steeperCurves);
        case Method::BounceIn:
            return BounceLogic(v);
        case Method::BounceOut:
            // BounceIn turned about its middle point, so the bounces come at the start.
            return 1 - BounceLogic(1 - v);
        case Method::Linear:
            break;
    }
    return v;
}

} // namespace game::EaseValue

/*
 * Runs a table of factors through the easing curves and compares the results exactly, so even a
 * change in rounding fails.
 */
#include "core/math/EaseValue.h"

#include <gtest/gtest.h>

#include "core/generic/EnumUtil.h"

namespace game {
namespace {

TEST(EaseValue, Curves) {
    using enum EaseValue::Method;
    struct Case {
        float factor;
        EaseValue::Method method;
        bool steeper;
        float eased;
    };
    // Factors beyond 0 to 1 count as the nearer end. Steeper squares the curve: EaseIn at 0.5
    // gives 1 - cos(45°) = 0.2929, and squared 0.0858. EaseOut squares what is left to 1 instead:
    // 1 - 0.0858 = 0.9142.
    const Case cases[] = {
        {2, Linear, false, 1},
        {-1, Linear, false, 0},
        {0.9f, Linear, true, 0.9f},
        {0.5f, EaseIn, false, 0.29289323f},
        {0.5f, EaseIn, true, 0.08578645f},
        {0.5f, EaseOut, false, 0.70710677f},
        {0.5f, EaseOut, true, 0.91421354f},
        {0.25f, EaseInOut, false, 0.09084506f},
        {0.25f, EaseInOut, true, 0.0165056586f},
        {0.5f, EaseInOut, true, 0.5f},
        {0.3f, BounceIn, false, 0.680625081f},
        {0.3f, BounceOut, false, 0.0693738461f},
        {1, BounceIn, false, 1},
        {0, BounceOut, false, 0},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(EaseValue::GetEaseVal(c.factor, c.method, c.steeper), c.eased)
            << EnumUtil<EaseValue::Method>::ToString(c.method) << " at " << c.factor;
    }
}

} // namespace
} // namespace game

/*
 * Checks sine helpers at the start, at the end and outside of their time, and with a total of
 * zero. One table feeds two functions at once, with the expected value of each side by side.
 */
#include "client/ui/helpers/Math.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Math, WavesBeginAndEndAtRest) {
    const struct {
        float cycles, total, time, fading, swelling;
    } cases[] = {
        {1, 2, -1, 0, 0},        // before the start
        {1, 2, 0, 0, 0},         //
        {1, 2, 0.5f, 7.5f, 5},   // a quarter of the time, a peak of the sine
        {1, 2, 1.5f, -2.5f, -5}, //
        {1, 2, 2, 0, 0},         //
        {1.25f, 2, 9, 0, 0},     //
        {1.25f, 0, 0, 0, 0},     // no time at all
    };
    // At 0.5 of 2 a quarter of the time is gone and the sine is 1, so the fading wave has 10 *
    // 0.75 = 7.5. The other swells and fades, with half its strength at a quarter and at three
    // quarters of the time, hence 5 and -5.
    for (const auto& [cycles, total, time, fading, swelling] : cases) {
        EXPECT_NEAR(Math::CalcSineWave(cycles, 10, total, time), fading, 1e-5f) << time;
        EXPECT_NEAR(Math::CalcSineBiWave(cycles, 10, total, time), swelling, 1e-5f) << time;
    }
}

TEST(Math, CurvesStayBetweenTheirEnds) {
    const struct {
        float total, value, once, andBack;
    } cases[] = {{4, -1, 10, 10}, {4, 2, 17.0711f, 20}, {4, 4, 20, 10}, {4, 99, 20, 10}, {0, 0, 20, 10}};
    // Halfway, the first curve gives 10 + 10 * sin(45 degrees) = 17.0711, while the second is at
    // its peak of 20 and then returns to 10. Values outside count as the nearer end, and a total
    // of 0 counts as finished.
    for (const auto& [total, value, once, andBack] : cases) {
        EXPECT_NEAR(Math::CalcSineCurve(10, 20, total, value), once, 1e-4f) << value;
        EXPECT_NEAR(Math::CalcSineBiCurve(10, 20, total, value), andBack, 1e-4f) << value;
    }
}

} // namespace
} // namespace game

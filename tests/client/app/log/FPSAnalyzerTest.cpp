/*
 * Checks that the analyzer gathers the rates of frames and tells its listeners their mean whenever
 * one second of game time is full.
 */
#include "client/app/log/FPSAnalyzer.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(FPSAnalyzer, TellsTheMeanRateOfRealFramesOnceInEachIntervalOfGameTime) {
    TestEngine engine;
    FPSAnalyzer analyzer(1);
    std::vector<int32_t> told;
    const auto tell = [&](int32_t fps) { told.push_back(fps); };
    analyzer.Add(&engine, tell);
    analyzer.Add(&engine, tell); // still one listener
    const auto frames = [&](int count, float seconds) {
        while (count-- > 0) {
            FrameLoop::step(seconds);
            analyzer.OnTick();
        }
    };

    frames(4, 0.25f);
    EXPECT_EQ(told, std::vector{4});
    FrameLoop::timeScale = 0.5f;
    // At half speed a frame adds 0.125 seconds of game time, so it takes eight to fill the second,
    // but the rate stays 4 as it comes from real time.
    frames(7, 0.25f);
    frames(3, 0); // count for nothing
    EXPECT_EQ(told.size(), 1u);
    frames(1, 0.25f);
    EXPECT_EQ(told, (std::vector{4, 4}));

    FrameLoop::timeScale = 0; // a pause does not count either
    frames(10, 0.25f);
    FrameLoop::timeScale = 1;
    frames(1, 0.5f);
    frames(4, 0.125f);
    // The sum gives 6.8, and the fraction is dropped.
    EXPECT_EQ(told, (std::vector{4, 4, 6})); // (2 + 4 * 8) / 5

    analyzer.Invoke(60);
    analyzer.Clear();
    analyzer.Invoke(61);
    EXPECT_EQ(told.back(), 60);
}

} // namespace
} // namespace game

#include "engine/loop/MachineSleep.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

// A phone stops the program that nobody sees. Else who comes back finds all that an hour does to a game.
TEST(MachineSleep, CountsTheTimeInWhichTheProgramStoodStill) {
    TestEngine engine;
    MachineSleep sleep([] { return 0.0; });
    EXPECT_EQ(sleep.frameOf(2), 2);
    EXPECT_LT(sleep.frameOf(3600), 1);
    const double time = FrameLoop::time(), realTime = FrameLoop::realTime();
    double woken = 0;
    for (int i = 0; i < 2; ++i) sleep.makeUp([&](double seconds) { woken += seconds; });
    EXPECT_EQ(woken, 3600);
    EXPECT_EQ(FrameLoop::time(), time);
    EXPECT_NEAR(FrameLoop::realTime() - realTime, 3600, 1e-3);
}

} // namespace
} // namespace game

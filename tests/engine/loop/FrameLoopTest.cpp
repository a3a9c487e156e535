/*
 * Checks the frame loop: the order of steps within a frame, its clocks, actions posted from other
 * threads, and what happens when an action fails. Steps writes a word for each step that reaches
 * it, so that a whole frame can be compared as one string. Each test drives the loop by hand,
 * through the engine or with step().
 */
#include "engine/loop/FrameLoop.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/generic/EventLink.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Steps : public Component {
public:
    std::string log;

    void onStart() override { log += "start "; }
    void onFrame() override {
        log += "frame ";
        if (once_) return;
        once_ = true;
        // Started only once, in the first frame, so that the task goes on in the second.
        start(follow());
    }
    void onLateFrame() override { log += "late "; }
    void onDestroy() override { log += "destroy "; }

private:
    Routine follow() {
        co_await nextFrame();
        log += "task ";
        // The object stays until the end of the frame, which is why "late", "place" and "draw"
        // still follow "task".
        object()->destroy();
        co_await endOfFrame();
        log += "end ";
    }
    bool once_ = false;
};

TEST(FrameLoop, HasOneOrder) {
    TestEngine engine;
    auto* steps = SceneObject::create("steps")->add<Steps>();
    // These listen in the reverse of the expected order, which shows that the loop sets the order
    // and not the time of listening.
    steps->listen(FrameLoop::drawing, [steps] { steps->log += "draw "; });
    steps->listen(FrameLoop::placing, [steps] { steps->log += "place "; });
    steps->listen(FrameLoop::readingInput, [steps] { steps->log += "input "; });
    FrameLoop::post([steps] { steps->log += "posted "; });
    const Ref<SceneObject> object = steps->object();
    engine.frames(1);
    EXPECT_EQ(std::exchange(steps->log, ""), "posted input start frame late place draw ");

    std::string& log = steps->log;
    std::string last;
    FrameLoop::post([&] { log += "posted "; });
    SceneObject::create("last")->destroy();
    steps->object()->add<Steps>(); // its steps come after those of the older one
    // Copies the log while it still exists, since the object is destroyed at the end of this frame
    // and the reference must not be read afterwards. It listens after the component did, so "draw"
    // is already in it.
    const EventLink hearing(FrameLoop::drawing, [&] { last = log; });
    engine.frames(1);
    EXPECT_EQ(last, "posted input frame task late place draw ");
    EXPECT_FALSE(object);
}

TEST(FrameLoop, KeepsItsTimeWithinAFrame) {
    TestEngine engine;
    const double time = FrameLoop::time(), realTime = FrameLoop::realTime();
    const uint64_t frame = FrameLoop::frame();
    // Half speed: a step of 0.25 moves the game time by 0.125 and the real time by the full 0.25.
    FrameLoop::timeScale = 0.5f;
    FrameLoop::step(0.25f);
    EXPECT_DOUBLE_EQ(FrameLoop::time(), time + 0.125);
    EXPECT_DOUBLE_EQ(FrameLoop::realTime(), realTime + 0.25);
    EXPECT_FLOAT_EQ(FrameLoop::deltaTime(), 0.125f);
    EXPECT_EQ(FrameLoop::frame(), frame + 1);
}

TEST(FrameLoop, ParallelThreadsHandTheirResultsOver) {
    TestEngine engine;
    int sum = 0;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        // The sum needs no lock, because the posted actions run in the frame loop and not in the
        // threads that post them.
        threads.emplace_back([&sum] {
            for (int j = 0; j < 100; ++j) FrameLoop::post([&sum] { ++sum; });
        });
    }
    const bool all = engine.soon([&] { return sum == 400; });
    // Joined whether or not the sum was reached, as destroying a thread that is still joinable
    // ends the program.
    for (std::thread& each : threads) each.join();
    EXPECT_TRUE(all);
}

TEST(FrameLoop, LogsWhatFailsAndGoesOn) {
    TestEngine engine;
    LogCapture log;
    std::string inner;
    FrameLoop::post([] { throw Exception("lost"); });
    FrameLoop::post([&] { engine.frames(1); }); // a frame within another
    FrameLoop::post([&] { inner = "next"; });
    // The exception and the inner frame leave a line each in the log, and the third action has to
    // run in spite of both.
    engine.frames(1);
    EXPECT_EQ(inner, "next");
    EXPECT_EQ(log.lines().size(), 2u);
}

} // namespace
} // namespace game

/*
 * Checks the life of a routine that runs on behind a handle: its start, its steps frame by frame
 * and the ways it can end. Coroutines and Finished listeners write into one string, so the order
 * of events can be read off as text. Listeners get true after Stop and false after a natural end,
 * while Destroy, an error or the loss of the owner ends the routine without a word to them. The
 * last part shows the handle in use by a component and by a plain function.
 */
#include "client/ui/routines/GlobalRoutine.h"

#include <algorithm>
#include <functional>

#include "core/text/Format.h"
#include "engine/objects/SceneObject.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

Routine nothing() {
    // co_return makes this a coroutine although it does no work, and it still takes a frame until
    // its end is told.
    co_return;
}
Routine steps(std::string& log) {
    for (const char* step : {"1", "2", "3"}) {
        log += step;
        // There is a wait after the last step too, so three steps need a fourth frame to finish.
        co_await nextFrame();
    }
}
Routine sleeps(std::string& log) {
    log += "sleeps ";
    co_await seconds(5);
    log += "wakes ";
}
Routine fails() {
    throw Exception("no step");
    // Never reached, but without it the function would be no coroutine, and the exception would
    // leave the call itself instead of the running routine.
    co_return;
}

class GlobalRoutineTest : public testing::Test {
protected:
    TestEngine engine;
    std::string log;

    void listen(GlobalRoutine routine, std::string name = "") {
        // The name is copied into the listener, which is called long after listen has returned.
        routine.Finished([this, name](bool manual) { log += name + (manual ? "stopped" : "done"); });
    }
    Component* owner() { return SceneObject::create("owner")->add<GlobalRoutineManager>(); }
};

TEST_F(GlobalRoutineTest, BeginsAFrameAfterItsStartAndTellsItsEnd) {
    // The false holds the routine back until Start, so the two frames below pass without a step.
    GlobalRoutine routine = GlobalRoutine::Get(steps(log), false);
    listen(routine);
    engine.frames(2);
    EXPECT_FALSE(routine.Running());
    routine.Start();
    routine.Start(); // nothing more
    EXPECT_EQ(log, "");
    engine.frames(1);
    EXPECT_EQ(log, "1");
    engine.frames(2);
    EXPECT_EQ(log, "123");
    EXPECT_TRUE(routine.Running());
    engine.frames(1);
    EXPECT_EQ(log, "123done");
    EXPECT_FALSE(routine.Running());

    listen(GlobalRoutine::Get(nothing()), " nothing ");
    engine.frames(1);
    EXPECT_EQ(log, "123done nothing done");
}

TEST_F(GlobalRoutineTest, IsStoppedOnceItsWaitIsOver) {
    GlobalRoutine routine = GlobalRoutine::Get(sleeps(log));
    listen(routine);
    engine.frames(1);
    // Running turns false at once, but the listener is told only when the five seconds are over:
    // 4.9 are too few, 0.2 more are enough. The coroutine itself is not resumed, so "wakes" is not
    // written.
    routine.Stop();
    EXPECT_FALSE(routine.Running());
    engine.wait(4.9f);
    EXPECT_EQ(log, "sleeps ");
    engine.wait(0.2f);
    EXPECT_EQ(log, "sleeps stopped");
}

TEST_F(GlobalRoutineTest, EndsAtOnceAndSilentlyWhenItIsDestroyed) {
    GlobalRoutine routine = GlobalRoutine::Get(steps(log));
    listen(routine);
    engine.frames(1);
    routine.Destroy();
    EXPECT_FALSE(routine.Running());
    engine.frames(3);
    EXPECT_EQ(log, "1");
}

TEST_F(GlobalRoutineTest, TakesNoStepWhileItIsPaused) {
    GlobalRoutine routine = GlobalRoutine::Get(steps(log));
    listen(routine);
    engine.frames(1);
    routine.Pause();
    engine.frames(5);
    EXPECT_TRUE(routine.Running() && routine.Paused());
    EXPECT_EQ(log, "1");
    routine.Unpause();
    engine.frames(1);
    EXPECT_EQ(log, "12");
    routine.Pause();
    // A pause does not hold up a stop: the listener hears of it at the next frame, and step 3 is
    // not taken.
    routine.Stop();
    engine.frames(1);
    EXPECT_EQ(log, "12stopped");
}

TEST_F(GlobalRoutineTest, EndsWithAnErrorWhenItFailsOrShouldStartOver) {
    LogCapture errors;
    GlobalRoutine routine = GlobalRoutine::Get(steps(log));
    listen(routine);
    engine.frames(1);
    // A coroutine cannot be rewound, so Reset ends it with a logged error. The failing routine
    // logs the second one, and neither tells its listener.
    routine.Reset();
    listen(GlobalRoutine::Get(fails()));
    engine.frames(3);
    EXPECT_EQ(log, "1");
    EXPECT_FALSE(routine.Running());
    EXPECT_EQ(errors.lines().size(), 2u);
}

TEST_F(GlobalRoutineTest, AKeptHandleDoesNothingToTheNextRoutine) {
    GlobalRoutine old = GlobalRoutine::Get(nothing());
    listen(old, "old ");
    engine.frames(1);
    GlobalRoutine next = GlobalRoutine::Get(steps(log));
    listen(next, " next ");
    // The routine of this handle is over, so none of these calls may touch the one that runs now,
    // and a listener added through it is not called.
    old.Stop();
    old.Pause();
    old.Reset();
    old.Destroy();
    old.Start();
    listen(old, "never ");
    EXPECT_TRUE(!old.Running() && !old.Paused());
    engine.frames(4);
    EXPECT_EQ(log, "old done123 next done");
}

TEST_F(GlobalRoutineTest, WhoeverHearsOfItsEndMayDestroyItsOwner) {
    for (const bool stops : {false, true}) {
        log = "";
        Component* window = owner();
        GlobalRoutine routine = GlobalRoutine::Get(window, steps(log));
        // The first listener destroys the owner and puts a new routine into the very handle that
        // is reporting. The second listener must still be called, hence "done" or "stopped" before
        // the new 123.
        routine.Finished([&](bool) {
            window->object()->destroyNow();
            routine = GlobalRoutine::Get(steps(log));
        });
        listen(routine);
        engine.frames(1);
        if (stops) routine.Stop();
        // Both conditions are needed, because the log already ends with 3 while the first routine
        // still waits for its last frame.
        engine.until([&] { return !routine.Running() && log.ends_with("3"); }, 1);
        EXPECT_EQ(log, stops ? "1stopped123" : "123done123");
    }
}

TEST_F(GlobalRoutineTest, EndsWithItsOwner) {
    Component* window = owner();
    // The listener holds a second reference, so a count of 1 later proves that it was released and
    // not merely skipped.
    const auto held = std::make_shared<int>();
    GlobalRoutine routine = GlobalRoutine::Get(window, steps(log));
    routine.Finished([this, held](bool) { log += "never"; });
    engine.frames(1);
    window->object()->setActive(false);
    EXPECT_FALSE(routine.Running());
    EXPECT_EQ(held.use_count(), 1) << "whoever waited for the end is let go";
    // A routine given to an inactive owner is over from the start, and activating the owner again
    // brings neither of the two back.
    GlobalRoutine late = GlobalRoutine::Get(window, steps(log));
    EXPECT_FALSE(late.Running());
    window->object()->setActive(true);
    engine.frames(2);
    EXPECT_EQ(log, "1");
}

TEST_F(GlobalRoutineTest, WithoutAnOwnerEndsWithTheScene) {
    GlobalRoutine routine = GlobalRoutine::Get(steps(log));
    listen(routine);
    engine.frames(1);
    Scenes::clear();
    EXPECT_FALSE(routine.Running());
    // Clearing the scenes ends what was running, but a new routine can begin right afterwards and
    // adds the second 1.
    GlobalRoutine::Get(steps(log));
    engine.frames(1);
    EXPECT_EQ(log, "11");
}

TEST_F(GlobalRoutineTest, TellsTheProgressOfATime) {
    std::vector<float> seen;
    const auto note = [&seen](float progress) { seen.push_back(progress); };
    GlobalRoutine::Get(note, 1);
    engine.until([&] { return !seen.empty() && seen.back() == 1; }, 2);
    EXPECT_EQ(seen.front(), 0);
    // One second gives the 0 at the start and about 30 values after it.
    EXPECT_NEAR(static_cast<double>(seen.size()), 31, 1);
    // With less_equal, is_sorted rejects equal neighbours too, so progress has to rise from call
    // to call.
    EXPECT_TRUE(std::ranges::is_sorted(seen, std::less_equal()));

    // Without any time there is a single call with the end value: 1, or 0 when inverted.
    for (const auto& [inverted, end] : {std::pair(false, 1.0f), std::pair(true, 0.0f)}) {
        seen.clear();
        GlobalRoutine::Get(note, 0, InterpolationType::Cubic, inverted);
        engine.frames(3);
        EXPECT_EQ(seen, std::vector{end});
    }
    seen.clear();
    GlobalRoutine::Get(note, 0.1f, InterpolationType::Cubic, true);
    engine.frames(1);
    EXPECT_EQ(seen, std::vector{1.0f});
}

TEST_F(GlobalRoutineTest, EasesProgress) {
    // Square is the root here, 0.5 for 0.25, and Quadratic is the square, 0.0625. SmoothStep gives
    // 3 * 0.0625 - 2 * 0.015625 = 0.15625.
    const std::pair<InterpolationType, float> cases[] = {
        {InterpolationType::Linear, 0.25f},         {InterpolationType::SmoothStep, 0.15625f},
        {InterpolationType::SmootherStep, 0.1035f}, {InterpolationType::Sinerp, 0.3827f},
        {InterpolationType::Coserp, 0.0761f},       {InterpolationType::Square, 0.5f},
        {InterpolationType::Quadratic, 0.0625f},    {InterpolationType::Cubic, 0.015625f},
        {InterpolationType::CircularEnd, 0.0318f}};
    for (const auto& [type, eased] : cases)
        EXPECT_NEAR(interpolate(type, 0.25f), eased, 1e-4f) << toText(type);
    for (const float v : {0.0f, 0.3f, 0.9f, 1.0f}) { // one curve mirrors the other
        EXPECT_NEAR(interpolate(InterpolationType::CircularStart, v),
                    1 - interpolate(InterpolationType::CircularEnd, 1 - v), 1e-6f);
        EXPECT_GE(interpolate(InterpolationType::RandomConstrained, v), v);
    }
}

TEST_F(GlobalRoutineTest, ThereIsOneForEachName) {
    GlobalRoutine first = GlobalRoutine::Get(steps(log), "search", false);
    GlobalRoutine::Get(sleeps(log), "search", false); // dropped
    engine.frames(1);
    EXPECT_EQ(log, "1");
    listen(first);
    // The true replaces the routine of that name: the first is stopped, its listener hears of it,
    // and the new one takes its first step in the same frame.
    GlobalRoutine::Get(sleeps(log), "search", true);
    engine.frames(1);
    EXPECT_EQ(log, "1stoppedsleeps ");
}

// --- How features use it ---

class ResultWindow : public Component {
public:
    std::string shown;

    void play(std::string item) {
        // Without this the old reveal would run on and write its item over the new one. On the
        // first play the handle is still empty, and the call does nothing.
        effect_.Stop();
        effect_ = GlobalRoutine::Get(this, reveal(std::move(item)));
        effect_.Finished([this](bool manual) { shown += manual ? "" : "!"; });
    }

private:
    // item is taken by value, because the coroutine outlives the call to play and needs its own
    // copy after the wait.
    Routine reveal(std::string item) {
        shown = "?";
        co_await seconds(1);
        shown = item;
    }

    GlobalRoutine effect_;
};

TEST_F(GlobalRoutineTest, PlaysAnEffectThatANewOneReplaces) {
    auto* window = SceneObject::create("window")->add<ResultWindow>();
    window->play("sword");
    engine.frames(2);
    EXPECT_EQ(window->shown, "?");
    // sword is stopped before its second is up, so its listener gets true and adds nothing. The
    // one "!" comes from shield.
    window->play("shield");
    engine.wait(3);
    EXPECT_EQ(window->shown, "shield!");
}

void closeSoon(Ref<SceneObject> notice) {
    const auto fade = [notice](float alpha) {
        // The routine has no owner and may outlast the notice, so the reference is checked at each
        // call.
        if (notice) notice->setPosition({alpha, 0, 0});
    };
    // The returned handle is dropped once the listener is added, and the routine goes on without
    // it. Inverted progress moves the notice from 1 down to 0.
    GlobalRoutine::Get(fade, 1, InterpolationType::SmoothStep, true).Finished([notice](bool) {
        if (notice) notice->setActive(false);
    });
}

TEST_F(GlobalRoutineTest, WorksForCodeWithoutAComponent) {
    SceneObject* notice = SceneObject::create("notice");
    closeSoon(notice);
    engine.frames(10);
    EXPECT_TRUE(notice->active());
    EXPECT_LT(notice->position().x, 1);
    engine.until([&] { return !notice->active(); }, 2);
    EXPECT_FALSE(notice->active());
}

} // namespace
} // namespace game

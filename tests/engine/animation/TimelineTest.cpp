/*
 * Drives a Timeline frame by frame and compares what it called, in order, as one line of text.
 * Clips on child objects, marker messages caught by Window and the onStopped handler all append to
 * the shared string notes, and noted() hands that over and empties it, so an expectation covers
 * just what came since the last one. Three frames make 0.1 s, from which the frame counts in the
 * tests follow. Playing prepares the clips, then begins and ends them and sends markers as their
 * times are passed.
 */
#include "engine/animation/TimelineClips.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

std::string notes;
std::string noted() {
    return std::exchange(notes, "");
}

class NotedClip : public TimelineClip {
public:
    // Kept as a number and not noted, since onTime comes again and again while the clip runs and
    // would flood the text.
    double time = -1;
    void onPrepare(Timeline&) override { note("prepare"); }
    void onBegin(Timeline&) override { note("begin"); }
    void onTime(Timeline&, double now) override { time = now; }
    void onEnd(Timeline&) override { note("end"); }

private:
    void note(const char* what) { notes += object()->name + "." + what + " "; }
};

// Sits on the parent of the timeline's object, so it shows that marker messages travel upwards.
class Window : public Component {
public:
    Ref<SceneObject> effect;
    void onMessage(std::string_view name, const std::any& argument) override {
        notes += std::string(name) + " ";
        // The marker holds its argument as text, yet a bool has to arrive here: any_cast throws on
        // another type.
        if (name == "setActive") effect->setActive(std::any_cast<bool>(argument));
    }
};

class TimelineTest : public testing::Test {
protected:
    TestEngine engine;
    Window* window = SceneObject::create("window")->add<Window>();
    Timeline* timeline = SceneObject::create("effect", window->object())->add<Timeline>();

    TimelineTest() {
        // The string is global and outlives each fixture, so leftovers of an earlier test must go.
        notes = "";
        window->effect = timeline->object();
        timeline->onStopped.add([] { notes += "stopped "; });
        engine.frames(1);
    }
    template <class T>
    T* addClip(const char* name, float start, float length) {
        // Each clip gets an object of its own below the timeline, whereas markers are components
        // on the timeline's object itself.
        T* clip = SceneObject::create(name, timeline->object())->add<T>();
        clip->start = start;
        clip->length = length;
        return clip;
    }
    void addMarker(float time, const char* message, const char* argument = "") {
        auto* marker = timeline->object()->add<TimelineMarker>();
        marker->time = time;
        marker->message = message;
        marker->argument = argument;
    }
};

TEST_F(TimelineTest, RunsItsClipsAndMarkersInOrder) {
    NotedClip* b = addClip<NotedClip>("b", 0.5f, 0.5f);
    // Added second but starting first, so the order seen must come from the start times. Its
    // object is inactive, which must not keep the clip from running.
    addClip<NotedClip>("a", 0, 0.5f)->object()->setActive(false);
    addMarker(0, "first");
    addMarker(1, "last");
    EXPECT_EQ(timeline->duration(), 1);
    timeline->play();
    engine.frames(6);
    EXPECT_EQ(noted(), "a.prepare b.prepare a.begin first ");
    engine.frames(12);
    EXPECT_EQ(noted(), "a.end b.begin ");
    // 18 frames are 0.6 s, and b began at 0.5, so a clip is told the time since its own start.
    EXPECT_NEAR(b->time, 0.1, 1e-4);
    engine.frames(20);
    // A marker at the very end is still sent, before the clips end and the timeline reports that
    // it stopped.
    EXPECT_EQ(noted(), "last b.end stopped ");
    EXPECT_NEAR(b->time, 0.5, 1e-4);
    EXPECT_EQ(timeline->time(), 1) << "it stays at its end";
    EXPECT_FALSE(timeline->playing());

    timeline->play();
    engine.frames(3);
    EXPECT_EQ(noted(), "a.prepare b.prepare a.begin first ");
    // Playing again after the end starts from 0, not from the end where it stayed.
    EXPECT_NEAR(timeline->time(), 0.1, 1e-4);
}

TEST_F(TimelineTest, AJumpSendsWhatItPasses) {
    addClip<NotedClip>("a", 1, 1);
    addMarker(2.5f, "dissolve");
    timeline->length = 3;
    timeline->setTime(0.5);
    timeline->play();
    engine.frames(1);
    EXPECT_EQ(noted(), "a.prepare ");
    timeline->setTime(3);
    engine.frames(1);
    // Jumping from about 0.53 to 3 skips the whole clip, yet its begin and end are both sent, as
    // is the marker at 2.5.
    EXPECT_EQ(noted(), "a.begin a.end dissolve stopped ");

    // It repeats a part, and what lies before its first time is not passed.
    timeline->setTime(2.6);
    timeline->play();
    engine.frames(2);
    // Going back from about 2.67 to 2.2 and then on for 0.4 s passes 2.5, so the marker is sent,
    // though it was not on the start at 2.6. The clip at 1 to 2 lies before both and stays silent.
    timeline->setTime(2.2);
    engine.frames(12);
    EXPECT_EQ(noted(), "a.prepare dissolve ");
}

Routine noteEnd(Ref<Timeline> timeline, std::string what) {
    co_await timeline->ended();
    notes += what;
}

TEST_F(TimelineTest, WhoeverWaitsForTheEndGoesOn) {
    timeline->length = 0.2f;
    for (const bool hidden : {false, true}) {
        timeline->play();
        // The routine runs on the window, not on the timeline's object, so hiding the latter does
        // not take the waiting routine with it. In the second round hiding comes after 0.1 of 0.2
        // s and must count as an end.
        window->start(noteEnd(timeline, "goes on "));
        engine.frames(3);
        EXPECT_EQ(noted(), "");
        if (hidden) timeline->object()->setActive(false);
        engine.frames(5);
        EXPECT_EQ(noted(), "stopped goes on ");
    }
}

TEST_F(TimelineTest, PausesAndStops) {
    addClip<NotedClip>("a", 0, 1);
    timeline->play();
    engine.frames(3);
    timeline->pause();
    engine.frames(3);
    // A pause ends the running clip but does not report a stop. Playing on begins the clip again
    // without a second prepare and continues from 0.1.
    EXPECT_EQ(noted(), "a.prepare a.begin a.end ");
    timeline->play();
    engine.frames(3);
    EXPECT_NEAR(timeline->time(), 0.2, 1e-4);
    timeline->stop();
    // No frame lies between stop() and this line, so the clip's end and the report come within the
    // call.
    EXPECT_EQ(noted(), "a.begin a.end stopped ");
    EXPECT_EQ(timeline->time(), 0);
    timeline->play();
    engine.frames(1);
    timeline->object()->setActive(false);
    EXPECT_EQ(noted(), "a.prepare a.begin a.end stopped ");
    timeline->play();
    // An inactive timeline refuses to play.
    EXPECT_FALSE(timeline->playing()) << "nobody would wait for its end in vain";
}

TEST_F(TimelineTest, CanHideItselfAtItsEnd) {
    // The only marker also sets the duration, so the object is hidden in the very step that
    // reaches the end. The stop must be reported once, not twice, and the time stays at the end
    // instead of going to 0 as after stop().
    addMarker(0.1f, "setActive", "false");
    timeline->play();
    engine.frames(5);
    EXPECT_FALSE(timeline->object()->active());
    EXPECT_EQ(noted(), "setActive stopped ");
    EXPECT_EQ(timeline->time(), timeline->duration()) << "whoever waits for the end goes on";
}

TEST_F(TimelineTest, MayBeStoppedByWhatItRuns) {
    timeline->length = 1;
    addMarker(0.1f, "skip");
    addMarker(0.1f, "never");
    addMarker(1, "never");
    struct Skips : Component {
        // Stops the timeline from inside its own message. This component is on the timeline's
        // object and hears the message before the window does, hence "stopped" before "skip". The
        // second marker of the same time must then not be sent.
        void onMessage(std::string_view, const std::any&) override { object()->get<Timeline>()->stop(); }
    };
    timeline->object()->add<Skips>();
    timeline->play();
    engine.frames(60);
    EXPECT_EQ(noted(), "stopped skip ");
}

TEST_F(TimelineTest, BeginsAnewWhenItLoops) {
    timeline->loop = true;
    addClip<NotedClip>("a", 0, 0.5f);
    addMarker(0.25f, "tick");
    timeline->play();
    // 35 frames are about 1.17 s: two rounds of 0.5 s and 0.17 s of a third, which has begun the
    // clip but not reached the tick. Clips are prepared once for all rounds, and no stop is
    // reported between them.
    engine.frames(35);
    EXPECT_EQ(noted(), "a.prepare a.begin tick a.end a.begin tick a.end a.begin ");
    EXPECT_TRUE(timeline->playing());
}

TEST_F(TimelineTest, SwitchesObjectsOnAndMovesFigures) {
    SceneObject* early = SceneObject::create("early");
    SceneObject* late = SceneObject::create("late");
    addClip<ActivationClip>("one", 0.1f, 0.3f)->target = early;
    addClip<ActivationClip>("two", 0.5f, 0.5f)->target = late;

    SceneObject* arm = SceneObject::create("arm", late);
    AnimationClip wave;
    wave.setName("wave");
    wave.length = 0.5f;
    wave.bones = {"arm"};
    wave.times = {{0, 0.5f}};
    // Two keys of x, y, z: the arm rises from 0 to 1 in 0.5 s, so it is at 0.4 after 0.2 s.
    wave.tracks = {{.values = {0, 0, 0, 0, 1, 0}}};
    auto* motion = addClip<MotionClip>("three", 0, 0.4f);
    motion->target = SceneObject::create("figure")->add<Animation>();
    motion->clip = "wave";
    // The clip names its bone "arm", so the arm has to be below the figure that plays it.
    arm->setParent(motion->target->object());
    motion->target->add(&wave);

    timeline->play();
    engine.frames(1);
    // The object is off already before its clip begins at 0.1, not just after it has ended.
    EXPECT_FALSE(early->active());
    engine.frames(5);
    EXPECT_TRUE(early->active());
    EXPECT_NEAR(arm->localPosition().y, 0.4, 1e-3);
    engine.frames(8);
    EXPECT_FALSE(early->active());
    // The motion clip ends at 0.4, before the wave's own 0.5 s are over, which leaves the arm at
    // 0.8.
    EXPECT_NEAR(arm->localPosition().y, 0.8, 1e-3) << "it stays as it was at the end of its clip";
    EXPECT_FALSE(motion->target->playing());
    engine.frames(30);
    // This clip ends together with the timeline at 1, and its object stays on, unlike the one
    // whose clip ended midway.
    EXPECT_TRUE(late->active());
}

} // namespace
} // namespace game

/*
 * Times the engine's own work in two halves: first making, stepping and destroying a crowd of
 * objects, then making windows from a component's declaration, from a template's text and as
 * copies. The first half shares makeCrowd and the second shares the loop in makeAndDestroy. Where
 * making is measured, the clock is paused while the result is destroyed and one more frame passes,
 * so that no round pays for the one before.
 */
#include <benchmark/benchmark.h>

#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Layout.h"

// A crowded scene: 10,000 objects with three components, of which two have a frame step and one runs a task.
namespace game {
namespace {

constexpr int count = 10'000;

class Moves : public Component {
public:
    float way = 0;
    void onFrame() override { way += FrameLoop::deltaTime(); }
};

class Follows : public Component {
public:
    float way = 0;
    int frameOrder() const override { return FrameOrder::followers; }
    void onLateFrame() override { way += FrameLoop::deltaTime(); }
};

class Blinks : public Component {
public:
    int times = 0;
    // Has no end of its own: once started, it counts one and then waits for the next frame, again
    // and again. It has to be started from outside, since adding the component does not do so
    // here.
    Routine blink() {
        for (;;) {
            ++times;
            co_await nextFrame();
        }
    }
};

// Leaves the tasks of Blinks unstarted. Benchmarks that want them start them after this call, and
// BM_MakeObjects pays for objects and components alone.
SceneObject* makeCrowd() {
    SceneObject* crowd = SceneObject::create("crowd");
    for (int i = 0; i < count; ++i) {
        SceneObject* object = SceneObject::create("unit", crowd);
        object->add<Moves>();
        object->add<Follows>();
        object->add<Blinks>();
    }
    return crowd;
}

void BM_MakeObjects(benchmark::State& state) {
    for (auto _ : state) {
        SceneObject* crowd = makeCrowd();
        state.PauseTiming();
        crowd->destroyNow();
        FrameLoop::step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(BM_MakeObjects)->Unit(benchmark::kMillisecond);

void BM_FrameOfObjects(benchmark::State& state) {
    SceneObject* crowd = makeCrowd();
    for (Blinks* each : crowd->allInTree<Blinks>()) each->start(each->blink());
    // The first frame after the tasks start is left out of the timing, so that the rounds see only
    // the steady state.
    FrameLoop::step(0.01f);
    for (auto _ : state) FrameLoop::step(0.01f);
    crowd->destroyNow();
    FrameLoop::step(0.01f);
}
BENCHMARK(BM_FrameOfObjects)->Unit(benchmark::kMillisecond);

// Destroys objects one by one, as a list of players is cleared, with their tasks.
void BM_DestroyObjects(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        SceneObject* crowd = makeCrowd();
        for (Blinks* each : crowd->allInTree<Blinks>()) each->start(each->blink());
        FrameLoop::step(0.01f);
        // Fetched while the clock is paused, so that the timed part holds nothing but the
        // destruction.
        const auto all = crowd->children();
        state.ResumeTiming();
        for (SceneObject* each : all) each->destroy();
        // This frame is timed too, so whatever destroy() leaves for the next frame is counted. The
        // crowd object itself goes later, untimed.
        FrameLoop::step(0.01f);
        state.PauseTiming();
        crowd->destroyNow();
        FrameLoop::step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(BM_DestroyObjects)->Unit(benchmark::kMillisecond);

// --- Templates ---

// Has 40 parts.
class Board : public Component {
public:
    std::vector<Ref<Button>> buttons;
    std::vector<Ref<Label>> labels;
    COMPONENT
};
AUTHORED(Board, Component, several(20, buttons), several(20, labels))

// Has 21 objects, most of them with a place, a colour and a text.
std::string panelText() {
    std::string text = "panel: Image\n  box width 600 height 400\n  color 0.1 0.1 0.2\n";
    for (int i = 0; i < 10; ++i) {
        // Each round adds a button and its caption, which with the panel makes 1 + 10 * 2 = 21
        // objects. The last button starts at 9 * 60 = 540 and ends at 590, inside the width of
        // 600.
        text += format(
            "  Btn_{0}: Button, Image\n    box left {1} top 10 width 50 height 30\n    color 0.2 0.4 0.7\n"
            "    caption: Label\n      box left 0 right 0 top 0 bottom 0\n      text Button\n",
            i, i * 60);
    }
    return text;
}

// Times only the call of make, which gets the canvas as parent and must return the topmost object
// that it made, because that is what gets destroyed before the next round. Files that the caller
// added are removed at the end, so each benchmark has to add its own.
template <class Make>
void makeAndDestroy(benchmark::State& state, const Make& make) {
    SceneObject* canvas = SceneObject::create("canvas");
    canvas->need<Canvas>();
    for (auto _ : state) {
        SceneObject* made = make(canvas);
        state.PauseTiming();
        made->destroyNow();
        FrameLoop::step(0.01f);
        state.ResumeTiming();
    }
    canvas->destroyNow();
    Templates::removeAddedFiles();
    FrameLoop::step(0.01f);
}

void BM_MakeBareWindow(benchmark::State& state) {
    makeAndDestroy(state, [](SceneObject* canvas) { return Templates::make("Ui/Board", canvas); });
}
BENCHMARK(BM_MakeBareWindow)->Unit(benchmark::kMicrosecond);

// Shows a window without a template, until all of its parts have their texts and places.
void BM_ShowBareWindow(benchmark::State& state) {
    makeAndDestroy(state, [](SceneObject* canvas) {
        auto* board = Templates::make<Board>("Ui/Board", canvas);
        for (const auto& label : board->labels) label->setText("1,250");
        // Called by hand so that placing the parts falls into the timed part. Left to the next
        // frame, it would happen while the clock is paused.
        Layout::placeChanged();
        return board->object();
    });
}
BENCHMARK(BM_ShowBareWindow)->Unit(benchmark::kMicrosecond);

void BM_MakeTemplate(benchmark::State& state) {
    Templates::addFile("Ui/Panel", panelText());
    makeAndDestroy(state, [](SceneObject* canvas) { return Templates::make("Ui/Panel", canvas); });
}
BENCHMARK(BM_MakeTemplate)->Unit(benchmark::kMicrosecond);

void BM_CopyTemplate(benchmark::State& state) {
    Templates::addFile("Ui/Panel", panelText());
    // The original is made once, outside the timing, and has no parent. The canvas therefore does
    // not take it along when it is destroyed, and it needs its own destroyNow() at the end.
    SceneObject* panel = Templates::make("Ui/Panel", nullptr);
    makeAndDestroy(state, [=](SceneObject* canvas) { return Templates::copy(*panel, canvas); });
    panel->destroyNow();
}
BENCHMARK(BM_CopyTemplate)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

#include <benchmark/benchmark.h>

#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"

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
    Routine blink() {
        for (;;) {
            ++times;
            co_await nextFrame();
        }
    }
};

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
    FrameLoop::step(0.01f);
    for (auto _ : state) FrameLoop::step(0.01f);
    crowd->destroyNow();
    FrameLoop::step(0.01f);
}
BENCHMARK(BM_FrameOfObjects)->Unit(benchmark::kMillisecond);

// One by one, as a list of players is cleared, with their tasks.
void BM_DestroyObjects(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        SceneObject* crowd = makeCrowd();
        for (Blinks* each : crowd->allInTree<Blinks>()) each->start(each->blink());
        FrameLoop::step(0.01f);
        const auto all = crowd->children();
        state.ResumeTiming();
        for (SceneObject* each : all) each->destroy();
        FrameLoop::step(0.01f);
        state.PauseTiming();
        crowd->destroyNow();
        FrameLoop::step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(BM_DestroyObjects)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game

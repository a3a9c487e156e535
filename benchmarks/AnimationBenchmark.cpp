/*
 * Times a frame of the engine with 500 animated figures in the scene.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Walker.h"
#include "engine/animation/Animation.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"

// A crowd of figures that all walk.
namespace game {
namespace {

void BM_PoseFigures(benchmark::State& state) {
    const Model walker(makeWalker());
    SceneObject* crowd = SceneObject::create("crowd");
    for (int i = 0; i < 500; ++i) {
        // Start times from 0 to 4.99 put the figures at different points of the walk.
        walker.make(crowd)->need<Animation>().play("walk", WrapMode::Loop)->time = i * 0.01;
    }
    // The first frame after the creation stays out of the measurement.
    FrameLoop::step(0.01f);
    for (auto _ : state) FrameLoop::step(0.01f);
    crowd->destroyNow();
    FrameLoop::step(0.01f);
}
BENCHMARK(BM_PoseFigures)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game

/*
 * Times a sound effect together with the frames in which it plays, and reports how many
 * allocations its start makes on average. The count is read right before and after PlaySfx3D(), so
 * allocations made by the frames aren't included.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Allocations.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// A step of somebody, from its beginning to its end. Beginning takes no memory.
void BM_PlaySound(benchmark::State& state) {
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    ModuleManager::instance().start(ModuleManager::AddModule<SoundPlayer>());
    int64_t allocations = 0;
    const auto play = [&] {
        const int64_t before = allocationCount();
        SoundPlayer::PlaySfx3D("run", {});
        allocations += allocationCount() - before;
        // Two seconds of game time, so that the sound is over before the next one starts.
        FrameLoop::step(1);
        FrameLoop::step(1);
    };
    // The first sound is played untimed and its allocations are dropped, as it may have to prepare
    // what later ones reuse.
    play();
    allocations = 0;
    for (auto _ : state) play();
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations), benchmark::Counter::kAvgIterations);
    ModuleManager::Release();
    Scenes::clear();
}
BENCHMARK(BM_PlaySound);

} // namespace
} // namespace game

#include <benchmark/benchmark.h>

#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"

// The clocks that every battle asks all the time, by one thread and by eight at once.
namespace game {
namespace {

void BM_Now(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(TimeUtil::Now());
}
BENCHMARK(BM_Now)->Threads(1)->Threads(8);

void BM_GameTick(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(GameTime::GetGameTick());
}
BENCHMARK(BM_GameTick)->Threads(1)->Threads(8);

} // namespace
} // namespace game

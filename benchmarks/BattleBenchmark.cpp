#include <benchmark/benchmark.h>

#include "benchmarks/support/Allocations.h"
#include "tests/support/TestBattle.h"

// Frames of a battle with many units.
namespace game {
namespace {

constexpr float frame = 1 / 30.0f;

// Allocations are counted for each frame.
void BM_Frame(benchmark::State& state) {
    TestBattle battle;
    for (int64_t i = 0; i < state.range(0); ++i) {
        Monster& unit = battle.add(i % 2 == 0 ? Uid::PC : Uid::AI);
        unit.abilities.setAbility(MonsterAbilityType::MaxHp, 1000);
        unit.refreshParameter(); // wounded, so that it regenerates
    }
    int64_t now = 0;
    battle.world.update(frame, now);
    const int64_t before = allocationCount();
    for (auto _ : state) battle.world.update(frame, now += 333'333);
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_Frame)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

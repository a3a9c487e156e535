#include <benchmark/benchmark.h>

#include "sync/SynchronizerMem.h"

// Reading a set of numbers that somebody sent: as a game has them, and chosen to collide in a table that
// spreads its keys by a known factor.
namespace game {
namespace {

constexpr int count = 10'000;

bool collides(uint64_t key) {
    constexpr uint64_t factor = 0x9E3779B97F4A7C15; // 2^64 by the golden ratio, the usual one
    return (key * factor >> 32) % 16'384 == 0;
}

void BM_ReadHashSet(benchmark::State& state) {
    const bool chosen = state.range(0) != 0;
    Maybe<HashSet<int32_t>> set;
    for (int32_t key = 1; set.size() < count; ++key) {
        if (!chosen || collides(key)) set.edit().add(key);
    }
    SynchronizerMem writer(0);
    writer.sync("set", set);
    const std::vector<uint8_t> bytes = writer.getBuffer();
    for (auto _ : state) {
        SynchronizerMem reader(bytes);
        reader.sync("set", set);
    }
    state.SetItemsProcessed(state.iterations() * count);
    state.counters["bytes"] = static_cast<double>(bytes.size());
}
BENCHMARK(BM_ReadHashSet)->ArgName("chosen")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

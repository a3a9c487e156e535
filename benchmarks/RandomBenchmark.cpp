/*
 * Compares MersenneTwister with std::mt19937 of the standard library, first for raw 32-bit numbers
 * and then for numbers from a range. All start from the seed 1.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "core/random/MersenneTwister.h"

namespace game {
namespace {

void BM_Draw(benchmark::State& state) {
    MersenneTwister random(1);
    for (auto _ : state) benchmark::DoNotOptimize(random.genrand_int32());
}
BENCHMARK(BM_Draw);

void BM_StandardDraw(benchmark::State& state) {
    std::mt19937 random(1);
    for (auto _ : state) benchmark::DoNotOptimize(random());
}
BENCHMARK(BM_StandardDraw);

void BM_DrawFromRange(benchmark::State& state) {
    MersenneTwister random(1);
    for (auto _ : state) benchmark::DoNotOptimize(random.Next(1, 100));
}
BENCHMARK(BM_DrawFromRange);

void BM_StandardDrawFromRange(benchmark::State& state) {
    std::mt19937 random(1);
    // The standard distribution includes both ends, so this one draws from 1 to 99.
    std::uniform_int_distribution<int32_t> range(1, 99);
    for (auto _ : state) benchmark::DoNotOptimize(range(random));
}
BENCHMARK(BM_StandardDrawFromRange);

} // namespace
} // namespace game

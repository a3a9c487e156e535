#include <benchmark/benchmark.h>

#include "core/generic/EnumTable.h"

namespace game {
namespace {

// A name of the largest enumeration costs one hash, however many names there are.
void BM_EnumNameLookup(benchmark::State& state) {
    std::vector<EnumMember> members;
    for (int i = 0; i < state.range(0); ++i) members.push_back({"Ability_Accuracy_" + std::to_string(i), i});
    const EnumTable table(members);
    int i = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(table.parse(members[i].name, true));
        i = (i + 7919) % members.size();
    }
}
BENCHMARK(BM_EnumNameLookup)->Arg(200)->Arg(22'000);

} // namespace
} // namespace game

#include <benchmark/benchmark.h>

#include "client/store/chances/RewardProbDatas.h"
#include "client/ui/windows/Window.h"
#include "data/rewards/RewardTable.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What a box with thousands of things can give, with all chances: a list that players open.
void BM_ListChances(benchmark::State& state) {
    const SampleData data;
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    mine().team.raceType = "Crusader";
    constexpr const char* samples[] = {"Box_Hunter", "Box_Starter", "Pet_Summon", "Drop_Goblin"};
    RewardData box;
    box.pickType = RewardPickType::PickEach;
    while (std::ssize(box.items) < state.range(0)) {
        const RewardData& row = *Data::RewardTable()->Get(samples[box.items.size() % std::size(samples)]);
        box.items.insert(box.items.end(), row.items.begin(), row.items.end());
    }
    for (auto _ : state) benchmark::DoNotOptimize(RewardProbListBuilder::Build(box));
    Session::release();
}
BENCHMARK(BM_ListChances)->Arg(2000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

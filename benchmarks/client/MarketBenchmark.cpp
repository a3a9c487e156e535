// The player market.
#include <benchmark/benchmark.h>

#include "client/store/market/ItemNameSearch.h"
#include "core/text/Format.h"
#include "data/items/ItemData.h"

namespace game {
namespace {

// A key typed into the search by name, among 20,000 items: at most a millisecond.
void ItemNameSearch_Key(benchmark::State& state) {
    const char* const kinds[] = {"Sword", "Bow", "Staff", "Leather coat", "Plate gloves", "Necklace", "반지"};
    const char* const looks[] = {"Worn", "Fine", "Ancient", "Burning", "Frozen", "Blessed", "용사의"};
    const char* const typed[] = {"en", "ancient sword 1", "of the", "반지", "xyz"};
    const ItemData item;
    ItemNameSearch search;
    for (int32_t i = 0; i < 20'000; ++i) {
        search.add(item, format("{0} {1} of the {2}th king", looks[i % 7], kinds[i / 7 % 7], i));
    }
    std::size_t key = 0;
    for (auto _ : state) benchmark::DoNotOptimize(search.find(typed[key++ % std::size(typed)]));
}
BENCHMARK(ItemNameSearch_Key)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

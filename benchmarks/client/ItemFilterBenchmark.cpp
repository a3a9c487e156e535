/*
 * Times how the item filter picks from a bag of 10,000 things: the rules are built anew from the
 * filter in each round, as part of the cost, and the size of the last result is checked
 * afterwards.
 */
#include <benchmark/benchmark.h>

#include "client/inventory/filter/ItemFilterRules.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// What a filter takes of a bag in which every second thing matches it.
void BM_Filter10000Records(benchmark::State& state) {
    const SampleData data;
    const char* const names[] = {"WornSword_A",    "FineShield_B", "WornBow_C",   "FinePlateCoat",
                                 "WornRobeGloves", "CopperRing",   "HuntersBelt", "FineStaff_A"};
    std::vector<std::shared_ptr<ItemSchema>> items;
    for (uint64_t id = 1; id <= 10000; ++id) {
        items.push_back(makeItem(names[id % 8], id));
        // Runs of eight ids share a value, so each name occurs with both: 12 / 8 % 2 * 8 = 8, but
        // 17 / 8 % 2 * 8 = 0.
        items.back()->strengthen = static_cast<uint8_t>(id / 8 % 2 * 8);
    }
    const std::string values = "C;B;A;Crusader;Archer;Wizard;Strengthen_0_5;Option_0;Option_1;Option_2;\n";
    ItemFilter filter;
    filter.deserialize("Armor/" + values + "Accessory/" + values + "Weapon/" + values);
    std::size_t taken = 0;
    for (auto _ : state) {
        taken = ItemFilterRules(ItemFilter::WidgetType::InventorySell, filter).of(items).size();
    }
    if (taken < 4000 || taken > 6000) state.SkipWithError("it takes others");
}
BENCHMARK(BM_Filter10000Records)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

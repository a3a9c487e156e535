/*
 * Times the choice of field guide entries from a table of 800 rows, which is built here and put in
 * place of the shared one. Every round passes a new seed, so no two rounds ask for the same
 * choice.
 */
#include <benchmark/benchmark.h>

#include "data/collections/FieldGuideTable.h"
#include "data/framework/Data.h"
#include "records/fieldguide/FieldGuideInfo.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// Which of a week's entries the player sees, among 200 of each type.
void PickFieldGuide(benchmark::State& state) {
    const SampleData data;
    auto table = std::make_unique<FieldGuideTable>();
    for (int32_t id = 1; id <= 800; ++id) {
        auto row = std::make_unique<FieldGuideData>();
        row->id = id;
        // Odd ids get week 2 and even ids week 1. Each type has 400 ids in a row, so 200 fall into
        // each week, the number checked at the end.
        row->week = id % 2 + 1;
        const bool isHunt = id <= 400;
        row->type = isHunt ? FieldGuideType::Hunt : FieldGuideType::Acquisition;
        row->thumbnails.emplace_back().tid = isHunt ? "Wolf" : "HealingHerb";
        table->Add(std::move(row));
    }
    table->OnPostLoadData(false);
    Data::SetTable(typeid(FieldGuideTable), std::move(table));
    int32_t seed = 0;
    for (auto _ : state) FieldGuideInfo::UpdateSeedData(++seed, FieldGuideInfo::AddCntLimit, 30);
    if (FieldGuideInfo::fieldguideContainers[0]->size() != 200) state.SkipWithError("something is missing");
}
BENCHMARK(PickFieldGuide)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

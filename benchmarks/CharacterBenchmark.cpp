#include <benchmark/benchmark.h>

#include "benchmarks/support/ManyCollections.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What a client reads when the player selects a character that has played for years.
void ReadCharacter(benchmark::State& state) {
    TeamInfo sent;
    sent.team.Id = 123'456'789'012;
    for (int32_t i = 0; i < 1000; ++i) {
        const auto item = std::make_shared<ItemSchema>(sent.Id() + i, sent.Id());
        item->type = 1000 + i;
        item->strengthen = static_cast<uint8_t>(i % 20);
        item->option0 = i;
        sent.inventory.items.push_back(item);
    }
    for (int32_t i = 1; i <= 3000; ++i) sent.collection.AddCollected(i, 0, 0);
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(sent);
    for (auto _ : state) {
        SynchronizerMem s(bytes);
        TeamInfo received;
        received.sync(s);
        benchmark::DoNotOptimize(received);
    }
}
BENCHMARK(ReadCharacter)->Unit(benchmark::kMicrosecond);

// How it enters each of its battles, with two buffs of each of 3,000 collections.
void CreateHero(benchmark::State& state) {
    const SampleData data;
    addCollections(3000, [](CollectionData& row) {
        for (int32_t i = 0; i < 2; ++i) {
            row.buffs.push_back({MonsterAbilityType{1 + (row.id + i * 7) % 40}, Amount::Point(1)});
        }
    });
    TeamInfo team;
    team.team.raceType = "Crusader";
    for (int32_t id = 1; id <= 3000; ++id) team.collection.AddCollected(id, 0, 0);
    for (auto _ : state) benchmark::DoNotOptimize(team.CreateHero());
}
BENCHMARK(CreateHero)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

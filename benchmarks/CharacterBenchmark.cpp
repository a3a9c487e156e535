#include <benchmark/benchmark.h>

#include "data/collections/CollectionTable.h"
#include "records/collections/CollectionSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"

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

// What it is given for all its collections, each time that it enters a battle.
void SumCollectionBuffs(benchmark::State& state) {
    CollectionTable table;
    std::vector<std::shared_ptr<CollectionSchema>> complete;
    for (int32_t id = 1; id <= 3000; ++id) {
        auto row = std::make_unique<CollectionData>();
        row->id = id;
        for (int32_t i = 0; i < 3; ++i) {
            row->buffs.push_back({MonsterAbilityType{(id + i * 7) % 40}, Amount::Point(1)});
        }
        table.Add(std::move(row));
        complete.push_back(std::make_shared<CollectionSchema>(1, id));
    }
    for (auto _ : state) {
        MonsterInfo hero;
        table.ApplyStaticBuffs(hero, complete);
        benchmark::DoNotOptimize(hero);
    }
}
BENCHMARK(SumCollectionBuffs)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

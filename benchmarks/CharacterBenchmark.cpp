#include <benchmark/benchmark.h>

#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "state/collections/CollectionStock.h"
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

// Puts so many collections in place of the sample ones.
template <class Fill>
const CollectionTable& addCollections(int32_t count, Fill fill) {
    auto table = std::make_unique<CollectionTable>();
    for (int32_t id = 1; id <= count; ++id) {
        auto row = std::make_unique<CollectionData>();
        row->id = id;
        fill(*row);
        table->Add(std::move(row));
    }
    Data::SetTable(typeid(CollectionTable), std::move(table));
    return *Data::CollectionTable();
}

std::vector<ItemType> equipment() {
    std::vector<ItemType> types;
    for (const ItemData* const item : Data::ItemTable()->GetAll()) {
        if (item->isEquip()) types.push_back(item->id);
    }
    return types;
}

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

// What the list of 5,000 collections shows of a bag with 1,000 items.
void CountForCollections(benchmark::State& state) {
    const SampleData data;
    const std::vector<ItemType> types = equipment();
    const CollectionTable& table = addCollections(5000, [&](CollectionData& row) {
        CollectionMaterial& material = row.materials.emplace_back();
        material.matId = EnumUtil<ItemType>::ToString(types[static_cast<std::size_t>(row.id) % types.size()]);
        material.ConvertItemType();
    });
    Inventory bag(7);
    for (uint64_t id = 1; id <= 1000; ++id) {
        const auto item = std::make_shared<ItemSchema>(id, 7);
        item->type = static_cast<int32_t>(types[id * 5 % types.size()]);
        bag.addItem(item);
    }
    for (auto _ : state) {
        const CollectionStock stock(bag);
        int32_t found = 0;
        for (const CollectionData* const row : table.GetAll()) {
            found += stock.count(*row, row->materials[0]);
        }
        benchmark::DoNotOptimize(found);
    }
}
BENCHMARK(CountForCollections)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game

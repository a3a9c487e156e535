/*
 * Measures two separate things about rewards: rolling the loot of one killed monster, and finding
 * the store entries that can give an item. For the second, fillTables makes items, rewards and a
 * store and puts them into Data. AskForEveryItem then tests each item against each store entry,
 * while FindEveryItem builds one GoodsSources per round and asks that. Both show their number of
 * matches as found, so the two answers can be compared.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Allocations.h"
#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/GoodsSources.h"
#include "data/store/StoreTable.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What a killed monster gives: gold, experience, and four entries with a chance each.
void KillReward(benchmark::State& state) {
    const SampleData data;
    RewardData wolf;
    wolf.id = "wolf";
    wolf.points = {{RewardType::Gold, 2, 5}};
    const std::pair<const char*, float> loot[] = {
        {"WolfPelt", 0.5f}, {"SmallHealingPotion", 0.2f}, {"SmallManaPotion", 0.2f}, {"WornBow_C", 0.02f}};
    // The chances add up to 0.5 + 0.2 + 0.2 + 0.02 = 0.92 items for a kill, before anything that
    // level or bonus may change.
    for (const auto& [name, chance] : loot) {
        wolf.items.push_back({.type = RewardItem::Type::Item,
                              .itemType = EnumUtil<ItemType>::Parse(name, false),
                              .min = 1,
                              .max = 1,
                              .prob = chance});
    }
    const RewardData* const rows[] = {&wolf};
    TeamInfo hero;
    hero.team.raceType = "Crusader";
    hero.team.level = 29; // of 30
    MersenneTwister random(1);
    const int64_t before = allocationCount();
    for (auto _ : state) {
        benchmark::DoNotOptimize(RewardInfoCreator::createRewardInfo(
            random, hero, 29, RewardInfoCreator::BonusInfo::Null, rows, 20));
    }
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(KillReward);

// A store with a thousand boxes, which give three thousand items in some way.
void fillTables() {
    auto items = std::make_unique<ItemTable>();
    for (int32_t id = 1; id <= 3000; ++id) {
        auto item = std::make_unique<ItemData>();
        item->id = ItemType{id};
        // Gives 300 groups of ten items: the ids 5, 305, 605 and so on up to 2705 share group5.
        item->groups = {"group" + std::to_string(id % 300)};
        items->Add(std::move(item));
    }
    // With a fixed seed both store benchmarks get the same tables, without which their results
    // could not be compared.
    MersenneTwister random(1);
    auto rewards = std::make_unique<RewardTable>();
    for (int32_t i = 0; i < 2000; ++i) {
        auto reward = std::make_unique<RewardData>();
        reward->id = "reward" + std::to_string(i);
        // The draws may repeat, so an item can be in several rewards or in none.
        for (int32_t entry = 0; entry < 5; ++entry) {
            reward->items.push_back(
                {.type = RewardItem::Type::Item, .itemType = ItemType{random.Next(1, 3001)}});
        }
        // Drawn for each reward, whether it is used or not, so the numbers that follow do not
        // depend on the two conditions below. A reward may point to any other or to itself, so
        // whoever follows these references has to cope with circles.
        const std::string other = std::to_string(random.Next(2000));
        if (i % 4 == 0)
            reward->items.push_back({.type = RewardItem::Type::Reward, .group = "reward" + other});
        // These rewards have odd numbers and the store sells even ones, so they are reached only
        // by a reference from another reward.
        if (i % 10 == 1)
            reward->items.push_back({.type = RewardItem::Type::ItemGroup, .group = "group" + other});
        rewards->Add(std::move(reward));
    }
    auto store = std::make_unique<StoreTable>();
    for (int32_t i = 0; i < 1000; ++i) {
        auto entry = std::make_unique<StoreData>();
        entry->id = std::to_string(i);
        // Entry 3 sells reward6, so half of the 2000 rewards are sold directly.
        entry->rewardId1 = "reward" + std::to_string(i * 2);
        store->Add(std::move(entry));
    }
    // The tables move into Data under their types, and the benchmarks get them back from there.
    Data::SetTable(typeid(ItemTable), std::move(items));
    Data::SetTable(typeid(RewardTable), std::move(rewards));
    Data::SetTable(typeid(StoreTable), std::move(store));
}

// Where every item can be had in the store: asked one by one, and all together.
void AskForEveryItem(benchmark::State& state) {
    fillTables();
    for (auto _ : state) {
        int64_t found = 0;
        for (const ItemData* item : Data::ItemTable()->GetAll()) {
            // Shared by the thousand entries but begun anew for each item, since what it holds was
            // found out for that one item.
            RewardTable::Cache cache;
            for (const StoreData* entry : Data::StoreTable()->GetAll()) {
                // 3000 items and 1000 entries make three million of these calls in a round.
                found += RewardTable::IsItemIncludedInReward(entry->rewardId1, *item, cache);
            }
        }
        state.counters["found"] = static_cast<double>(found);
    }
}
BENCHMARK(AskForEveryItem)->Unit(benchmark::kMillisecond);

void FindEveryItem(benchmark::State& state) {
    fillTables();
    for (auto _ : state) {
        int64_t found = 0;
        // Built inside the timed loop, so that the preparation counts as part of the answer.
        const GoodsSources sources;
        for (const ItemData* item : Data::ItemTable()->GetAll()) {
            found += std::ssize(sources.find(*item).storeEntries);
        }
        state.counters["found"] = static_cast<double>(found);
    }
}
BENCHMARK(FindEveryItem)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game

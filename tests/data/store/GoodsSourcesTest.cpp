/*
 * Checks the reverse search from a thing to the rewards and store entries that lead to it,
 * directly or through other rewards and boxes. One set of tables is built by hand, with a cycle
 * and a dangling reference in it. The results are compared first with lists worked out by hand,
 * then with what RewardTable answers for each reward.
 */
#include "data/store/GoodsSources.h"

#include <gmock/gmock.h>

#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using GoodsType = RewardItem::Type;
using testing::ElementsAre;
using testing::IsEmpty;

// Keeps the order of the rows, so the comparisons below check the order of the results as well.
std::vector<std::string> idsOf(const auto& rows) {
    std::vector<std::string> ids;
    for (const auto* row : rows) ids.push_back(row->id);
    return ids;
}

// A chest and a bag that refer to each other. The bag gives a box with a gem, a fox and what is for a stable.
TEST(GoodsSources, AreAllThatLeadsToAThing) {
    TestRegistry registry;
    constexpr ItemType box{1}, gem{2}, saddle{3}, coin{4};
    auto& items = registry.addTable<ItemTable>();
    addRow(items, box).kindType = ItemKindType::Box;
    // Opening the box gives what inBox holds, so whatever gives the box also leads to the gem and
    // the Pony.
    changeable(*items.Get(box)).rewardId = "inBox";
    addRow(items, gem);
    // The saddle shares the group name stable with the Pony, but the bag asks for it as a group of
    // vehicles. The comparison at the end covers this item too.
    addRow(items, saddle).groups = {"leather", "stable"};
    addRow(items, coin);
    auto& pets = registry.addTable<PetTable>();
    addRow(pets, "Fox");
    auto& vehicles = registry.addTable<VehicleTable>();
    addRow(vehicles, "Pony").groups = {"stable"};
    auto& rewards = registry.addTable<RewardTable>();
    // With the next row this closes a circle, chest to bag to chest, which a search has to leave
    // again.
    addRow(rewards, "chest").items = {{.type = GoodsType::Reward, .group = "bag"}};
    addRow(rewards, "bag").items = {{.type = GoodsType::Reward, .group = "chest"},
                                    {.type = GoodsType::Item, .itemType = box},
                                    {.type = GoodsType::Pet, .petId = "Fox"},
                                    {.type = GoodsType::VehicleGroup, .group = "stable"}};
    addRow(rewards, "inBox").items = {{.type = GoodsType::Item, .itemType = gem},
                                      {.type = GoodsType::Vehicle, .vehicleId = "Pony"}};
    auto& store = registry.addTable<StoreTable>();
    addRow(store, "gems").itemType = gem;
    addRow(store, "chests").rewardId1 = "chest";
    // Names a reward that has no row; the entry must not turn up as a source of anything looked up
    // here.
    addRow(store, "lost").rewardId1 = "lost";

    // Takes no arguments and works from the registered tables, so they are filled before it is
    // made.
    const GoodsSources sources;
    const auto fromRewards = [&](const auto& thing) { return idsOf(sources.find(thing).rewards); };
    const auto fromStore = [&](const auto& thing) { return idsOf(sources.find(thing).storeEntries); };
    // The gem lies in inBox, the box that opens to it lies in the bag, and the bag lies in the
    // chest, so three rewards lead to it. In the store it is sold directly as gems and by way of
    // the chest as chests.
    EXPECT_THAT(fromRewards(*items.Get(gem)), ElementsAre("chest", "bag", "inBox"));
    EXPECT_THAT(fromStore(*items.Get(gem)), ElementsAre("gems", "chests"));
    EXPECT_THAT(fromRewards(*items.Get(coin)), IsEmpty());
    EXPECT_THAT(fromStore(*items.Get(coin)), IsEmpty());
    EXPECT_THAT(fromStore(*pets.Get("Fox")), ElementsAre("chests"));

    // The answers of the table, one by one.
    const auto expectSame = [&](const auto& thing, auto isIncluded) {
        std::vector<std::string> giving;
        // One cache serves the questions about one thing across the rewards; the next thing starts
        // with a fresh one.
        RewardTable::Cache cache;
        for (const RewardData* reward : rewards.GetAll()) {
            if (isIncluded(reward, thing, cache)) giving.push_back(reward->id);
        }
        EXPECT_EQ(fromRewards(thing), giving);
    };
    for (const ItemData* item : items.GetAll()) {
        // Passes reward, thing and cache on, so that expectSame can take a different question for
        // each kind of thing.
        expectSame(*item, [](auto&... question) { return RewardTable::IsItemIncludedInReward(question...); });
    }
    expectSame(*pets.Get("Fox"),
               [](auto&... question) { return RewardTable::IsPetIncludedInReward(question...); });
    expectSame(*vehicles.Get("Pony"),
               [](auto&... question) { return RewardTable::IsVehicleIncludedInReward(question...); });
}

} // namespace
} // namespace game

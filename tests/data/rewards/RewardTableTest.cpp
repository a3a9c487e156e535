/*
 * Checks whether an item, a pet or a vehicle can come out of a reward, including rewards inside
 * rewards. The search goes from a row to the rows it refers to, and through box items to the
 * reward of the box. The caller passes in a Cache that remembers an answer for a reward id. Such a
 * cache is good for one thing sought, so the tests use a new one for each.
 */
#include "data/rewards/RewardTable.h"

#include <gmock/gmock.h>

#include "data/field/spawns/SpawnInfoData.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using Type = RewardItem::Type;
using Cache = RewardTable::Cache;
using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

// A chest refers to a bag, which holds a box with a gem, a fox and a pony, and refers back to the chest.
class RewardsWithinRewards : public testing::Test {
protected:
    // The item row of box links the two tables: its kind and its rewardId lead from the item to
    // the reward named box. The row gold stays empty on purpose.
    RewardsWithinRewards() {
        auto& items = registry.addTable<ItemTable>();
        ItemData& boxItem = addRow(items, box);
        boxItem.kindType = ItemKindType::Box;
        boxItem.rewardId = "box";
        addRow(rewards, "chest").items = {{.type = Type::Reward, .group = "bag"}};
        addRow(rewards, "bag").items = {{.type = Type::Reward, .group = "chest"},
                                        {.type = Type::Item, .itemType = box},
                                        {.type = Type::Pet, .petId = "Fox"},
                                        {.type = Type::VehicleGroup, .group = "ponies", .period = 24}};
        addRow(rewards, "box").items = {{.type = Type::Item, .itemType = gem}};
        addRow(rewards, "gold");
    }

    // Builds an item outside the table, since the search needs no more than its id and groups.
    static ItemData item(ItemType id, List<std::string> groups = {}) {
        ItemData item;
        item.id = id;
        item.groups = std::move(groups);
        return item;
    }

    static constexpr ItemType box{1}, gem{2}, coin{3};
    TestRegistry registry;
    RewardTable& rewards = registry.addTable<RewardTable>();
};

TEST_F(RewardsWithinRewards, GiveWhatIsInTheirBoxes) {
    Cache gems, coins;
    EXPECT_TRUE(RewardTable::IsItemIncludedInReward("chest", item(gem), gems));
    // The gem is found in box. The answer is kept for that row and for chest, where the search
    // began, but not for the bag between them. A failed search below leaves false for all three.
    EXPECT_THAT(gems, UnorderedElementsAre(Pair("chest", true), Pair("box", true)));
    EXPECT_FALSE(RewardTable::IsItemIncludedInReward("chest", item(coin), coins));
    EXPECT_THAT(coins, UnorderedElementsAre(Pair("chest", false), Pair("bag", false), Pair("box", false)));
    // With chest forgotten and bag changed to true, a new search of chest takes the remembered
    // answer for bag instead of looking inside.
    coins["bag"] = true;
    coins.erase("chest");
    EXPECT_TRUE(RewardTable::IsItemIncludedInReward("chest", item(coin), coins)) << "as the answers say";

    Cache others;
    // The bag has no coin, but its entry names the group ponies, and one shared group name is
    // enough.
    EXPECT_TRUE(RewardTable::IsItemIncludedInReward("bag", item(coin, {"coins", "ponies"}), others));
    for (const char* const id : {"gold", "lost", ""}) {
        EXPECT_FALSE(RewardTable::IsItemIncludedInReward(id, item(gem), gems)) << id;
    }
    // A remembered answer counts even for an id without a row, while an empty id is refused before
    // the cache is asked.
    others["lost"] = others[""] = true;
    EXPECT_TRUE(RewardTable::IsItemIncludedInReward("lost", item(gem), others)) << "as it is remembered";
    EXPECT_FALSE(RewardTable::IsItemIncludedInReward("", item(gem), others));
}

TEST_F(RewardsWithinRewards, GivePetsAndVehiclesByNameOrGroup) {
    // Fox and Pony have no rows in a table here. The pet matches by its id and the pony by its
    // group, both taken from the object passed in.
    PetData fox, owl;
    fox.id = "Fox";
    owl.id = "Owl";
    VehicleData pony, cart;
    pony.id = "Pony";
    pony.groups = {"ponies"};
    cart.id = "Cart";
    Cache foxes, owls, ponies, carts;
    EXPECT_TRUE(RewardTable::IsPetIncludedInReward("chest", fox, foxes));
    EXPECT_FALSE(RewardTable::IsPetIncludedInReward("chest", owl, owls));
    EXPECT_TRUE(RewardTable::IsVehicleIncludedInReward("chest", pony, ponies));
    EXPECT_FALSE(RewardTable::IsVehicleIncludedInReward("chest", cart, carts));
}

TEST_F(RewardsWithinRewards, ComeFromKills) {
    // Starts from an empty spawn and cache each time, so that just the field set by the case can
    // bring the gem.
    const auto drops = [&](auto set) {
        SpawnInfoData spawn;
        set(spawn);
        Cache cache;
        return RewardTable::IsItemIncludedInReward(spawn, item(gem), cache);
    };
    EXPECT_FALSE(drops([](SpawnInfoData& spawn) { spawn.rewardIds = {"gold"}; }));
    // One reward of the list is enough, and one that gives nothing or is lost does not stop the
    // search.
    EXPECT_TRUE(drops([](SpawnInfoData& spawn) { spawn.rewardIds = {"gold", "box"}; }));
    EXPECT_TRUE(drops([](SpawnInfoData& spawn) { spawn.rewardIdByDice = "chest"; }));
    EXPECT_TRUE(drops([](SpawnInfoData& spawn) { spawn.rewardIdsByRank = {"lost", "bag"}; }));
}

TEST_F(RewardsWithinRewards, AreFoundByTheirIds) {
    // The bag has an entry with a period of 24. The chest only refers to the bag, and references
    // are not followed here.
    EXPECT_TRUE(rewards.IsPeriodReward("bag"));
    for (const char* const id : {"chest", "lost", ""}) EXPECT_FALSE(rewards.IsPeriodReward(id)) << id;
    // Ids without a row are left out and the others keep their order.
    EXPECT_THAT(RewardTable::BuildRewardList(std::vector<std::string>{"gold", "lost", "box"}),
                ElementsAre(rewards.Get("gold"), rewards.Get("box")));
}

} // namespace
} // namespace game

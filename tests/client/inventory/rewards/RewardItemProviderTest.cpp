#include "client/inventory/rewards/RewardItemProvider.h"

#include <gmock/gmock.h>

#include "data/items/ItemTable.h"
#include "data/rewards/RewardTable.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

// What a row refers to stands in its place, also what is in a box. Groups and kinds of points come once.
TEST(RewardItemProvider, ListsWhatThereIsToWin) {
    using Type = RewardItem::Type;
    TestRegistry registry;
    auto& items = registry.addTable<ItemTable>();
    addRow(items, ItemType{7}).rewardId = "inner"; // a box
    auto& rewards = registry.addTable<RewardTable>();
    RewardData& outer = addRow(rewards, "outer");
    outer.items = {{.type = Type::Item, .itemType = ItemType{7}},
                   {.type = Type::Reward, .group = "outer"},
                   {.type = Type::Reward, .group = "inner"},
                   {.type = Type::Reward, .group = "inner"},
                   {.type = Type::Vehicle}};
    outer.points = {{.type = RewardType::Gold, .min = 5, .max = 5},
                    {.type = RewardType::Topaz, .min = 5, .max = 5}};
    RewardData& inner = addRow(rewards, "inner");
    inner.items = {{.type = Type::Pet}};
    inner.points = {{.type = RewardType::Topaz, .min = 1, .max = 9}};

    RewardItemProvider provider;
    provider.Set({"inner", "outer", "none"});
    std::vector<Type> listed;
    for (const auto& each : provider.List()) listed.push_back(each.rewardItem->type);
    EXPECT_THAT(listed, ElementsAre(Type::Pet, Type::Topaz, Type::Pet, Type::Pet, Type::Vehicle));

    inner.items[0] = {.type = Type::Item}; // as a patch of the table does, maybe with fewer of them
    EXPECT_EQ(provider.List()[0].rewardItem->type, Type::Pet);
}

} // namespace
} // namespace game

#include "records/team/items/TempInventoryScheme.h"

#include <gmock/gmock.h>

#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr int32_t ore = 3, herb = 4;

// Stacks by type and count, and the counts of one type.
TempInventoryScheme inventoryOf(std::initializer_list<std::pair<int32_t, int32_t>> stacks) {
    TempInventoryScheme inventory;
    for (const auto& [type, num] : stacks) {
        inventory.materials.push_back(std::make_shared<MaterialSchema>(0, type, num));
    }
    return inventory;
}
std::vector<int32_t> stacksOf(const TempInventoryScheme& inventory, int32_t type) {
    std::vector<int32_t> counts;
    for (const auto& stack : inventory.materials) {
        if (stack->type() == type) counts.push_back(stack->num);
    }
    return counts;
}

TEST(TempInventoryScheme, MaterialFillsItsStacksAndThenANewOne) {
    struct Case {
        std::vector<int32_t> stacks;
        int32_t added;
        std::vector<int32_t> result;
        int32_t places;
    };
    for (const Case& c : {Case{{9000, 9500}, 3000, {10000, 10000, 1500}, 1}, Case{{9000}, 1000, {10000}, 0},
                          Case{{}, 25000, {25000}, 3}, Case{{25000}, 100, {10000, 15100}, 1},
                          Case{{10000, 5}, 20, {10000, 25}, 0}, Case{{}, 10000, {10000}, 1}}) {
        TempInventoryScheme inventory = inventoryOf({{herb, 1}});
        for (const int32_t num : c.stacks) {
            inventory.materials.push_back(std::make_shared<MaterialSchema>(0, ore, num));
        }
        const TempInventoryScheme added = inventoryOf({{ore, c.added}});
        EXPECT_EQ(inventory.calcNeedEmptyInventory({}, added.materials), c.places) << c.added;
        inventory.addMaterial(ore, c.added);
        EXPECT_EQ(stacksOf(inventory, ore), c.result) << c.added;
        EXPECT_THAT(stacksOf(inventory, herb), ElementsAre(1));
    }
}

TEST(TempInventoryScheme, MaterialIsTakenFromTheFirstStackOnly) {
    TempInventoryScheme inventory = inventoryOf({{ore, 3}, {herb, 9}, {ore, 7}});
    EXPECT_TRUE(inventory.hasMaterial(ore, 5));
    EXPECT_TRUE(inventory.hasMaterial(ore, 10));
    EXPECT_FALSE(inventory.hasMaterial(ore, 11));
    EXPECT_EQ(inventory.countMaterial(ore), 10);
    EXPECT_EQ(inventory.countAllNumMaterials(), 19);

    EXPECT_FALSE(inventory.removeMaterial(ore, 5));
    EXPECT_TRUE(inventory.removeMaterial(ore, 3));
    EXPECT_THAT(stacksOf(inventory, ore), ElementsAre(7));
    EXPECT_TRUE(inventory.removeMaterial(ore, 5));
    EXPECT_THAT(stacksOf(inventory, ore), ElementsAre(2));
    EXPECT_FALSE(inventory.removeMaterial(5, 0));
}

TEST(TempInventoryScheme, FindsItsItemsById) {
    TempInventoryScheme inventory;
    inventory.addItem(std::make_shared<ItemSchema>(3, 5));
    ItemSchema changed(3, 9);
    changed.tier = 4;
    EXPECT_TRUE(inventory.setItem(changed));
    EXPECT_EQ(inventory.findItem(3)->tier, 4);
    EXPECT_EQ(inventory.findItem(3)->teamId, 5u);
    EXPECT_EQ(inventory.calcNeedEmptyInventory(inventory.items, {}), 1);

    EXPECT_FALSE(inventory.setItem(ItemSchema(4, 5)) || inventory.removeItem(4));
    EXPECT_TRUE(inventory.removeItem(3));
    EXPECT_EQ(inventory.findItem(3), nullptr);
}

} // namespace
} // namespace game

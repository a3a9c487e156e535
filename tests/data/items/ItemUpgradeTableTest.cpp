/*
 * Checks that ItemUpgradeTable survives the way from JSON into the binary pack and back, except
 * for the tickets it has read, and that BreakItemTable::BreakItem keeps to the maximum durability
 * stored in that table.
 */
#include "data/framework/Data.h"
#include "data/items/ItemUpgradeTable.h"

#include <gmock/gmock.h>

#include "data/items/BreakItemTable.h"
#include "data/loading/JsonLoader.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(ItemUpgradeTable, ComesFromJsonAndGoesIntoThePackWithoutTheTickets) {
    TestRegistry registry;
    loadItemTypes("Ticket,7\nStone,8");
    auto& loader = registry.add<Data::JsonLoader<ItemUpgradeTable>>("ItemUpgradeTable");
    // Items may be given by name, whatever the case of the letters, or by number; 9 works without
    // a name in the list.
    registry.write("ItemUpgradeTable.txt", R"({"maxDurability": 30, "restoreStone2": "Stone",
        "edgeSprites": [{"path": "ui/frame_c.png"}], "addOptionToItemDatas": [{"maxOptionNum": 2, "coinPrice": 500}],
        "restoreStoneByOption": [0.5, 1], "identifyPrice_normal": ["ticket", 9], "inheritTickets": [7]})");
    const auto source = loader.loadFromRawFiles();
    // Proves that ticket 7 was read, so its absence from the packed table below is due to packing.
    EXPECT_TRUE(dynamic_cast<ItemUpgradeTable&>(*source).IsInheritTicket(ItemType{7}));

    const auto packed = loader.loadBinary(loader.saveBinary(*source));
    const auto& table = dynamic_cast<const ItemUpgradeTable&>(*packed);
    EXPECT_EQ(table.maxDurability, 30);
    EXPECT_EQ(table.restoreStone2, ItemType{8});
    EXPECT_EQ(table.edgeSprites[0].path(), "ui/frame_c.png");
    EXPECT_EQ(table.addOptionToItemDatas[0].coinPrice, 500);
    EXPECT_THAT(table.restoreStoneByOption.get(), ElementsAre(0.5f, 1));
    EXPECT_THAT(table.identifyPrice_normal, ElementsAre(ItemType{7}, ItemType{9}));
    // Neither this order nor ticket 7830 occurs in the JSON; both come from the table itself.
    EXPECT_EQ(table.StrengthenStoneSortOrder.size(), 18u);
    EXPECT_TRUE(table.IsInheritTicket(ItemType{7830}));
    EXPECT_FALSE(table.IsInheritTicket(ItemType{7}));
}

TEST(BreakItemTable, AnItemBreaksWhenItsDurabilityIsUsedUp) {
    TestRegistry registry;
    registry.addTable<ItemUpgradeTable>().maxDurability = 10;
    // Damage adds to the 4 already there and stops at 10: 4 + 5 = 9 holds, 4 + 6 = 10 breaks, and
    // 4 + 20 is cut to 10.
    for (const auto& [damage, damaged, broken] : std::initializer_list<std::tuple<int32_t, int32_t, bool>>{
             {5, 9, false}, {6, 10, true}, {20, 10, true}}) {
        ItemSchema sword;
        sword.durabilityDamaged = 4;
        BreakItemTable::BreakItem(sword, damage);
        EXPECT_EQ(sword.durabilityDamaged, damaged);
        EXPECT_EQ(sword.broken(), broken) << damage;
    }
}

} // namespace
} // namespace game

/*
 * Checks the settings table for item upgrades: how it is loaded, and the answers it derives from
 * its lists. The first test takes the table from JSON through the binary pack, and the others fill
 * the fields by hand and ask directly. Questions about options also need the item and option
 * tables, which are found through the registry and not passed in. Most of the edge cases concern
 * an index past the end of a list, which takes the last entry in some lists and means nothing in
 * others.
 */
#include "data/growth/ItemUpgradeTable.h"

#include <gmock/gmock.h>

#include <array>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/loading/JsonLoader.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(ItemUpgradeTable, ComesFromJsonAndGoesIntoThePackWithoutTheTickets) {
    TestRegistry registry;
    loadItemTypes("Ticket,7\nStone,8");
    auto& loader = registry.add<Data::JsonLoader<ItemUpgradeTable>>("ItemUpgradeTable");
    // Item types may be written as a name in either case or as a number: "ticket" becomes 7
    // through the list loaded above, and 9 is taken as it is.
    registry.write("ItemUpgradeTable.txt", R"({"maxDurability": 30, "restoreStone2": "Stone",
        "edgeSprites": [{"path": "ui/frame_c.png"}], "addOptionToItemDatas": [{"maxOptionNum": 2, "coinPrice": 500}],
        "restoreStoneByOption": [0.5, 1], "identifyPrice_normal": ["ticket", 9], "inheritTickets": [7]})");
    const auto source = loader.loadFromRawFiles();
    EXPECT_TRUE(dynamic_cast<ItemUpgradeTable&>(*source).IsInheritTicket(ItemType{7}));

    // The pack leaves out inheritTickets, so the reloaded table knows the default ticket 7830
    // again and no longer the 7 from the JSON. StrengthenStoneSortOrder is not in the JSON either
    // and keeps its 18 default entries.
    const auto packed = loader.loadBinary(loader.saveBinary(*source));
    const auto& table = dynamic_cast<const ItemUpgradeTable&>(*packed);
    EXPECT_EQ(table.maxDurability, 30);
    EXPECT_EQ(table.restoreStone2, ItemType{8});
    EXPECT_EQ(table.edgeSprites[0].path(), "ui/frame_c.png");
    EXPECT_EQ(table.addOptionToItemDatas[0].coinPrice, 500);
    EXPECT_THAT(table.restoreStoneByOption.get(), ElementsAre(0.5f, 1));
    EXPECT_THAT(table.identifyPrice_normal, ElementsAre(ItemType{7}, ItemType{9}));
    EXPECT_EQ(table.StrengthenStoneSortOrder.size(), 18u);
    EXPECT_TRUE(table.IsInheritTicket(ItemType{7830}));
    EXPECT_FALSE(table.IsInheritTicket(ItemType{7}));
}

TEST(ItemUpgradeTable, GradesHaveColoursAndFrames) {
    ItemUpgradeTable table;
    EXPECT_TRUE(table.GetItemColorString(GradeType::C).absent());
    // Asking while there are no colours must not fix the answer, because the list assigned below
    // is converted all the same.
    EXPECT_TRUE(table.itemColorsConverted().absent());
    EXPECT_EQ(table.GetItemColor(GradeType::C), (Color{0, 0, 0, 0}));

    // Six digits give an opaque colour, eight digits end with the alpha, and the leading # is
    // optional. A text that is no hex colour becomes all zeros.
    table.itemColors = {"FF0000", "#00FF0000", "blue"};
    EXPECT_EQ(table.GetItemColorString(GradeType{40}), "blue");
    EXPECT_THAT(table.itemColorsConverted().get(),
                ElementsAre(Color{1, 0, 0, 1}, Color{0, 1, 0, 0}, Color{0, 0, 0, 0}));
    // C reads the second colour, since the first belongs to no grade; grade 40 above is past the
    // end and takes the last.
    EXPECT_EQ(table.GetItemColor(GradeType::C), (Color{0, 1, 0, 0}));

    // Frames, unlike colours, start with C, so B finds the second one. A grade past the end gets
    // an empty path here, not the last entry.
    table.edgeSprites = {TexturePath("c.png"), TexturePath("b.png")};
    table.growthItemSprite = TexturePath("growth.png");
    const LogCapture log;
    EXPECT_EQ(table.getEdgeSprites("", GradeType::B).path(), "b.png");
    // An item with growth shows growthItemSprite whatever its grade, so A does not count as out of
    // range here.
    EXPECT_EQ(table.getEdgeSprites("pet", GradeType::A).path(), "growth.png");
    EXPECT_EQ(table.getEdgeSprites("", GradeType::None), TexturePath());
    // GradeType::None has no frame by design and is not logged, in contrast to the two grades that
    // follow.
    EXPECT_THAT(log.lines(), IsEmpty());
    EXPECT_EQ(table.getEdgeSprites("", GradeType::A), TexturePath());
    EXPECT_EQ(table.getEdgeSprites("", GradeType{-1}), TexturePath());
    EXPECT_THAT(log.lines(), ElementsAre("grade >= edgeSprites.Count", "grade is negative"));
}

TEST(ItemUpgradeTable, AStoneAddsAnOptionWhereThereIsRoom) {
    TestRegistry registry;
    auto& items = registry.addTable<ItemTable>();
    for (const ItemKindType kind : {ItemKindType::Equip, ItemKindType::Accessory, ItemKindType::Costume}) {
        // Count grows with each row, so Equip gets id 1, Accessory 2 and Costume 3, the ids that
        // the cases below use.
        addRow(items, ItemType{items.Count() + 1}).kindType = kind;
    }
    constexpr ItemType lifeStone{11}, forceStone{12}, dullStone{13};
    auto& options = registry.addTable<ItemOptionListTable>();
    const auto addOption = [&](int32_t id, ItemType stone, MonsterAbilityType ability) {
        ItemOptionListData& option = addRow(options, id);
        option.itemId = stone;
        option.abilType = ability;
    };
    addOption(1, lifeStone, MonsterAbilityType::MaxHp);
    addOption(2, lifeStone, MonsterAbilityType::MaxMp);
    addOption(3, forceStone, MonsterAbilityType::PhysicalAttack);
    options.OnPostLoadData(true);

    ItemUpgradeTable table;
    // The slot grade is the index into this list. Grade 0 allows one option, grade 1 allows three
    // at a price of 50, and grade 2 has no entry, which means no options and the price 999999.
    table.addOptionToItemDatas = {{1, 10}, {3, 50}};
    EXPECT_EQ(table.getOptionPrice(1), 50);
    EXPECT_EQ(table.getOptionPrice(2), 999999);
    EXPECT_EQ(table.getMaxOptionNum(-1), 0);

    using enum AddOptionResult;
    // An option id of 0 is an empty slot. Duplicates are found by ability: the life stone would
    // add MaxHp, which option 1 already gives. With slot grade 0 the single option 3 fills the
    // item. The dull stone has no option, item 3 is a costume and item 9 has no row, so these
    // three are not allowed.
    const struct {
        int32_t item;
        uint8_t slotGrade;
        std::array<int32_t, 4> options;
        ItemType stone;
        AddOptionResult result;
    } cases[] = {
        {1, 1, {}, lifeStone, Able},
        {2, 1, {0, 0, 3, 99}, lifeStone, Able}, // nobody knows the last one
        {1, 1, {0, 0, 0, 1}, lifeStone, DuplicateOption},
        {1, 1, {2}, lifeStone, Able}, // only the stone's first option counts
        {1, 0, {3}, lifeStone, NoFreeSlot},
        {1, 2, {}, lifeStone, NoFreeSlot},
        {1, 1, {}, dullStone, NotAllowed},
        {3, 1, {}, lifeStone, NotAllowed},
        {9, 1, {}, lifeStone, NotAllowed},
    };
    for (const auto& [type, slotGrade, worn, stone, result] : cases) {
        const auto item = ItemSchema::createTmp(type);
        item->optionSlotGrade = slotGrade;
        for (int32_t slot = 0; slot < 4; ++slot) item->setOption(slot, worn[slot]);
        EXPECT_EQ(table.CanAddOptionToItem(*item, stone), result) << type << ' ' << int{slotGrade};
        // Any id other than 0 makes a reset possible, even 99, which no option row explains.
        EXPECT_EQ(ItemUpgradeTable::CanResetOption(*item), (worn != std::array{0, 0, 0, 0}));
    }
    EXPECT_TRUE(ItemUpgradeTable::CanStrengthen(*items.Get(ItemType{2})));
    EXPECT_FALSE(ItemUpgradeTable::CanStrengthen(*items.Get(ItemType{3})));
}

TEST(ItemUpgradeTable, RestoringGivesStonesRoundedToTheEvenNeighbour) {
    ItemUpgradeTable table;
    table.restoreStoneByStrengthen = {0, 1.5f};
    table.restoreStoneByOption2 = {0, 0.25f};
    table.restoreStone2 = ItemType{8};
    // The first argument is a base to which the list entry is added: 1 + 1.5 = 2.5 goes down to
    // the even 2.
    EXPECT_EQ(table.getRestoreStoneCount(1, 1, 0, false), std::pair(ItemType{5602}, 2));
    // Level 7 takes the last entry, and 2 + 1.5 = 3.5 goes up to the even 4.
    EXPECT_EQ(table.getRestoreStoneCount(2, 7, 0, false), std::pair(ItemType{5602}, 4));
    // With true the second stone and its own lists count, so the 1.5 for strengthening is left
    // out: 2.5 + 0.25 = 2.75 gives 3.
    EXPECT_EQ(table.getRestoreStoneCount(2.5f, 1, 9, true), std::pair(ItemType{8}, 3));
}

TEST(ItemUpgradeTable, KnowsTheTicketsOfIdentification) {
    // The ticket types are defaults of the table and need no loaded data; 7830 serves inheritance,
    // not identification.
    const ItemUpgradeTable table;
    EXPECT_THAT(table.GetIdentifyCostType(false), ElementsAre(ItemType{7824}));
    EXPECT_THAT(table.GetIdentifyCostType(true), ElementsAre(ItemType{7825}));
    EXPECT_TRUE(table.IsIdentifyTicket(ItemType{7825}));
    EXPECT_FALSE(table.IsIdentifyTicket(ItemType{7830}));
}

} // namespace
} // namespace game

/*
 * Checks the options that stones give to items: which rows belong to a stone, the weighted draw
 * among them, their colours, and the chance of gaining another slot. OnPostLoadData groups the
 * rows by itemId, and lookups and draws by stone rely on these groups. Hand-made tables cover the
 * edge cases, while one test goes through the rows of the sample game.
 */
#include "data/items/options/ItemOptionListTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemTable.h"
#include "data/items/options/SlotAddProbTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

constexpr ItemType redStone{1}, blueStone{2}, dullStone{3};

TEST(ItemOptionListTable, EachStoneGivesItsOwnOptions) {
    ItemOptionListTable table;
    const struct {
        int32_t id;
        ItemType stone;
        int32_t grade;
        float probability;
    } rows[] = {{1, redStone, 2, 0}, {2, blueStone, 3, 1}, {3, redStone, 4, 0.5f}, {4, dullStone, 1, 0}};
    for (const auto& [id, stone, grade, probability] : rows) {
        ItemOptionListData& row = addRow(table, id);
        row.itemId = stone;
        row.grade = grade;
        row.probability = probability;
    }
    for (int time = 0; time < 2; ++time) { // a patch adds none twice
        table.OnPostLoadData(time == 0);
        EXPECT_THAT(table.GetItemOptionListUnit(redStone).get(),
                    testing::ElementsAre(table.Get(1), table.Get(3)));
    }
    EXPECT_TRUE(table.GetItemOptionListUnit(ItemType{9}).absent());
    // Probabilities are weights within a stone: row 1 has 0 and row 3 holds the whole sum of 0.5,
    // so it wins all 20 draws. Where the sum is 0, as for dullStone, the result is null.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(table.getItemOptionDataByRandom(redStone), table.Get(3));
    EXPECT_EQ(table.getItemOptionDataByRandom(dullStone), nullptr);
    EXPECT_EQ(table.getItemOptionDataByRandom(ItemType{9}), nullptr);

    ItemSchema item;
    item.option0 = 1;
    item.option2 = 2;
    item.option3 = 99;
    // Rows 1 and 2 have grades 2 + 3 = 5; option 99 has no row and adds nothing.
    EXPECT_EQ(table.getGradeTotal(item), 5);
}

// Windows name a stone by its first option, and an item that has that ability takes no more of the stone.
TEST(ItemOptionListTable, TheSampleGameHasAStoneForEachSlot) {
    const SampleData data;
    std::map<ItemType, MonsterAbilityType> stones;
    std::set<MonsterAbilityType> abilities;
    for (const ItemOptionListData* const each : Data::ItemOptionListTable()->GetAll()) {
        abilities.insert(each->abilType);
        // try_emplace keeps the first ability stored for a stone and returns that entry, so later
        // rows of the stone are compared with the first.
        EXPECT_EQ(stones.try_emplace(each->itemId, each->abilType).first->second, each->abilType) << each->id;
    }
    EXPECT_GE(abilities.size(), ItemSchema::MaxTotalSlotCount);
}

TEST(ItemOptionListTable, AnOptionHasTheColourOfItsGrade) {
    TestRegistry registry;
    registry.addTable<ItemUpgradeTable>().optionColors = {"#FF0000", "#0F08", "#12", "#00000G"};
    ItemOptionListTable table;
    // gradeColor is an index from 0, so row 5 points past the four colours. It gives white, as do
    // the two malformed strings and id 6, which has no row.
    for (int32_t id = 1; id <= 5; ++id) addRow(table, id).gradeColor = id - 1;
    EXPECT_EQ(table.getOptionColor(1), (Color{1, 0, 0, 1}));
    // The short form has one digit per channel: F is 15 / 15, and 8 is 8 / 15, the same as a
    // doubled 88 with 136 / 255.
    EXPECT_EQ(table.getOptionColor(2), (Color{0, 1, 0, 8 / 15.0f}));
    for (int32_t id = 3; id <= 6; ++id) EXPECT_EQ(table.getOptionColor(id), (Color{1, 1, 1, 1})) << id;
}

TEST(SlotAddProbTable, AnExpansionItemMultipliesTheChanceOfTheNextSlot) {
    TestRegistry registry;
    auto& items = registry.addTable<ItemTable>();
    const auto addItem = [&](int32_t id, ItemKindType kind, float value) {
        ItemData& item = addRow(items, ItemType{id});
        item.kindType = kind;
        item.exp = Amount::Point(value);
    };
    addItem(1, ItemKindType::SlotExpand, 1);
    addItem(2, ItemKindType::SlotExpand, 3);
    addItem(3, ItemKindType::Box, 1);
    SlotAddProbTable table;
    // After the slot number come the chances by grade, with 0.4 for B and 0.05 for UR, and then
    // the price in gold.
    const auto row = csvRoundTrip<SlotAddProbData>("1,0.8,0.4,0.3,0.2,0.1,0.05,500");
    table.Add(std::make_unique<SlotAddProbData>(*roundTrip(*row)));
    EXPECT_EQ(table.Get(1)->getCostGold(), 500);

    using enum OptionSlotNum;
    const struct {
        OptionSlotNum slots;
        int32_t item;
        GradeType grade;
        float chance;
    } cases[] = {{Num1, 1, GradeType::B, 0.4f}, {Num1, 2, GradeType::B, 1}, {Num1, 1, GradeType::UR, 0.05f},
                 {Num1, 3, GradeType::B, 0},    {Num1, 0, GradeType::B, 0}, {Num2, 1, GradeType::B, 0},
                 {Num4, 1, GradeType::B, 0}};
    // The item's exp is the multiplier: 0.4 * 1 = 0.4, while 0.4 * 3 = 1.2 is capped at 1. A box,
    // a missing item or a slot number without a row gives 0.
    for (const auto& [slots, item, grade, chance] : cases) {
        EXPECT_FLOAT_EQ(table.CalcSlotAddSuccessProb(slots, ItemType{item}, grade), chance) << item;
    }
}

} // namespace
} // namespace game

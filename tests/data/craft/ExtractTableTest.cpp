/*
 * Checks what can be extracted and the extra rates for it. After its rows are added, the extract
 * table gathers its kinds and resolves item names in OnPostLoadData. The add table sums one rate
 * each for tier, grade and strength.
 */
#include "data/craft/ExtractTable.h"

#include <gmock/gmock.h>

#include "data/craft/ExtractItemAddTable.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(ExtractTable, KnowsItsKindsAndTheItemsThatItNames) {
    loadItemTypes("Sword,1\nOwl,2\nIron,3");
    ExtractTable table;
    const ExtractData& owl = addLine(table, "Owl,Pet,TRUE,5,Iron,2");
    const ExtractData& sword = addLine(table, "sword,Item,FALSE,5");
    const ExtractData& unknown = addLine(table, "Fox,Costume,FALSE,5");
    addLine(table, "Cat,Pet,FALSE,5");
    // A second pass must not list a kind twice.
    for (int i = 0; i < 2; ++i) table.OnPostLoadData(true);

    EXPECT_THAT(table.GetCategories(),
                ElementsAre(ExtractType::Item, ExtractType::Costume, ExtractType::Pet));
    EXPECT_THAT(owl.materials, ElementsAre(CraftMaterial{ItemType{3}, 2}));
    // Owl is the name of an item as well, but its row is of kind Pet and gets no item.
    EXPECT_EQ(owl.itemType, ItemType::None);
    // The name is matched without regard to case.
    EXPECT_EQ(sword.itemType, ItemType{1});
    EXPECT_EQ(unknown.itemType, ItemType::None);
    EXPECT_TRUE(sword.IsAvailable());
    EXPECT_FALSE(owl.IsAvailable());
}

TEST(ExtractItemAddTable, AddsTheRatesOfTierGradeAndStrength) {
    ExtractItemAddTable table;
    const auto add = [&](const std::string& key, int32_t step, const std::string& value) {
        std::string line = key;
        // A row has a cell for each step from 1 to 100, all 0 but one.
        for (int32_t i = 1; i <= 100; ++i) line += i == step ? "," + value : ",0";
        addLine(table, line);
    };
    add("Tier", 3, "0.25");
    add("Str", 100, "0.5");
    EXPECT_EQ(table.GetAddRate(3, 4, 10), 0.25f) << "without a row for grades";
    add("Grade", 4, "0.125");
    // 0.25 + 0.125 + 0.5 = 0.875.
    EXPECT_EQ(table.GetAddRate(3, 4, 100), 0.875f);
    for (const int32_t step : {0, 101, -1}) EXPECT_EQ(table.GetStrValue(step), 0) << step;
}

} // namespace
} // namespace game

/*
 * Checks recipes that turn one item into another: their rows, their list and the values of the
 * result. The list is built in OnPostLoadData, after the rows are added. The result either loses
 * what the recipe says or takes the recipe's values as they are.
 */
#include "data/craft/SpecialCraftTable.h"

#include <gmock/gmock.h>

#include "records/team/items/ItemSchema.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(SpecialCraftTable, ListsItsRecipes) {
    loadItemTypes("Sword,1\nAxe,2\nIron,3\nWood,4");
    SpecialCraftTable table;
    const SpecialCraftData& axe =
        addLine(table, "9,Axe,0.5,Topaz,10,Sword,1,2,3,Replace,4,5,2,TRUE,Iron,6,Wood,7");
    const SpecialCraftData& sword = addLine(table, "4,Sword,1,Gold,10,Axe,0,0,0,Subtract,0,0,0,FALSE");
    for (int i = 0; i < 2; ++i) table.OnPostLoadData(true);
    // The rows keep the order in which they were added, 9 before 4, and the second pass adds no
    // duplicates.
    EXPECT_THAT(table.GetList(), ElementsAre(&axe, &sword));
    EXPECT_THAT(axe.resMaterials, ElementsAre(CraftMaterial{ItemType{3}, 6}, CraftMaterial{ItemType{4}, 7}));
    EXPECT_THAT(sword.resMaterials, IsEmpty());

    CSVLine nothing("5,,1,Gold"), negative("5,Axe,,,,,,,,,,-3");
    SpecialCraftData row;
    EXPECT_FALSE(row.Set(nothing.reader));
    EXPECT_TRUE(row.Set(negative.reader));
    // The sign of the tier is dropped, and the empty price cell gives Gold.
    EXPECT_EQ(row.result_tier, 3);
    EXPECT_EQ(row.priceType, RewardType::Gold);
}

TEST(SpecialCraftData, TheResultHasLessThanTheItemOrJustWhatTheRecipeSays) {
    SpecialCraftData recipe;
    recipe.result_strengthen = 2;
    recipe.result_tier = 8;
    recipe.inheritOptions = true;
    ItemSchema item;
    item.strengthen = 5;
    item.tier = 6;
    item.optionSlotGrade = 3;
    // Subtracting is the default: 5 - 2 = 3, 6 - 8 stops at 0, and 3 - 0 = 3.
    EXPECT_EQ(recipe.GetResultValue(item), (SpecialCraftData::ResultValue{3, 0, 3, true}));
    recipe.calcType = SpecialCraftData::ResultCalcType::Replace;
    EXPECT_EQ(recipe.GetResultValue(item), (SpecialCraftData::ResultValue{2, 8, 0, true}));
}

} // namespace
} // namespace game

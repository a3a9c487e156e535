/*
 * Checks crafting recipes from their CSV cells up to the lists that the table builds from them.
 * Loading fills the overall list, the lists by group and the categories by job, and leaves
 * switched-off recipes out of them. Such a recipe can still be found by its item, and its lock can
 * be changed afterwards. Item names in the texts are resolved through loadItemTypes, which
 * therefore runs before any row is read.
 */
#include "data/craft/CraftTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "state/TeamInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(CraftTable, ListsTheRecipesThatAreNotSwitchedOff) {
    loadItemTypes("Sword,1\nAxe,2\nMail,3\nHat,4");
    TestRegistry registry;
    registry.add<Data::CsvLoader<CraftTable>>("CraftTable");
    registry.write("CraftTable.csv",
                   "id,reward,prob,job,category,disabled,level,type,price,exp,max,groups\n"
                   "Sword,,,Blacksmithing,Weapon,,,,,,,1;2\nMail,,,Blacksmithing,Armor\n"
                   "Axe,,,Blacksmithing,Weapon,,,,,,,2\nHat,,,Tailoring,Hats,TRUE,,,,,,1\n");
    Data::loadTable<CraftTable>();
    const CraftTable& table = *Data::GetTable<CraftTable>();
    const CraftData *sword = table.Get(ItemType{1}), *axe = table.Get(ItemType{2}),
                    *hat = table.Get(ItemType{4});
    // The order is that of the lines in the text, not of the item numbers: Mail is 3 but stands
    // before Axe, which is 2.
    EXPECT_THAT(table.GetList(), ElementsAre(sword, table.Get(ItemType{3}), axe));
    EXPECT_THAT(*table.GetListByGroup(2), ElementsAre(sword, axe));
    // Weapon is listed once although two recipes have it.
    EXPECT_THAT(*table.GetCategories(JobType::Blacksmithing), ElementsAre("Weapon", "Armor"));
    // Hat is the one Tailoring recipe and is switched off, so the job has no entry at all and
    // callers get null instead of an empty list.
    EXPECT_EQ(table.GetCategories(JobType::Tailoring), nullptr);
    EXPECT_EQ(sword->notifierId, "Blacksmithing.Weapon.Sword");

    EXPECT_TRUE(hat->IsContentLocked());
    // A lock set at run time wins over the cell in both directions, here over TRUE and for the axe
    // over an empty one.
    hat->SetContentLock(LockedValue::Unlock);
    EXPECT_FALSE(hat->IsContentLocked());
    axe->SetContentLock(LockedValue::Lock);
    EXPECT_TRUE(axe->IsContentLocked());
}

TEST(CraftData, AHiddenRecipeMustBeUnlocked) {
    CraftData sword;
    sword.id = ItemType{1};
    EXPECT_TRUE(sword.IsAvailable(nullptr));
    sword.hide = true;
    // Without a team nothing can have been unlocked, so a hidden recipe counts as unavailable.
    EXPECT_FALSE(sword.IsAvailable(nullptr));
    TeamInfo team;
    team.craft.AddAvailable(sword.id);
    EXPECT_TRUE(sword.IsAvailable(&team));
}

TEST(CraftData, ReadsAndWritesItsCells) {
    loadItemTypes("Sword,1\nIron,2\nWood,3");
    const auto sword = csvRoundTrip<CraftData>(
        "Sword,gift,0.5,Alchemy,Weapon,FALSE,3,Topaz,4,5,6,7;8,9,10%,11,TRUE,"
        "Iron,2,Wood,3,,,,,,,,,NoTrade;NoSell,0.25");
    EXPECT_THAT(sword->materials, ElementsAre(CraftMaterial{ItemType{2}, 2}, CraftMaterial{ItemType{3}, 3}));
    // The chance comes from the cell "10%", not from the 0.5 in the third column.
    EXPECT_EQ(sword->getProb(), 0.1f);
    EXPECT_EQ(roundTrip(*sword)->flagProb, 0.25f);

    CSVLine gaps("Sword,,,,,,,,,,,,,5,,,,7,Iron,2,None,1,Wood,3");
    CraftData plain;
    EXPECT_TRUE(plain.Set(gaps.reader));
    // Pairs without an item or with None are skipped and the rest move up, so the 7 that stands
    // alone adds no material.
    EXPECT_THAT(plain.materials, ElementsAre(CraftMaterial{ItemType{2}, 2}, CraftMaterial{ItemType{3}, 3}));
    EXPECT_EQ(plain.getProb(), 0) << "a plain number is no chance";
    EXPECT_EQ(plain.priceType, RewardType::Gold);
    EXPECT_EQ(plain.limitedJobLevelForExp, 100);
}

} // namespace
} // namespace game

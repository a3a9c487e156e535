/*
 * Checks names, reward lines, descriptions and icons of items. The helpers type and row turn a
 * name from the sample game into its item type and its loaded row. Tests change these rows in
 * place, and the tool sees it because it reads the same tables. ItemDescTool also keeps a race of
 * its own that decides which icon is shown, so whoever sets it has to reset it.
 */
#include "client/texts/ItemDescTool.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/models/ItemModelTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct ItemDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;

    static ItemType type(const char* name) { return EnumUtil<ItemType>::Parse(name, false); }
    // The row belongs to the loaded table, so a change made through this reference holds for later
    // lookups in the same test.
    static ItemData& row(const char* name) { return changeable(*Data::GetItemData(type(name))); }
};

TEST_F(ItemDescToolTest, NamesAreInTheColourOfTheirGrade) {
    using namespace ItemDescTool;
    const ItemType sword = type("FineSword_A");
    // The flag does not mean the same in each overload: with an ItemType true asks for the colour,
    // while a number with false is coloured and a string with true is plain.
    EXPECT_EQ(BuildName(sword, true), "<color=#ffcc33>Fine sword</color>");
    EXPECT_EQ(BuildName(sword), "Fine sword");
    EXPECT_EQ(BuildName(static_cast<int32_t>(sword), false), "<color=#ffcc33>Fine sword</color>");
    EXPECT_EQ(BuildName("FineSword_A", true), "Fine sword");
    EXPECT_EQ(BuildName(ItemType::None, true), "None");

    row("FineSword_A").strId = "Nameless";
    // The third argument makes a missing name absent. With the colour there is always a string, if
    // only the tags around nothing.
    EXPECT_TRUE(BuildName(sword, false, true).absent());
    EXPECT_EQ(BuildName(sword, true, true), "<color=#ffcc33></color>");
}

TEST_F(ItemDescToolTest, NamesTellTierAndStrength) {
    using namespace ItemDescTool;
    const ItemType sword = type("FineSword_A");
    ItemSchema item(1, 1);
    item.type = static_cast<int32_t>(sword);
    EXPECT_EQ(BuildNameWithStrengthen(item), "<color=#ffcc33>Fine sword</color>");
    item.tier = 1;
    // Sprite and word of the tier go before the name and the strength after it, all within the
    // colour.
    EXPECT_EQ(BuildNameWithStrengthen(item), "<color=#ffcc33><sprite=3>Good Fine sword</color>");
    item.strengthen = 7;
    EXPECT_EQ(BuildNameWithStrengthen(item), "<color=#ffcc33><sprite=3>Good Fine sword +7</color>");

    // Given a bare type, strength 0 leaves out the colour too, unlike the item above.
    EXPECT_EQ(BuildNameWithStrengthen(sword, 0), "Fine sword");
    EXPECT_EQ(BuildNameWithStrengthen(sword, 3), "<color=#ffcc33>Fine sword +3</color>");
}

TEST_F(ItemDescToolTest, RewardsTellHowManyThereMayBe) {
    const ItemType ore = type("IronOre");
    const std::string name = ItemDescTool::BuildName(ore, true);
    // A range is written as given, even if it runs backwards, as 3 to 1 does. No number is shown
    // if the most is 1.
    const std::tuple<int32_t, int32_t, std::string> cases[] = {{1, 1, name},
                                                               {0, 1, name},
                                                               {2, 2, name + " x2"},
                                                               {1, 3, name + " x1 to 3"},
                                                               {3, 1, name + " x3 to 1"}};
    for (const auto& [min, max, text] : cases) EXPECT_EQ(ItemDescTool::BuildRewardDesc(ore, min, max), text);
    EXPECT_EQ(ItemDescTool::BuildItemNameWithCount(ore, 5), name + " x5");
}

TEST_F(ItemDescToolTest, DescriptionsGoByTheKindOfItem) {
    // Line breaks at the end are cut off, carriage returns included, but those within the text
    // stay.
    texts.set("itemdesc", "ironore", "For smiths.\nHeavy.\r\n\n");
    EXPECT_EQ(ItemDescTool::BuildDesc(type("IronOre")), "For smiths.\nHeavy.");
    EXPECT_EQ(ItemDescTool::BuildDesc(ItemType::None), "");

    ItemData& ore = row("IronOre");
    // The kind decides which number goes into the text. For this potion it is exp, and a rate of
    // 0.25 is written as 25%.
    ore.kindType = ItemKindType::FatiguePotion;
    ore.exp = Amount::Rate(0.25f);
    texts.set("itemdesc", "ironore", "Gives {0} back.");
    EXPECT_EQ(ItemDescTool::BuildDesc(ore.id), "Gives 25% back.");
    // The text of the ore is still set here, so the empty result comes from the kind alone.
    for (const ItemKindType without : {ItemKindType::Costume, ItemKindType{99}}) {
        ore.kindType = without;
        EXPECT_EQ(ItemDescTool::BuildDesc(ore.id), "");
    }
    ore.kindType = ItemKindType::Treasure;
    EXPECT_EQ(ItemDescTool::BuildDesc(ore.id), "code.itemdesctool.cs.4");
    ore.kindType = ItemKindType::Box;
    // Here the kind does use the text, but there is none under this name, which gives an empty
    // description.
    ore.strId = "Unwritten";
    EXPECT_EQ(ItemDescTool::BuildDesc(ore.id), "");
}

TEST_F(ItemDescToolTest, TellsHowLongTheEffectLasts) {
    EXPECT_EQ(ItemDescTool::BuildAffectLifeTime(type("WolfStew")), "30m");
    EXPECT_EQ(ItemDescTool::BuildAffectLifeTime(type("IronOre")), "");
}

TEST_F(ItemDescToolTest, ShowsThingsAsTheCharacterWearsThem) {
    auto& wings = changeable(*row("FeatherWings").model());
    // The race is set just for the lookup. The path is copied before the reset, so that no later
    // call sees a race left over from this one.
    const auto icon = [&](const char* race) {
        ItemDescTool::raceType = RaceType::create(race);
        const TexturePath path = ItemDescTool::getIcon(&row("FeatherWings"))->first;
        ItemDescTool::raceType = {};
        return path;
    };
    auto& infos = wings.equipInfos.edit();
    // The second entry starts as a copy of the first, so the two differ only in what is changed
    // below.
    infos.push_back(infos[0]);
    infos[0].heroes = {HeroType::H_M};
    infos[1].heroes = {HeroType::D_M}; // such as DarkWizard
    infos[1].icon = std::pair(TexturePath("icons/dark.png"), TexturePath());
    EXPECT_EQ(icon("DarkWizard"), TexturePath("icons/dark.png"));
    EXPECT_EQ(icon("ShadowArrow"), infos[0].icon->first);
    // Without a race, or with one that no entry suits, the first entry is used.
    EXPECT_EQ(icon(""), infos[0].icon->first);
    EXPECT_TRUE(ItemDescTool::getIcon(nullptr).absent());
}

} // namespace
} // namespace game

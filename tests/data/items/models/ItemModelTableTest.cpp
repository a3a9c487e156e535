/*
 * Checks which characters can wear an item and what it looks like on them. ItemModelTable gathers
 * several CSV lines into the looks of one item; ItemData and ItemEquipInfo combine these with the
 * item row, race and level into an ApplyResult. The first test loads its own lines, while the
 * WornItems tests use the sample game and mostly find their items by name.
 */
#include "data/items/models/ItemModelTable.h"

#include <gmock/gmock.h>

#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using enum ApplyResult;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

TEST(ItemModelTable, AnItemHasALineForEachOfItsLooks) {
    TestRegistry registry;
    loadItemTypes("Hat,1");
    auto& loader = registry.add<Data::CsvMultiLineLoader<ItemModelTable>>("ItemModelTable");
    // Cells count by position, even past the end of the header. The first line leaves the block of
    // part 1 empty and fills that of part 2; the second has no id and so adds another look to Hat.
    registry.write("ItemModelTable.csv",
                   "id,races,armors,heroes,icon1,icon2,extra,part1,model1,at1,child1,pos1,rot1,scale1,part2\n"
                   "Hat,old,Cloth;Plate,H_M,ui/hat,,Weapon;Face,,,,,,,,Weapon,hats/big,Head;Neck,TRUE,1;2;3\n"
                   ",,,D_W,,ui/other,,FacialAni,smile\n");
    const auto source = loader.loadFromRawFiles();
    const auto packed = loader.loadBinary(loader.saveBinary(*source));
    // The table read from CSV and the one from the pack must pass the same checks.
    for (const ITableBase* table : {source.get(), packed.get()}) {
        const ItemModelData& hat = *dynamic_cast<const ItemModelTable&>(*table).Get(ItemType{1});
        ASSERT_EQ(hat.equipInfos.size(), 2u);
        const ItemEquipInfo &big = hat.equipInfos[0], &smiling = hat.equipInfos[1];
        EXPECT_THAT(big.armors.get(), ElementsAre(ArmorType::Cloth, ArmorType::Plate));
        EXPECT_EQ(big.icon->first, TexturePath("ui/hat.png"));
        // The extra cell names Weapon and Face. Weapon already has its own block, so just Face is
        // appended, which makes two parts.
        ASSERT_EQ(big.equips.size(), 2u) << "a part that is there already is not added";
        EXPECT_THAT(big.equips[0].attachto.get(), ElementsAre("Head", "Neck"));
        EXPECT_EQ(big.equips[0].pos, Vector3(1, 2, 3));
        EXPECT_EQ(big.equips[1].partType, PartType::Face);
        EXPECT_EQ(smiling.id, ItemType{1});
        // The icon hangs on icon1; ui/other in icon2 alone does not give one.
        EXPECT_TRUE(smiling.icon.absent() && smiling.armors.absent());
        // For the part FacialAni, the model cell holds the name of the animation.
        EXPECT_EQ(smiling.equips[0].facialAni, "smile");
    }
}

class WornItems : public testing::Test {
protected:
    static const ItemData& item(std::string_view name) {
        return *Data::GetItemData(EnumUtil<ItemType>::Parse(name, false));
    }

    const SampleData data;
    const RaceType crusader{"Crusader"}, archer{"ShadowArrow"}, wizard{"DarkWizard"};
};

TEST_F(WornItems, GoByTheClassAndItsLevel) {
    // FineSword_C needs level 15, but as a lottery item it passes at 14. The reason for a refusal
    // depends on the item: the wizard fails on the shield as a character without one and on the
    // coat by race.
    const struct {
        const char* item;
        const RaceType& race;
        int32_t level;
        bool gotcha;
        ApplyResult result;
    } cases[] = {
        {"FineSword_C", crusader, 15, false, Success},
        {"FineSword_C", crusader, 14, false, Err_NeedMoreLevel},
        {"FineSword_C", crusader, 14, true, Success},
        {"FineSword_C", crusader, 1001, false, Err_NeedLowerLevel},
        {"FineSword_C", archer, 15, false, Err_WeaponType},
        {"WornShield_C", crusader, 1, false, Success},
        {"WornShield_C", wizard, 1, false, Err_NoShieldCharacter},
        {"WornPlateCoat", crusader, 1, false, Success},
        {"WornPlateCoat", wizard, 1, false, Err_RaceType},
        {"CopperRing", wizard, 5, false, Success},
        {"IronOre", wizard, 5, false, Err_NotEquip},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(item(c.item).canApply(c.race, c.level, c.gotcha), c.result) << c.item << " " << c.level;
    }
    EXPECT_EQ(item("FineSword_C").canAbleLevel(1001), Err_NeedMoreLevel);

    const ItemData& coat = item("WornPlateCoat");
    EXPECT_THAT(coat.getAvailableRaces().get(), AllOf(Contains(crusader), Not(Contains(wizard))));
    EXPECT_EQ(coat.getEquip(crusader)->get().at(0).partType, PartType::Body);
    EXPECT_EQ(coat.getEquip(wizard), nullptr);
    EXPECT_THAT(coat.equipInfos()[0].Races(), AllOf(Contains(crusader), Not(Contains(wizard))));
    // An item without looks has an absent list, so callers must test for that before they index
    // it.
    EXPECT_TRUE(ItemData().equipInfos().absent());
    EXPECT_TRUE(coat.ExistArmorType());
    EXPECT_FALSE(item("WornShield_C").ExistArmorType());
    // The ring is open to every race, which shows as a flag with all bits set.
    EXPECT_EQ(item("CopperRing").getAvailableRacesFlag(), ~0u);
}

TEST_F(WornItems, CostumesGoByTheBodyAlone) {
    ItemEquipInfo look;
    look.id = ItemType{1};
    look.heroes = {HeroType::E_W, HeroType::D_M};
    // Item 1 is no costume yet, so Races asks for a kind of armour and finds none, whereas
    // canApply does not turn the crusader away.
    EXPECT_THAT(look.Races(), testing::IsEmpty()) << "armour without a kind of armour";
    EXPECT_EQ(look.canApply(crusader, 1), Success);

    auto& items = dynamic_cast<ItemTable&>(*Data::GetTable(typeid(ItemTable)));
    // The row is copied before Remove and goes back under the same id as a costume. The look has
    // to notice this on its next call: now its heroes decide, which lets in the archer and the
    // wizard and shuts out the crusader.
    ItemData costume = *items.Get(ItemType{1});
    costume.kindCategory = ItemKindCategory::Costume;
    items.Remove(ItemType{1});
    items.Add(std::make_unique<ItemData>(costume));
    EXPECT_THAT(look.Races(), AllOf(Contains(archer), Contains(wizard), Not(Contains(crusader))))
        << "also after the tables were patched";
    EXPECT_EQ(look.canApply(crusader, 1), Err_RaceType);
}

} // namespace
} // namespace game

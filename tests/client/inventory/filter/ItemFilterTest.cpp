/*
 * Checks the stored form of a filter and the rules that apply it to things. Text is read into
 * categories with their values, where what is unknown or closed falls away, and serialize writes
 * it back in the same form. ItemFilterRules then takes a purpose and a filter and decides for an
 * item, a stack or a pet whether it is taken. The purpose comes first: a thing it does not deal
 * with is refused even if the filter names it.
 */
#include "client/inventory/filter/ItemFilter.h"

#include "client/inventory/filter/ItemFilterRules.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/pets/PetData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using WidgetType = ItemFilter::WidgetType;
using CategoryType = ItemFilter::CategoryType;

ItemFilter read(std::string_view text) {
    ItemFilter filter;
    filter.deserialize(text);
    return filter;
}

class ItemFilterTest : public testing::Test {
protected:
    TestClient client;
    const SampleData data;

    // A template, because equipment, stacks and pets are different classes. The filter is a named
    // local, so it outlives the rules that are built from it.
    template <class Thing>
    static bool takes(WidgetType purpose, std::string_view saved, const Thing& thing) {
        const ItemFilter filter = read(saved);
        return ItemFilterRules(purpose, filter).takes(thing);
    }
};

TEST_F(ItemFilterTest, ReadsOnlyWhatThereIs) {
    // Each pair holds a stored text and what is left after reading and writing it. In
    // "Armor/C;C;Zed;3;99;" the second C is a duplicate, Zed is unknown and numbers are no names,
    // so "Armor/C;" remains. A category left without values vanishes altogether. Potions are the
    // exception among the values: they are item names, and even an unheard one is kept.
    const std::pair<const char*, const char*> cases[] = {
        {"Armor/C;Archer;\nPet/UR;\n", "Armor/C;Archer;\nPet/UR;\n"},
        {"Armor/C;C;Zed;3;99;\n", "Armor/C;\n"}, // a name stands for itself, a number for nothing
        {"Armor/\n", ""},
        {"armor/C;\nWeapon\nNothing/C;\n7/C;\n", ""},
        {"Material/IronOre;\nEquip/C;\n", ""}, // they only lead to others
        {"WeddingRing/Ring;\n", ""},           // closed
        {"HPPotion/HealingPotion;Unheard;\n", "HPPotion/HealingPotion;Unheard;\n"},
        {"CostumeKindType/CostumeWingNormal;CostumeHatNormal;None;\n",
         "CostumeKindType/CostumeWingNormal;\n"},
        {"Consumable/Exp_2;C;\n", "Consumable/Exp_2;\n"},
    };
    for (const auto& [saved, kept] : cases) EXPECT_EQ(read(saved).serialize(), kept) << saved;
}

TEST_F(ItemFilterTest, SortsAsPlayersSeeIt) {
    ItemFilter filter;
    // Known values are ordered by group, here grade, class and option, and unknown ones go to the
    // end in the order they came, Zed before Abc. Grades run from low to high, so UR moves behind
    // C and B.
    filter.categories[CategoryType::Armor] = {"Zed", "Option_1", "Archer", "Abc", "C"};
    filter.categories[CategoryType::Pet] = {"UR", "B", "C"};
    filter.categories[CategoryType::HPPotion] = {"SmallHealingPotion", "HealingPotion"};
    filter.sort();
    EXPECT_EQ(filter.serialize(),
              "Armor/C;Archer;Option_1;Zed;Abc;\nPet/C;B;UR;\n"
              "HPPotion/SmallHealingPotion;HealingPotion;\n");
}

TEST_F(ItemFilterTest, EachHeroHasHisOwnForEachPurpose) {
    const ItemFilter filter = read("Weapon/C;\n");
    const auto& hero = Session::instance()->teamInfo;
    // What is saved under id 0 must not turn up for hero 7. Later his own filter must show neither
    // for another purpose nor for hero 8.
    hero->team.Id = 0;
    filter.save(WidgetType::AutoDestroy);
    hero->team.Id = 7;
    EXPECT_TRUE(ItemFilter::saved(WidgetType::AutoDestroy).empty());
    filter.save(WidgetType::AutoDestroy);
    EXPECT_EQ(ItemFilter::saved(WidgetType::AutoDestroy).serialize(), "Weapon/C;\n");
    EXPECT_TRUE(ItemFilter::saved(WidgetType::InventorySell).empty());
    hero->team.Id = 8;
    EXPECT_TRUE(ItemFilter::saved(WidgetType::AutoDestroy).empty());
}

TEST_F(ItemFilterTest, EquipmentNeedsOneOfEachGroup) {
    // One match within a group is enough, but grade, class, strengthen and option slots must each
    // have one. The two strengthen ranges leave a gap from 6 to 10 and end at 15, so +5 and +15
    // pass while +6 and +16 do not.
    const std::string all =
        "C;Unidentified_B;Crusader;Strengthen_0_5;Strengthen_11_15;Option_1;Option_4;Option_0;";
    // With these options chosen, slot grades 0, 3 and 4 pass and 1 does not. The field hidden
    // stands for the Unidentified flag.
    struct Case {
        const char* item;
        int32_t strengthen, slotGrade;
        bool hidden, taken;
    } const cases[] = {
        {"WornSword_C", 0, 0, false, true},   {"WornSword_C", 5, 3, false, true},
        {"WornSword_C", 6, 0, false, false},  {"WornSword_C", 15, 0, false, true},
        {"WornSword_C", 16, 0, false, false},                                     // whatever is chosen
        {"WornSword_C", 0, 1, false, false},  {"WornSword_C", 0, 4, false, true}, // has no slots
        {"WornSword_B", 0, 0, false, false},  {"WornSword_B", 0, 0, true, true},
        {"WornBow_C", 0, 0, false, false},    // nobody chose archers
        {"WornShield_C", 0, 0, false, false}, // is no weapon
    };
    for (const Case& each : cases) {
        const auto item = makeItem(each.item);
        item->strengthen = static_cast<uint8_t>(each.strengthen);
        item->optionSlotGrade = static_cast<uint8_t>(each.slotGrade);
        // An unidentified item is matched by a grade value of its own: the B sword passes through
        // Unidentified_B only while it is hidden, as plain B was not chosen.
        if (each.hidden) item->SetFlag(ItemFlag::Unidentified);
        EXPECT_EQ(takes(WidgetType::InventorySell, "Weapon/" + all, *item), each.taken)
            << each.item << " +" << each.strengthen << " " << each.slotGrade;
    }
    // Levelling up pets uses equipment too, whereas selling pets never touches it, whatever the
    // filter says.
    EXPECT_TRUE(takes(WidgetType::PetLevelUp, "Armor/" + all, *makeItem("WornShield_C")));
    EXPECT_FALSE(takes(WidgetType::PetSell, "Weapon/" + all, *makeItem("WornSword_C")));
    EXPECT_FALSE(takes(WidgetType::InventorySell, "Weapon/Crusader;Strengthen_0_5;Option_1;",
                       *makeItem("WornSword_C")))
        << "no grade was chosen";
}

TEST_F(ItemFilterTest, EachPurposeTakesItsOwnThings) {
    const auto stack = [](const char* name) { return MaterialSchema(1, itemNumber(name), 5); };
    const auto sells = [&](const char* saved, const char* name) {
        return takes(WidgetType::InventorySell, saved, stack(name));
    };
    // Stacks are matched by their own name, and it has to stand under the right kind as well.
    EXPECT_TRUE(sells("HPPotion/HealingPotion;", "HealingPotion"));
    EXPECT_FALSE(sells("HPPotion/HealingPotion;", "SmallHealingPotion"));
    EXPECT_TRUE(sells("Ore/IronOre;", "IronOre"));
    EXPECT_FALSE(sells("Plant/IronOre;", "IronOre")) << "it is an ore";
    // The filter names the ore, but this purpose does not deal with ores.
    EXPECT_FALSE(takes(WidgetType::AutoDestroy, "Ore/IronOre;", stack("IronOre")));
    EXPECT_TRUE(takes(WidgetType::VehicleLevelUp, "Consumable/Exp_2;", MaterialSchema(1, 4810, 1)));
    EXPECT_FALSE(takes(WidgetType::VehicleLevelUp, "Consumable/Exp_2;", MaterialSchema(1, 4811, 1)));

    const char* const wings = "CostumeKindType/CostumeWingNormal;";
    EXPECT_TRUE(takes(WidgetType::CostumeSell, wings, *makeItem("RedCape")));
    EXPECT_FALSE(takes(WidgetType::CostumeSell, wings, *makeItem("Lantern")));
    EXPECT_FALSE(takes(WidgetType::InventorySell, wings, *makeItem("RedCape")));

    const PetSchema owl(1, 1, "Owl");
    // The grade is read from the pet's own data, so the test does not depend on which one the owl
    // has.
    const std::string grade = toText(owl.data()->grade) + ";";
    EXPECT_TRUE(takes(WidgetType::PetSell, "Pet/" + grade, owl));
    EXPECT_FALSE(takes(WidgetType::PetSell, "Vehicle/" + grade, owl));
    // The filter fits the owl, yet a pet is not taken as food for another.
    EXPECT_FALSE(takes(WidgetType::PetLevelUp, "Pet/" + grade, owl));
}

TEST_F(ItemFilterTest, CostumesGoByTheirPlaceAndEffect) {
    // One costume is used throughout; kind() changes only its place, so a buff added later stays
    // for the calls that follow.
    ItemData costume;
    const auto kind = [&](ItemSlotType slot) {
        costume.slot = slot;
        return ItemFilterRules::GetCostumeKindType(costume);
    };
    EXPECT_EQ(kind(ItemSlotType::Costume_Set), CostumeKindType::CostumeSetNormal);
    EXPECT_EQ(kind(ItemSlotType::Costume_Wing_Sub), CostumeKindType::CostumeWingNormal);
    EXPECT_EQ(kind(ItemSlotType::Equip_Weapon), CostumeKindType::None);
    // Even an empty buff makes a costume premium: the same place that gave CostumeWingNormal now
    // gives CostumeWingPremium.
    costume.buffs.emplace_back();
    EXPECT_EQ(kind(ItemSlotType::Costume_Wing_Sub), CostumeKindType::CostumeWingPremium);
    EXPECT_EQ(kind(ItemSlotType::Costume_HeadUp), CostumeKindType::CostumeHeadaccPremium);
}

} // namespace
} // namespace game

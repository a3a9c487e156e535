/*
 * Checks the orders that InventorySort gives to equipment and to materials. The lists are sorted
 * in place and then compared by the names of their types, or by a sum where no order can be
 * expected. The last test asks the settings themselves for the priority of single types.
 */
#include "client/inventory/bag/InventorySort.h"

#include "core/text/Format.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

// A null entry becomes a dash, and a space follows the last name too.
std::string namesOf(const auto& things) {
    std::string all;
    for (const auto& each : things) {
        all += each ? EnumUtil<ItemType>::ToString(ItemType{each->itemType()}) + " " : "- ";
    }
    return all;
}

TEST(InventorySort, BringsSlotsAndKindsTogether) {
    const SampleData data;
    const TestClient client;
    Session::getTeamInfo()->team.raceType = "Crusader";
    Session::getTeamInfo()->team.level = 12;
    Inventory::Items items;
    for (const char* each :
         {"CopperRing", "FineSword_A", "WornSword_C", "WornShield_C", "WornSword_B", "FineSword_A"}) {
        items.push_back(makeItem(each));
    }
    items[1]->SetFlag(ItemFlag::Gotcha); // he can use it already
    // Two swords have the same name, so a pointer is kept to tell them apart. The one without the
    // flag starts in last place and must come to stand before this one.
    const auto usable = items[1];
    InventorySort::SortEquips(items);
    EXPECT_EQ(namesOf(items), "FineSword_A FineSword_A WornSword_B WornSword_C WornShield_C CopperRing ");
    EXPECT_EQ(items[1], usable) << "what he cannot use comes first";

    // The list starts with a null entry, which has to move behind the materials.
    Inventory::Materials materials{nullptr};
    for (const char* each : {"PowerStone", "HealingPotion", "StrengthenStone_Cloth_01", "StarterBox",
                             "SmallHealingPotion", "StrengthenStone_Weapon_01", "OakWood"}) {
        materials.push_back(std::make_shared<MaterialSchema>(0, itemNumber(each), 1));
    }
    InventorySort::SortMaterials(materials);
    EXPECT_EQ(namesOf(materials),
              "StarterBox SmallHealingPotion HealingPotion PowerStone "
              "StrengthenStone_Weapon_01 StrengthenStone_Cloth_01 OakWood - ");
}

// Each of three things gives less than the next one, and the last less than the first.
TEST(InventorySort, SurvivesThingsThatHaveNoOrder) {
    const SampleData data;
    const TestClient client;
    auto& skills = changeable(Data::LoadedTable<ItemSkillTable>());
    const char* const ring[][2] = {{"OakWood", "MaxHp,3,MaxMp,1"},
                                   {"IronOre", "MaxMp,3,MoveSpeed,1"},
                                   {"WolfPelt", "MoveSpeed,3,MaxHp,1"}};
    Inventory::Materials materials;
    for (int32_t i = 0; i < 3; ++i) {
        addLine(skills, format("{0},1,,,1,1,FALSE,FALSE,,{1}", 101 + i, ring[i][1]));
        auto& row = changeable(*Data::GetItemData(itemType(ring[i][0])));
        row.kindType = ItemKindType::UseItem;
        row.itemSkill = 101 + i;
    }
    // Makes sure that the comparison really runs in a circle. Standard sorts demand a consistent
    // order and may read beyond the list without one.
    ASSERT_TRUE(skills.Compare(101, 102) < 0 && skills.Compare(102, 103) < 0 && skills.Compare(103, 101) < 0);
    for (int32_t i = 0; i < 300; ++i) {
        // 7 leaves 1 when divided by 3, so this walks through the ring in turn: 0, 1, 2, 0.
        const auto type = itemNumber(ring[i * 7 % 3][0]);
        materials.push_back(std::make_shared<MaterialSchema>(0, type, i));
    }
    InventorySort::SortMaterials(materials);
    int64_t sum = 0;
    for (const auto& each : materials) sum += each->num;
    // The stacks hold 0 to 299 pieces, which makes 299 * 300 / 2 = 44850; losing or doubling one
    // that has pieces in it would change the sum.
    EXPECT_EQ(sum, 299 * 150) << "all are still there";
}

TEST(InventorySort, SettingsOrderWhatTheyName) {
    InventorySortSettings settings;
    settings.priorityItemSlotType = {ItemSlotType::Acc_Belt, ItemSlotType::Acc_Ring, ItemSlotType::Acc_Belt};
    settings.priorityItemKindType = {};
    // The belt is named at places 0 and 2, and the later one counts.
    EXPECT_EQ(settings.GetPriority(ItemSlotType::Acc_Belt), 2);
    EXPECT_EQ(settings.GetPriority(ItemSlotType::Equip_Boots), 65535 + 8193);
    EXPECT_EQ(settings.GetPriority(ItemKindType::Box), 46 + 9);
}

} // namespace
} // namespace game

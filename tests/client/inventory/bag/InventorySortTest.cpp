#include "client/inventory/bag/InventorySort.h"

#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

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
    const auto usable = items[1];
    InventorySort::SortEquips(items);
    EXPECT_EQ(namesOf(items), "FineSword_A FineSword_A WornSword_B WornSword_C WornShield_C CopperRing ");
    EXPECT_EQ(items[1], usable) << "what he cannot use comes first";

    Inventory::Materials materials{nullptr};
    for (const char* each : {"PowerStone", "HealingPotion", "StrengthenStone_Cloth_01", "StarterBox",
                             "SmallHealingPotion", "StrengthenStone_Weapon_01", "OakWood"}) {
        materials.push_back(std::make_shared<MaterialSchema>(0, static_cast<int32_t>(itemType(each)), 1));
    }
    InventorySort::SortMaterials(materials);
    EXPECT_EQ(namesOf(materials),
              "StarterBox SmallHealingPotion HealingPotion PowerStone "
              "StrengthenStone_Weapon_01 StrengthenStone_Cloth_01 OakWood - ");
}

TEST(InventorySort, SettingsOrderWhatTheyName) {
    InventorySortSettings settings;
    settings.priorityItemSlotType = {ItemSlotType::Acc_Belt, ItemSlotType::Acc_Ring, ItemSlotType::Acc_Belt};
    settings.priorityItemKindType = {};
    EXPECT_EQ(settings.GetPriority(ItemSlotType::Acc_Belt), 2);
    EXPECT_EQ(settings.GetPriority(ItemSlotType::Equip_Boots), 65535 + 8193);
    EXPECT_EQ(settings.GetPriority(ItemKindType::Box), 46 + 9);
}

} // namespace
} // namespace game

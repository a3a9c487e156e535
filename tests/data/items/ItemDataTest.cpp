/*
 * Checks a single item row: how it is read from CSV, carried through the pack and asked about its
 * nature. Most answers are derived on demand from a few fields, so the tests set just kind, slot,
 * name or levels and leave the rest at their defaults. A loaded upgrade table matters only for
 * inheritance tickets. The error check reports through the log and its return value.
 */
#include "data/items/ItemData.h"

#include <gmock/gmock.h>

#include "data/growth/ItemUpgradeTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

// The name alone is enough here, since the origin and the postfix are taken from it.
ItemData itemNamed(const char* strId) {
    ItemData item;
    item.strId = strId;
    return item;
}

TEST(ItemData, ReadsAndWritesItsFiftyCells) {
    loadItemTypes("Belt011_B,7\nBelt011_C,8");
    // Ten cells from the name on are followed by seven buffs of three cells each, ability, amount
    // and least strengthening level, and then by nineteen more cells. An amount with a percent
    // sign is a rate, so 2% is read as 0.02. The five TRUE and FALSE cells near the end become
    // bits of the flag.
    const auto belt = csvRoundTrip<ItemData>(
        "Belt011_B,TRUE,B,2,Material,Accessory,Weapon;Cloth,belts;gifts,Belt011_C,3,"
        "Strength,1,0,MaxHp,2%,0,MaxMp,3,5,Agility,4,0,Stamina,5,0,Aggressive,6,0,Intelligence,7,0,"
        "box_1,4,5,Acc_Belt,BowTH,Crystal,60,7%,8,90,10,11,1.5,TRUE,FALSE,TRUE,FALSE,TRUE,A");
    EXPECT_EQ(belt->id, ItemType{7});
    EXPECT_EQ(belt->representativeId, ItemType{8});
    EXPECT_THAT(belt->groups.get(), ElementsAre("belts", "gifts"));
    ASSERT_THAT(belt->buffs, SizeIs(7));
    EXPECT_EQ(belt->buffs[1].amount, Amount::Rate(0.02f));
    EXPECT_EQ(belt->buffs[2].minStrengthen, 5);
    EXPECT_EQ(belt->rewardCountMax, 5);
    EXPECT_EQ(belt->reqLvMin, 8);
    EXPECT_EQ(belt->reqLvMax, 90);
    EXPECT_EQ(belt->itemSkill, 11);
    EXPECT_TRUE(belt->GetFlag(ItemFlag::NoWrapping) && belt->GetFlag(ItemFlag::NoSell));
    EXPECT_FALSE(belt->GetFlag(ItemFlag::NoStorage) || belt->GetFlag(ItemFlag::NoTrade));
    EXPECT_TRUE(belt->GetFlag(ItemFlag::NoStrengthen));
}

TEST(ItemData, EmptyCellsGiveDefaultsAndDropBuffs) {
    loadItemTypes("Belt011_B,7");
    // The key is found in any case and takes the spelling of the loaded list. A buff without an
    // ability is skipped with its two numbers and does not end the buffs, so MaxHp moves up to
    // index 1. The line stops early, and the remaining cells count as empty.
    CSVLine line("belt011_b,,,,,,,,,,Strength,1,2,,9,9,MaxHp,3");
    ItemData belt;
    ASSERT_TRUE(belt.Set(line.reader));
    EXPECT_EQ(belt.strId, "Belt011_B");
    EXPECT_TRUE(belt.isEquip());
    EXPECT_EQ(belt.kindType, ItemKindType::Equip);
    EXPECT_TRUE(belt.strengthenTypes.absent() && belt.groups.absent() && belt.rewardId.absent());
    ASSERT_THAT(belt.buffs, SizeIs(2));
    EXPECT_EQ(belt.buffs[1].abilityType, MonsterAbilityType::MaxHp);
    EXPECT_EQ(belt.sellPriceType, RewardType::Gold);
    EXPECT_EQ(belt.exp, Amount::ZeroPoint);
    EXPECT_EQ(belt.reqLvMax, 1000);
    EXPECT_EQ(belt.flag, 0);

    // A row needs a known item as its key: an empty line, None and an empty first cell are all
    // refused.
    for (const char* none : {"", "None", ",TRUE"}) {
        CSVLine noKey(none);
        EXPECT_FALSE(ItemData().Set(noKey.reader)) << none;
    }
}

TEST(ItemData, ThePackAlsoCarriesTheModel) {
    ItemData ring;
    ring.id = ItemType{7};
    ring.modelId = ItemType{9};
    ring.flag = static_cast<int32_t>(ItemFlag::Locked);
    // The per-grade amounts, like the model and the Locked flag, have no cell in the CSV line
    // above, so the binary form has to keep them on its own.
    ring.buffs = {{MonsterAbilityType::MaxHp, Amount::Point(5), List<Amount>{Amount::Rate(2)}, 3}};
    const auto copy = roundTrip(ring);
    EXPECT_EQ(copy->modelId, ItemType{9});
    EXPECT_TRUE(copy->GetFlag(ItemFlag::Locked));
    EXPECT_THAT(copy->buffs[0].grades.get(), ElementsAre(Amount::Rate(2)));
}

// What an item is and which stones strengthen it follows from its kind and slot.
TEST(ItemData, IsClassifiedByKindAndSlot) {
    using enum ItemSlotType;
    using Families = std::vector<StrengthenType>;
    // The field "is" lists the predicates that hold, in the order in which the loop below asks
    // them, so a predicate that holds unexpectedly fails the case too.
    struct Case {
        ItemKindType kind;
        ItemSlotType slot;
        const char* is;
        Families strengthenedAs;
    };
    // A shield also counts as cloth. Weapon, cloth and accessory need both the kind and the slot:
    // a rune in the weapon slot is no weapon and a wedding ring no accessory. A cash accessory is
    // known by its slot alone, even with the kind Equip, and has no option slots. It takes stones
    // of its own family first and of ordinary accessories second.
    for (const Case& c : std::initializer_list<Case>{
             {ItemKindType::Equip, Equip_Weapon, "weapon,option slots", {StrengthenType::Weapon}},
             {ItemKindType::Equip, Equip_Shield, "shield,cloth,option slots", {StrengthenType::Cloth}},
             {ItemKindType::Equip, Equip_Body, "cloth,option slots", {StrengthenType::Cloth}},
             {ItemKindType::Rune, Equip_Weapon, "option slots", {StrengthenType::None}},
             {ItemKindType::Accessory, Acc_Belt, "accessory,option slots", {StrengthenType::Accessory}},
             {ItemKindType::Accessory, Wedding_Ring, "option slots", {StrengthenType::None}},
             {ItemKindType::Accessory,
              ACC_Bracelet_cash_1,
              "accessory,cash",
              {StrengthenType::CashAccessory, StrengthenType::Accessory}},
             {ItemKindType::Equip,
              Acc_Ring_cash_1,
              "cash",
              {StrengthenType::CashAccessory, StrengthenType::Accessory}}}) {
        ItemData item;
        item.kindType = c.kind;
        item.slot = c.slot;
        std::string is;
        for (const auto& [name, holds] :
             std::initializer_list<std::pair<const char*, bool>>{{"weapon", item.isWeapon()},
                                                                 {"shield", item.isShield()},
                                                                 {"cloth", item.isCloth()},
                                                                 {"accessory", item.isAccessory()},
                                                                 {"cash", item.isCashAccessory()},
                                                                 {"option slots", item.HasOptionSlot()}}) {
            if (holds) is += (is.empty() ? "" : ",") + std::string(name);
        }
        EXPECT_EQ(is, c.is) << format("{0} {1}", c.kind, c.slot);
        EXPECT_EQ(item.GetStrengthenType(), c.strengthenedAs) << format("{0} {1}", c.kind, c.slot);
    }
}

TEST(ItemData, AStoneStrengthensTheFamiliesThatItNames) {
    ItemData belt, stone;
    belt.kindType = ItemKindType::Accessory;
    belt.slot = ItemSlotType::Acc_Belt;
    // No stone at all and a stone without any families are both refused.
    EXPECT_FALSE(belt.IsValidStrengthenStone(nullptr));
    EXPECT_FALSE(belt.IsValidStrengthenStone(&stone));
    // One common family is enough. The kind of the stone is not looked at, as it still has its
    // default here.
    stone.strengthenTypes = {StrengthenType::Weapon, StrengthenType::Accessory};
    EXPECT_TRUE(belt.IsValidStrengthenStone(&stone));
    stone.strengthenTypes = {StrengthenType::Weapon};
    EXPECT_FALSE(belt.IsValidStrengthenStone(&stone));
}

TEST(ItemData, InheritanceTicketsCanBeUsedWhateverTheirKind) {
    TestRegistry registry;
    ItemData ticket;
    ticket.id = ItemType{7830};
    ticket.kindType = ItemKindType::Material;
    // This must be asked before the upgrade table is registered: without that table the ticket is
    // an ordinary material, and canUse has to cope with its absence.
    EXPECT_FALSE(ticket.canUse());
    registry.addTable<ItemUpgradeTable>();
    EXPECT_TRUE(ticket.canUse());

    ItemData potion;
    potion.kindType = ItemKindType::HPPotion;
    EXPECT_TRUE(potion.canUse());
    // Being usable is not enough for automatic use, which also needs a shortcut type.
    EXPECT_FALSE(potion.isAutoAble());
    potion.shortcutType = 1;
    EXPECT_TRUE(potion.isAutoAble());
}

TEST(ItemData, TheNameHoldsTheOriginAndThePostfixOfTheShop) {
    // A grade such as A or URS between the origin and the postfix belongs to neither, and the same
    // goes for CashWeapon1_2. The number in _shop_2 stays with the postfix. A grade letter counts
    // only behind an underscore, so SwordA is an origin as a whole.
    for (const auto& [name, origin, postfix] : std::initializer_list<std::array<const char*, 3>>{
             {"Belt011", "Belt011", ""},
             {"Belt011_A_shop", "Belt011", "_shop"},
             {"Belt023_S_notrade_shop", "Belt023", "_notrade_shop"},
             {"Belt023_shop2", "Belt023", "_shop2"},
             {"Sword_URS_event_shop_2", "Sword", "_event_shop_2"},
             {"Sword_CashWeapon1_2_craft", "Sword", "_craft"},
             {"SwordA", "SwordA", ""},
             {"", "", ""}}) {
        const ItemData item = itemNamed(name);
        EXPECT_EQ(item.GetOriginId(), origin) << name;
        EXPECT_EQ(item.GetPostfix(), postfix) << name;
    }
}

TEST(ItemData, TellsTheLevelsThatMayUseIt) {
    struct Case {
        int32_t min, max;
        bool needed;
        const char* text;
    };
    // The upper level appears in the text only if the lower one is above 0 and the upper one is
    // below the default of 1000. The range 0 to 50 therefore needs a text, yet the text is just 0.
    for (const Case& c : {Case{0, 1000, false, "0"}, Case{0, 50, true, "0"}, Case{10, 1000, true, "10"},
                          Case{10, 50, true, "10~50"}}) {
        ItemData item;
        item.reqLvMin = c.min;
        item.reqLvMax = c.max;
        EXPECT_EQ(item.NeedReqLvText(), c.needed) << c.text;
        EXPECT_EQ(item.buildReqLvText(), c.text);
    }
}

TEST(ItemData, OnlyAConsumptionItemHasARateAsItsEffect) {
    const LogCapture log;
    ItemData stone;
    // A rate such as 10% is refused for the default category with one log line, and the same
    // amount passes once the item is a consumption item.
    stone.exp = Amount::Rate(0.1f);
    EXPECT_FALSE(stone.checkError());
    EXPECT_THAT(log.lines(), SizeIs(1));
    stone.kindCategory = ItemKindCategory::Consumption;
    EXPECT_TRUE(stone.checkError());
}

} // namespace
} // namespace game

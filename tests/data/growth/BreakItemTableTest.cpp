/*
 * Checks which items wear out, how damage adds up until an item breaks, and how the chance and
 * amount of damage at a death are drawn. The fixture registers an upgrade table with a limit of 10
 * and three item rows; the static checks are handed neither, so they depend on the registry. Draw
 * counts are compared as well, because an extra or missing draw would shift what the same
 * generator gives next.
 */
#include "data/growth/BreakItemTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/Draws.h"
#include "tests/support/data/PackedTable.h"

namespace game {
namespace {

class Durability : public testing::Test {
protected:
    Durability() {
        upgrades.maxDurability = 10;
        addRow(items, ItemType{1}).slot = ItemSlotType::Equip_Weapon;
        addRow(items, ItemType{2}).slot = ItemSlotType::Acc_Ring_cash_1;
        addRow(items, ItemType{3}).kindType = ItemKindType::Costume;
    }

    // Has to stay ahead of the two references, which are bound to tables it creates: members are
    // initialised in the order of declaration.
    TestRegistry registry;
    ItemUpgradeTable& upgrades = registry.addTable<ItemUpgradeTable>();
    ItemTable& items = registry.addTable<ItemTable>();
};

TEST_F(Durability, OnlyPlainEquipmentWearsOut) {
    EXPECT_FALSE(upgrades.HasDurability(nullptr));
    // Type 4 has no item row and so stands for an unknown item, while 2 and 3 fail by their slot
    // and their kind.
    for (const int32_t type : {1, 2, 3, 4}) {
        const auto item = ItemSchema::createTmp(type);
        EXPECT_EQ(BreakItemTable::IsBreakable(*item), type == 1) << type;
        item->SetFlag(ItemFlag::Broken);
        EXPECT_FALSE(BreakItemTable::IsBreakable(*item)) << "it is broken already";
        EXPECT_EQ(upgrades.HasDurability(item.get()), type == 1);
    }
    upgrades.maxDurability = 0;
    EXPECT_FALSE(BreakItemTable::IsBreakable(*ItemSchema::createTmp(1)));
}

TEST_F(Durability, AnItemBreaksWhenItsDurabilityIsUsedUp) {
    // From 4 of 10, damage 5 gives 9 and leaves the item whole, 6 reaches exactly 10 and breaks
    // it, and 20 would give 24 but is held at 10.
    for (const auto& [damage, damaged, broken] : std::initializer_list<std::tuple<int32_t, int32_t, bool>>{
             {5, 9, false}, {6, 10, true}, {20, 10, true}}) {
        ItemSchema sword;
        sword.durabilityDamaged = 4;
        BreakItemTable::BreakItem(sword, damage);
        EXPECT_EQ(sword.durabilityDamaged, damaged);
        EXPECT_EQ(sword.broken(), broken) << damage;
    }
}

TEST_F(Durability, TheDeathOfItsWearerMayDamageAnItem) {
    const auto table = packedTable<Data::CsvSyncLoader, BreakItemTable>(
        registry, "id,byPlayerProb,min,max,byMonsterProb,min,max\nArena,1,3,3,0,1,5\n,1,1,1\n");
    EXPECT_EQ(table->Count(), 1);
    const auto sword = ItemSchema::createTmp(1), costume = ItemSchema::createTmp(3);
    // Arena takes two draws even if the chance is 0 or the range is 3 to 3, Field takes one and a
    // costume none. A bonus of 1 lifts the monster chance of 0 to 1, which a factor could not do.
    const struct {
        BattleType battle;
        bool byPlayer;
        const ItemSchema& item;
        float bonus;
        bool damaged;
        float prob;
        int32_t least, most, draws;
    } cases[] = {
        {BattleType::Arena, true, *sword, 0, true, 1, 3, 3, 2},
        {BattleType::Arena, false, *sword, 0, false, 0, 1, 5, 2},
        {BattleType::Arena, false, *sword, 1, true, 1, 1, 5, 2},
        {BattleType::Field, true, *sword, 1, true, 1, 1, 1, 1},
        {BattleType::Arena, true, *costume, 1, false, 0, 0, 0, 0},
    };
    for (const auto& c : cases) {
        for (int32_t seed = 0; seed < 20; ++seed) {
            MersenneTwister random = afterDraws(0, seed);
            // Starting at -1 shows that Check writes both results even when it turns a costume
            // down.
            float prob = -1;
            int32_t damage = -1;
            EXPECT_EQ(table->Check(random, c.battle, c.byPlayer, c.item, c.bonus, prob, damage), c.damaged);
            EXPECT_EQ(prob, c.prob);
            EXPECT_GE(damage, c.least);
            EXPECT_LE(damage, c.most);
            EXPECT_EQ(random.Next(), afterDraws(c.draws, seed).Next()) << c.draws << " draws";
        }
    }
}

TEST_F(Durability, AChanceOf0NeverDamagesAnItem) {
    const BreakItemTable table;
    // On a draw of exactly 0, a "less or equal" comparison would let a chance of 0 succeed.
    MersenneTwister random = beforeDrawOf0();
    float prob = 0;
    int32_t damage = 0;
    const auto sword = ItemSchema::createTmp(1);
    EXPECT_FALSE(table.Check(random, BattleType::Field, true, *sword, 0, prob, damage));
}

} // namespace
} // namespace game

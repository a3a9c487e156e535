/*
 * Checks how ItemTable::CalcRating turns an item's buffs into one number and how CompareTo orders
 * items by it. The fixture fills tiny tables through the registry, a test adds its item rows, and
 * CalcRating finds the row by the type number in an ItemSchema. An item keeps its rating for a
 * character level, so a changed row shows up after a new level, a new ItemSchema or a call of
 * Data::setInited.
 */
#include <gmock/gmock.h>

#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/AbilityLevelValueTable.h"
#include "data/abilities/AbilityTierValueTable.h"
#include "data/items/GotchaEfficiencyTable.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using enum MonsterAbilityType;
using testing::ElementsAre;

// Strengthening to level 2 adds half of an attack, tier 3 a quarter; from grade A on it is twice as much. Two
// missing levels leave 40 % of a lottery item.
class ItemRating : public testing::Test {
protected:
    ItemRating() {
        registry.addTable<AbilityCalcParameter>().args.DAMAGED_ITEM_ABILITYRATE = 0.5f;
        addValues(registry.addTable<AbilityLevelValueTable>(), 2, 0.5f);
        addValues(registry.addTable<AbilityTierValueTable>(), 3, 0.25f);
        auto efficiency = std::make_unique<GotchaEfficiencyData>();
        efficiency->type = PhysicalAttack;
        efficiency->efficiencies = {1, 0.7f, 0.4f};
        registry.addTable<GotchaEfficiencyTable>().Add(std::move(efficiency));
    }

    // Fits both value tables because each has a Row type with values by grade. Grade 0 serves
    // items without an ability grade, and 3 is grade A, which gets the doubled value.
    template <class Table>
    static void addValues(Table& table, int32_t index, float value) {
        auto row = std::make_unique<typename Table::Row>();
        row->abilType = PhysicalAttack;
        for (const int32_t grade : {0, 3}) {
            auto& values = row->valuesByGrade[grade].values;
            values.resize(index + 1);
            values[index] = grade == 0 ? value : 2 * value;
        }
        table.Add(std::move(row));
    }

    ItemData& addItem(int32_t id, std::vector<ItemBuffOpInfo> buffs) {
        ItemData& item = addRow(items, ItemType{id});
        item.buffs = std::move(buffs);
        return item;
    }

    static ItemSchema itemOf(int32_t type) {
        ItemSchema item;
        item.type = type;
        return item;
    }

    TestRegistry registry;
    ItemTable& items = registry.addTable<ItemTable>();
};

TEST_F(ItemRating, GrowsWithStrengtheningAndTierAndSuffersFromDamageAndMissingLevels) {
    ItemData& sword = addItem(1, {{PhysicalAttack, Amount::Point(100), {}, 0}});
    sword.reqLvMin = 30;
    struct Case {
        const char* name;
        uint8_t strengthen, tier;
        ItemFlag flag;
        int32_t chrLevel;
        GradeType abilityGrade;
        float rating;
    };
    // The bonuses are added before they are applied: 100 * (1 + 0.5 + 0.25) = 175, and at grade A
    // 100 * (1 + 1 + 0.5) = 250. Damage halves 150 to 75, and the lottery item at level 28 of 30
    // gets 150 * 0.4 = 60.
    for (const Case& c :
         {Case{"plain", 0, 0, ItemFlag::None, 30, GradeType::None, 100},
          Case{"strengthened", 2, 0, ItemFlag::None, 30, GradeType::None, 150},
          Case{"with a tier", 2, 3, ItemFlag::None, 30, GradeType::None, 175},
          Case{"of grade A", 2, 3, ItemFlag::None, 30, GradeType::A, 250},
          Case{"broken", 2, 0, ItemFlag::Broken, 30, GradeType::None, 75},
          Case{"lottery item two levels early", 2, 0, ItemFlag::Gotcha, 28, GradeType::None, 60},
          Case{"lottery item in time", 2, 0, ItemFlag::Gotcha, 30, GradeType::None, 150},
          Case{"other item two levels early", 2, 0, ItemFlag::None, 28, GradeType::None, 150}}) {
        sword.abilityGrade = c.abilityGrade;
        // A fresh ItemSchema for each case, since a reused one could return the rating kept from
        // the case before.
        ItemSchema item = itemOf(1);
        item.strengthen = c.strengthen;
        item.tier = c.tier;
        item.SetFlag(c.flag);
        EXPECT_EQ(ItemTable::CalcRating(item, c.chrLevel), c.rating) << c.name;
    }
}

TEST_F(ItemRating, ABuffMayDependOnGradeAndStrengthenLevel) {
    // The three rates belong to grades C, B and A, and 5 is the strengthen level from which the
    // buff works. S and None have no rate here and fall back to 7 points; at level 4 the buff
    // gives zero points.
    const ItemBuffOpInfo buff = {
        MaxHp, Amount::Point(7), {Amount::Rate(0.1f), Amount::Rate(0.2f), Amount::Rate(0.3f)}, 5};
    ItemData ring;
    const auto amount = [&](GradeType grade, int32_t strengthen) {
        ring.grade = grade;
        return ItemBuffOpInfo::getAmount(0, ring, strengthen, 0, false, buff);
    };
    EXPECT_EQ(amount(GradeType::C, 5), Amount::Rate(0.1f));
    EXPECT_EQ(amount(GradeType::S, 5), Amount::Point(7));
    EXPECT_EQ(amount(GradeType::None, 5), Amount::Point(7));
    EXPECT_EQ(amount(GradeType::C, 4), Amount::Point(0));
}

TEST_F(ItemRating, CountsFractionsAThousandfoldAndIsKeptForOneLevel) {
    // A resistance of 0.05 counts as 50, which with 120.9 makes 170.9; the fraction is dropped.
    ItemData& ring =
        addItem(1, {{FireResist, Amount::Point(0.05f), {}, 0}, {MaxHp, Amount::Point(120.9f), {}, 0}});
    ItemSchema item = itemOf(1);
    EXPECT_EQ(ItemTable::CalcRating(item, 10), 170);
    // The emptied row goes unnoticed at level 10, where 170 is kept, and takes effect at level 11.
    ring.buffs.clear();
    EXPECT_EQ(ItemTable::CalcRating(item, 10), 170);
    EXPECT_EQ(ItemTable::CalcRating(item, 11), 0);
    ring.buffs = {{MaxHp, Amount::Point(7), {}, 0}};
    // Without this call the 0 kept for level 11 would be returned again.
    Data::setInited();
    EXPECT_EQ(ItemTable::CalcRating(item, 11), 7) << "tables were patched";

    // Level 12 forces a new calculation. The row still grants 7 points, yet as a costume it rates
    // 100.
    ring.kindType = ItemKindType::Costume;
    EXPECT_EQ(ItemTable::CalcRating(item, 12), 100);

    const LogCapture log;
    ItemSchema unknown = itemOf(9);
    EXPECT_EQ(ItemTable::CalcRating(unknown, 10), 0);
    EXPECT_THAT(log.lines(), ElementsAre("Wrong itemtype, current is 9"));
}

TEST_F(ItemRating, OrdersItemsAndThoseOfEqualRatingByType) {
    addItem(1, {{MaxHp, Amount::Point(5), {}, 0}});
    addItem(2, {{MaxHp, Amount::Point(5), {}, 0}});
    addItem(3, {{MaxHp, Amount::Point(1), {}, 0}});
    ItemSchema one = itemOf(1), two = itemOf(2), worst = itemOf(3);
    // The last argument picks the direction: true puts the lower rating first. Items 1 and 2 both
    // rate 5, so the type number decides, and that order is reversed as well.
    EXPECT_LT(ItemTable::CompareTo(1, worst, one, true), 0);
    EXPECT_GT(ItemTable::CompareTo(1, worst, one, false), 0);
    EXPECT_LT(ItemTable::CompareTo(1, one, two, true), 0);
    EXPECT_GT(ItemTable::CompareTo(1, one, two, false), 0);
    EXPECT_EQ(ItemTable::CompareTo(1, one, one, true), 0);
}

} // namespace
} // namespace game

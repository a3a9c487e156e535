/*
 * Checks how a heal is spread over a skill's duration and how the table ranks skills by their
 * buffs.
 */
#include "data/items/sets/ItemSkillTable.h"

#include <gtest/gtest.h>

#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(ItemSkillTable, HealsOverTheDurationOfABuff) {
    const auto row =
        csvRoundTrip<ItemSkillData>("3,10,drink,ui/potion.png,5,10,TRUE,FALSE,ears,HpHeal,500,MaxHp,5%");
    EXPECT_EQ(row->effPath, EffectPath::createItemSkill(3));
    // The heal of 500 is divided by the duration, 500 / 10 = 50, while the rate of 5% stays whole.
    // The stored buffs keep the 500, so the division happens on each call and must not be written
    // back.
    EXPECT_EQ(row->getBuffs()[0].amount, Amount::Point(50));
    EXPECT_EQ(row->getBuffs()[1].amount, Amount::Rate(0.05f));
    EXPECT_EQ(row->buffs[0].amount, Amount::Point(500));
    EXPECT_EQ(roundTrip(*row)->getBuffs(), row->getBuffs());
    row->duration = 0;
    EXPECT_EQ(row->getBuffs(), row->buffs) << "at once";
}

TEST(ItemSkillTable, OrdersBuffs) {
    ItemSkillTable table;
    const auto add = [&](int32_t id, MonsterAbilityType type, const Amount& amount) {
        SkillBuffUnit unit;
        unit.abilityType = type;
        unit.amount = amount;
        addRow(table, id).buffs = std::vector{unit};
    };
    add(1, MonsterAbilityType::MaxHp, Amount::Rate(0.1f));
    add(2, MonsterAbilityType::MaxHp, Amount::Rate(0.05f));
    add(3, MonsterAbilityType::MaxHp, Amount::Point(300));
    add(14, MonsterAbilityType::MaxMp, Amount::Point(300));
    // A rate beats a smaller rate and a point amount, and a listed skill beats an unlisted one.
    // For 3 against 14 the result equals 3 - 14 = -11.
    const struct {
        int32_t x, y, order;
    } cases[] = {{1, 2, 1}, {2, 1, -1}, {1, 3, 1}, {1, 1, 0}, {3, 14, -11}, {1, 9, 1}, {9, 1, -1}, {8, 9, 0}};
    for (const auto& [x, y, order] : cases) EXPECT_EQ(table.Compare(x, y), order) << x << " " << y;
}

} // namespace
} // namespace game

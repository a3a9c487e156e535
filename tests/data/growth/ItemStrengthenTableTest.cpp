/*
 * Checks the chances, costs and risks of strengthening an item. The ability grade picks the
 * ladder, or the plain grade where that is None, and the level is the index of the rung.
 * CalcStrengthenSuccessProb joins the rung's rate with the stone's item row and the rate for rank
 * and grade, so both of those tables are registered first. A missing ladder, rung or stone yields
 * a chance of 0 instead of an error.
 */
#include "data/growth/ItemStrengthenTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/growth/StrengthGradeTable.h"
#include "data/items/ItemTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/data/PackedTable.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using testing::ElementsAre;

ItemData itemOf(GradeType grade, GradeType abilityGrade = GradeType::None) {
    ItemData item;
    item.grade = grade;
    item.abilityGrade = abilityGrade;
    item.rank = 1;
    return item;
}

TEST(ItemStrengthenTable, HasALadderForEachAbilityGrade) {
    TestRegistry registry;
    const auto table = packedTable<Data::CsvMultiLineLoader, ItemStrengthenTable>(
        registry,
        "grade,level,success,damage,down,destroy,damageOnGuard,downOnGuard,destroyOnGuard,cost\n"
        "C,1,1,,,,,,,100\n,3,0.5,0.4,0.3,0.1,0.4,0,,300\n,4,0.4,,0.3,,,0.3\n,5,0.3,0.2,,,0.2\n"
        "None,1,1,,,,,,,7\n,2,1\nU,1,0.9,,,,,,,900\n");
    const ItemData item = itemOf(GradeType::C);
    EXPECT_EQ(table->GetStrengthenCost(1, item), 100);
    // The ability grade wins over grade C, whose ladder would ask 100.
    EXPECT_EQ(table->GetStrengthenCost(1, itemOf(GradeType::C, GradeType::U)), 900);
    EXPECT_EQ(table->GetStrengthenCost(1, itemOf(GradeType::B)), 0);
    EXPECT_EQ(table->GetStrengthenCost(2, item), 0) << "a level that no line names";
    EXPECT_EQ(table->Count(), 2) << "no row without a grade";

    // Level 20 gets the very rung of level 5, so a ladder may end early; 21 gets null, which
    // callers have to check for.
    EXPECT_EQ(table->GetUpgradeData(20, item), table->GetUpgradeData(5, item)) << "the end of the ladder";
    EXPECT_EQ(table->GetUpgradeData(21, item), nullptr);
    const auto& upgrade = *table->GetUpgradeData(3, item);
    EXPECT_EQ(upgrade.GetDamageProb(true), 0.4f);
    EXPECT_EQ(upgrade.GetDownProb(false), 0.3f);
    EXPECT_EQ(upgrade.GetDownProb(true), 0);
    EXPECT_EQ(upgrade.GetDestroyProb(false), 0.1f);
    // A guard counts as available where it changes a risk: at level 3 it brings the down chance
    // from 0.3 to 0, while at level 4 both figures are 0.3.
    EXPECT_TRUE(upgrade.IsGuardItemAvailable());
    EXPECT_FALSE(table->GetUpgradeData(4, item)->IsGuardItemAvailable());

    // The worst risk picks the message: level 3 carries all three and reports destruction, level 4
    // has only the down chance. Without a risk the message is still the one for damage, so
    // HasVulnerabilityProb has to be asked first.
    const struct {
        int32_t level;
        bool vulnerable;
        std::string_view message;
    } cases[] = {{1, false, "strengthen.damageable"}, {2, false, "strengthen.damageable"},
                 {3, true, "strengthen.destroyable"}, {4, true, "strengthen.downable"},
                 {5, true, "strengthen.damageable"},  {21, false, "strengthen.damageable"}};
    for (const auto& [level, vulnerable, message] : cases) {
        EXPECT_EQ(table->HasVulnerabilityProb(level, item), vulnerable) << level;
        EXPECT_EQ(table->getStrengthenMessageType(level, item), message) << level;
    }
}

TEST(ItemStrengthenTable, TheStoneTheGradeAndBonusesMakeTheChance) {
    TestRegistry registry;
    constexpr ItemType stone{1}, unknown{2};
    addRow(registry.addTable<ItemTable>(), stone).exp = Amount::Point(1.2f);
    auto& rates = registry.addTable<StrengthGradeTable>();
    addLine(rates, "1,1,0.5,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0");
    rates.OnPostLoadData(true);
    ItemStrengthenTable table;
    for (const GradeType grade : {GradeType::C, GradeType::B}) {
        auto row = std::make_unique<ItemStrengthenData>();
        row->grade = grade;
        // The index is the level, so four rungs reach level 3 and leave the lower ones blank.
        row->upgradeDatas.resize(4);
        row->upgradeDatas[3] = ItemStrengthenData::UpgradeData{.successRate = 0.5f};
        table.Add(std::move(row));
    }
    // Grade C gives 0.5 * 1.2 * 1 = 0.6, a guard bonus of 0.5 makes that 0.6 * 1.5 = 0.9, and both
    // bonuses together would pass 1 and are capped. Grade B halves 0.6 to 0.3, and 0.3 * 1.5 =
    // 0.45.
    const struct {
        int32_t level;
        ItemType stone;
        GradeType grade;
        float guardBonus, bonus, chance;
    } cases[] = {
        {3, stone, GradeType::C, 0, 0, 0.6f},    {3, stone, GradeType::C, 0.5f, 0, 0.9f},
        {3, stone, GradeType::C, 0.5f, 0.5f, 1}, {3, stone, GradeType::B, 0, 0.5f, 0.45f},
        {3, stone, GradeType::A, 0, 0, 0},       {3, unknown, GradeType::C, 0, 0, 0},
        {21, stone, GradeType::C, 0, 0, 0},      {3, ItemType::None, GradeType::C, 0, 0, 0},
    };
    for (const auto& [level, type, grade, guardBonus, bonus, chance] : cases) {
        EXPECT_FLOAT_EQ(table.CalcStrengthenSuccessProb(level, type, itemOf(grade), guardBonus, bonus),
                        chance);
    }
    EXPECT_EQ(table.CalcStrengthenSuccessProb(2, stone, itemOf(GradeType::C), 0, 0), 0)
        << "no line is for that level";
}

TEST(ItemStrengthenTable, RefusesLevelsThatNoLadderHas) {
    for (const char* const level : {"-1", "30000", "2000000000"}) {
        CSVLine line("C," + std::string(level) + ",1");
        const LogCapture log;
        ItemStrengthenData row;
        // The line still counts as a row for its grade; only the level is refused, with one log
        // entry. As levels are indexes, accepting 2000000000 would mean an enormous vector.
        EXPECT_TRUE(row.Set(line.reader));
        EXPECT_TRUE(row.upgradeDatas.empty());
        EXPECT_THAT(log.lines(),
                    ElementsAre("[ItemStrengthenTable] C has no place for level " + std::string(level)));
    }
}

TEST(StrengthGradeTable, TheHighestRankStandsForThoseAboveIt) {
    StrengthGradeTable table;
    addLine(table, "2,1,0.9,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0.1");
    addLine(table, "10,0.8,0.7,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0");
    table.OnPostLoadData(true);
    EXPECT_EQ(table.GetProbRate(2, GradeType::B), 0.9f);
    EXPECT_EQ(table.GetProbRate(2, GradeType{25}), 0.1f) << "the last rate";
    EXPECT_EQ(table.GetProbRate(12, GradeType::B), 0.7f);
    // Rank 3 lies between two lines and gets 0, as the highest rank stands in only for those above
    // it.
    EXPECT_EQ(table.GetProbRate(3, GradeType::B), 0);

    addLine(table, "12,0.5,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0");
    // Has to run again after the patch, so that the rank standing in for higher ones moves from 10
    // to 12.
    table.OnPostLoadData(false);
    EXPECT_EQ(table.GetProbRate(13, GradeType::C), 0.5f) << "a patch brings higher ones";
}

} // namespace
} // namespace game

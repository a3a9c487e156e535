/*
 * Loads a small mastery table from CSV text and checks how its rows become records, how those of
 * one race are found, and how a unit's mastery levels turn into static buffs. The fixture
 * registers the loader before it writes and loads the source; the tests then reach the table
 * through Data.
 */
#include "data/abilities/MasteryTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

// An entry is named by race and number, such as Knight.3, and a row that begins with empty cells
// adds a buff to the entry above. The Knight row without a number makes no entry, so its Strength
// 1 turns up nowhere.
const std::string masteries =
    "race,mastery,icon,ability\n"
    "Knight,3,icon/shield.png,MaxHp,100,200,300\n"
    ",,,PhysicalDefense,5%,10%\n"
    "Archer,0,,EvadeChance,1\n"
    "Knight,1,,Strength,7,8\n"
    "Knight,,,Strength,1\n"
    "Knight,4\n";

class MasteryTableTest : public testing::Test {
protected:
    MasteryTableTest() {
        registry.add<Data::CsvMultiLineLoader<MasteryTable>>("MasteryTable");
        registry.write("MasteryTable.csv", masteries);
        Data::loadTable<MasteryTable>();
    }

    TestRegistry registry;
};

TEST_F(MasteryTableTest, MasteriesOfAClass) {
    const MasteryTable& table = Data::LoadedTable<MasteryTable>();
    EXPECT_THAT(table.getIds(), testing::ElementsAre("Knight.3", "Archer.0", "Knight.1", "Knight.4"));
    EXPECT_THAT(*table.GetMasteries(RaceType("Knight")),
                testing::ElementsAre(table.Get("Knight.3"), table.Get("Knight.1"), table.Get("Knight.4")));
    EXPECT_EQ(table.GetMasteries(RaceType("Wizard")), nullptr);

    const MasteryData& shield = *table.Get("Knight.3");
    EXPECT_EQ(shield.icon.path(), "icon/shield.png");
    EXPECT_EQ(shield.getMaxLevel(), 3);
    // Amounts count from level 1, so level 2 reads the second cell, 10%. Level 0 is a zero rate,
    // while a level past the last cell is absent.
    EXPECT_EQ(shield.buffs[1].getAmount(2), Amount::Rate(0.1f));
    EXPECT_EQ(shield.buffs[1].getAmount(0), Amount::Rate(0));
    EXPECT_TRUE(shield.buffs[1].getAmount(3).absent());
    EXPECT_EQ(table.Get("Knight.4")->getMaxLevel(), 0);

    EXPECT_EQ(csvOf(shield), "Knight,3,icon/shield.png,MaxHp,100,200,300\n,,,PhysicalDefense,5%,10%");
    EXPECT_EQ(roundTrip(shield)->buffs[0].valuesByLevel, shield.buffs[0].valuesByLevel);
    MasteryData named;
    named.SetId("Archer.12");
    EXPECT_EQ(named.raceType, "Archer");
    EXPECT_EQ(named.masteryType, 12);
    EXPECT_THROW(named.SetId("Archer"), FormatException);
}

TEST_F(MasteryTableTest, AUnitGetsWhatItsLevelsGive) {
    const auto buffsOf = [](const std::string& race, const std::vector<uint8_t>& levels) {
        MonsterInfo unit;
        unit.raceType = RaceType(race);
        // The position in levels is the mastery number: in {9, 2, 9, 1}, Knight.1 has level 2 and
        // Knight.3 level 1. The nines meet no Knight entry. Buffs come in the order of these
        // numbers, not in that of the table.
        Data::LoadedTable<MasteryTable>().ApplyStaticBuffs(unit, levels);
        std::string text;
        for (const SkillBuffUnit& buff : unit.staticBufs) {
            text +=
                EnumUtil<MonsterAbilityType>::ToString(buff.abilityType) + ' ' + buff.amount.ToString() + ' ';
        }
        return text;
    };
    EXPECT_EQ(buffsOf("Knight", {9, 2, 9, 1}), "Strength 8.0 MaxHp 100.0 PhysicalDefense 5% ");
    EXPECT_EQ(buffsOf("Knight", {0, 0, 0, 3}), "MaxHp 300.0 ") << "defence has two levels only";
    EXPECT_EQ(buffsOf("Knight", {1, 1}), "Strength 7.0 ");
    EXPECT_EQ(buffsOf("Wizard", {1, 1, 1, 1}), "");
}

} // namespace
} // namespace game

/*
 * Checks how the buffs of family relations add up, how one relation survives CSV and binary, and
 * where the reading of the family tree stops. The first two tests build their rows in memory. The
 * last one registers a loader, writes a CSV and loads it through Data, so its registry has to live
 * until the last check.
 */
#include "data/social/FamilyTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/social/FamilyTreeTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using enum MonsterAbilityType;
using testing::ElementsAre;

TEST(FamilyTable, ARelationGivesItsBuffsAsOftenAsItIsNamed) {
    FamilyTable table;
    addRow(table, 3).buffs = {SkillBuffUnit{MaxHp, Amount::Point(10)},
                              SkillBuffUnit{Strength, Amount::Rate(0.5f)}};
    MonsterInfo unit;
    table.ApplyStaticBuffs(unit, {});
    EXPECT_TRUE(unit.staticBufs.empty());
    // Relation 3 is named twice, so 10 points become 20 and a rate of 0.5 becomes 1, merged into
    // one unit per ability. 99 has no row and adds nothing.
    table.ApplyStaticBuffs(unit, {3, 99, 3});
    EXPECT_THAT(unit.staticBufs.get(), ElementsAre(SkillBuffUnit{MaxHp, Amount::Point(20)},
                                                   SkillBuffUnit{Strength, Amount::Rate(1)}));
}

TEST(FamilyData, TheSecondBuffMayStandAlone) {
    // The first ability cell is empty, so the 5 beside it is dropped too. MaxHp has no value cell
    // and counts as 0 points; written back, it moves up to the first pair.
    CSVLine line("3,icon/child,,5,MaxHp");
    FamilyData child;
    EXPECT_TRUE(child.Set(line.reader));
    EXPECT_EQ(child.relationicon.path(), "icon/child.png");
    const FamilyData::RequireSkill info = roundTrip(child)->GetRequireInfo();
    EXPECT_EQ(info.abilityType, MaxHp);
    EXPECT_THAT(info.units, ElementsAre(SkillBuffUnit{MaxHp, Amount::Point(0)}));
    EXPECT_EQ(FamilyData().GetRequireInfo().abilityType, MonsterAbilityType{});
    EXPECT_EQ(csvOf(child), "3,icon/child.png,MaxHp,0");
}

TEST(FamilyTreeTable, ALineWithoutAnIdEndsTheReading) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<FamilyTreeTable>>("FamilyTreeTable");
    // The line with type 2 has no id, so father is not read although its own line is well formed.
    registry.write("FamilyTreeTable.csv", "id,type\nmother,1\n,2\nfather,3\n");
    const LogCapture log;
    Data::loadTable<FamilyTreeTable>();
    EXPECT_FALSE(log.lines().empty());
    const FamilyTreeTable& table = *Data::GetTable<FamilyTreeTable>();
    EXPECT_THAT(table.getIds(), ElementsAre("mother"));
    EXPECT_EQ(table.Get("mother")->relationType, 1);
    EXPECT_EQ(table.Get(1), nullptr) << "the list of types is empty";
}

} // namespace
} // namespace game

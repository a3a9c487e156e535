/*
 * Reads the two tables of the tower from CSV, where one row spans several lines. A line with an id
 * starts a row, and lines with an empty first cell add waves to a stage or entries to a group. The
 * load helper registers a table from such text; the tests then send a row through roundTrip and
 * inspect the copy, so reading and syncing are checked together.
 */
#include "data/modes/InfTowerTable.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/modes/InfTowerSpawnInfoTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Puts a header line before the rows, since the first line is not read as data. The reference
// points to the table held by Data and ends with its registration.
template <class Table>
const Table& load(TestRegistry& registry, const std::string& name, const std::string& rows) {
    registry.add<Data::CsvMultiLineLoader<Table>>(name);
    registry.write(name + ".csv", "a header\n" + rows);
    Data::loadTable<Table>();
    return Data::LoadedTable<Table>();
}

TEST(InfTowerTable, AStageHasAWaveOnEachLine) {
    TestRegistry registry;
    const std::string rows =
        "3,R,1,5,30,P,MaxHp,10%,,,2,1,40\n"
        ",,2,7,50\n"
        "4,R";
    // The id -1 is refused along with the line that continues it, so this wave must not end up in
    // stage 4.
    const auto& table = load<InfTowerTable>(registry, "InfTowerTable", rows + "\n-1,R\n,,1,1,1\n");
    EXPECT_THAT(table.getIds(), ElementsAre(3, 4));
    const auto stage = roundTrip(*table.Get(3));
    ASSERT_THAT(stage->waves, SizeIs(2));
    // A spawn takes eight cells, with room for two buffs. The empty cells behind 10% therefore
    // keep the place of the second buff, and 2,1,40 begins the next spawn.
    const auto& spawns = stage->waves[0].spawns;
    ASSERT_THAT(spawns, SizeIs(2));
    EXPECT_EQ(spawns[0].classPrefix, "P");
    EXPECT_THAT(spawns[0].buffs.get(),
                ElementsAre(SkillBuffUnit{MonsterAbilityType::MaxHp, Amount::Rate(0.1f)}));
    EXPECT_EQ(spawns[1].level, 40);
    EXPECT_THAT(spawns[1].buffs.get(), IsEmpty());
    EXPECT_EQ(stage->waves[1].spawns[0].count, 7);
    // A stage line without further cells still makes a wave, with no spawns in it.
    ASSERT_THAT(table.Get(4)->waves, SizeIs(1));
    EXPECT_THAT(table.Get(4)->waves[0].spawns, IsEmpty());

    CSVWriter writer;
    table.Get(3)->Write(writer);
    // Write leaves its last line open, so the line break between two stages is up to the caller.
    // Empty cells at the end of a line are not written, or the text would differ from rows.
    writer.NextLine();
    table.Get(4)->Write(writer);
    EXPECT_EQ(writer.Build(), rows);
}

TEST(InfTowerSpawnInfoTable, AGroupHasAnEntryOnEachLine) {
    TestRegistry registry;
    // Stays empty, so that CheckTableError finds neither Wolf nor Boar.
    registry.addTable<ChrTable>();
    const auto& table = load<InfTowerSpawnInfoTable>(
        registry, "InfTowerSpawnInfoTable",
        "7\n"
        ",Wolf,,,Fang,,,9,,,,,r1;r2,,,,,true,,MoveSpeed,5,AttackSpeed,10%,,3,MaxHp,1\n"
        ",Boar,,4\n");
    const auto group = roundTrip(*table.Get(7));
    // The line with the 7 alone opens the group and adds no entry.
    ASSERT_THAT(group->infos, SizeIs(2));
    const InfTowerSpawnInfo& wolf = group->infos[0];
    EXPECT_EQ(wolf.level, 0);
    EXPECT_EQ(wolf.sightRange, 9);
    EXPECT_EQ(wolf.bonusExp, Amount::ZeroPoint);
    EXPECT_TRUE(wolf.withSkill);
    // The buffs end at the pair without a type: its amount 3 and the MaxHp behind it are not
    // taken.
    EXPECT_THAT(wolf.buffs.get(),
                ElementsAre(SkillBuffUnit{MonsterAbilityType::MoveSpeed, Amount::Point(5)},
                            SkillBuffUnit{MonsterAbilityType::AttackSpeed, Amount::Rate(0.1f)}));

    // The fixed seed makes each run draw the same numbers. Two entries with equal chances give
    // about 500 of 1000, and 60 is almost four standard deviations of about 16.
    MersenneTwister random(1);
    int32_t wolves = 0;
    // Pick returns a pointer into the infos of the group, so comparing addresses tells which entry
    // was drawn.
    for (int32_t i = 0; i < 1000; ++i) wolves += group->Pick(random) == &wolf;
    EXPECT_NEAR(wolves, 500, 60);
    // A group without entries has nothing to draw from and gives null, which callers have to
    // expect.
    EXPECT_EQ(InfTowerSpawnInfoData().Pick(random), nullptr);

    const LogCapture log;
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("chrData is not exist. GroupId:7 RaceType:Wolf"),
                                         HasSubstr("GroupId:7 RaceType:Boar")));
}

} // namespace
} // namespace game

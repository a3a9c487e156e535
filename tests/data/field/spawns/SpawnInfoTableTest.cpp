/*
 * Checks how spawn rows are read from CSV, found by field, race and group, and joined with their
 * rewards. A row is keyed by field and race with a dot between them. Its reward ids are plain text
 * that is resolved against the reward table when the rewards are asked for, which is why tests can
 * add, remove and reload rewards behind a row. The last test covers what the table logs about ids
 * that lead nowhere.
 */
#include "data/field/spawns/SpawnInfoTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(SpawnInfoData, ReadsItsLine) {
    const auto row = csvRoundTrip<SpawnInfoData>(
        "Meadow,Wolf,Low_Warrior,2,5,Old "
        "Wolf,3,4,7,0930;2100,10,20,15,6,0.5,MostOnly,r1;r2,,dice,rank,3,12,TRUE,PK,"
        "MoveSpeed,10%,MaxHp,5");
    EXPECT_EQ(row->id, "Meadow.Wolf");
    // Times are written as hours and minutes and kept as seconds: 0930 is 9 * 3600 + 30 * 60 =
    // 34200.
    EXPECT_EQ(row->spawnTimeInSecOfDay, (std::vector{34200, 75600}));
    EXPECT_EQ(row->helpRange, 6);
    EXPECT_EQ(row->bonusExp, Amount::Point(12));
    // Buffs are pairs of cells to the end of the line. A percent sign makes the amount a rate, so
    // 10% becomes 0.1, and a bare 5 is a point value.
    EXPECT_EQ(row->buffs, (std::vector<SkillBuffUnit>{{MonsterAbilityType::MoveSpeed, Amount::Rate(0.1f)},
                                                      {MonsterAbilityType::MaxHp, Amount::Point(5)}}));
}

TEST(SpawnInfoData, TakesNothingFromEmptyCells) {
    CSVLine bare("F1,Wolf"), moreRewards("F1,Wolf,,,,,,,,,,,,,,,r1;;r2,r3"),
        oneReward("F1,Wolf,,,,,,,,,,,,,,,,r3"), noRace("F1,"), noField(",Wolf");
    SpawnInfoData row;
    ASSERT_TRUE(row.Set(bare.reader));
    // Empty cells are read as zero or false. They do not leave a row with the values that the
    // shared none row has, as the comparison below shows.
    EXPECT_EQ(std::tuple(row.level, row.spawnRange, row.respawndelayMin, row.withSkill),
              std::tuple(0, 0, 0, false));
    EXPECT_TRUE(row.buffs.empty());
    EXPECT_EQ(row.bonusExp, Amount::ZeroPoint);
    const SpawnInfoData& none = SpawnInfoTable::none;
    EXPECT_EQ(std::tuple(none.level, none.spawnRange, none.respawndelayMin, none.withSkill),
              std::tuple(1, 3, 10, true));

    ASSERT_TRUE(row.Set(moreRewards.reader));
    // The empty entry between the two semicolons is skipped, and the id in the next cell joins the
    // same list.
    EXPECT_THAT(row.rewardIds.get(), ElementsAre("r1", "r2", "r3"));
    ASSERT_TRUE(row.Set(oneReward.reader));
    // The same row object is filled again, so r1 and r2 would still be here if Set added to the
    // list instead of starting it anew.
    EXPECT_THAT(row.rewardIds.get(), ElementsAre("r3"));
    EXPECT_FALSE(row.Set(noRace.reader));
    EXPECT_FALSE(row.Set(noField.reader));
}

TEST(SpawnInfoTable, FindsWhatAppearsOnAField) {
    SpawnInfoTable table;
    const auto add = [&](const char* field, const char* race, int32_t group) {
        SpawnInfoData& row = addRow(table, std::string(field) + '.' + race);
        row.fieldId = field;
        row.race = RaceType(race);
        row.groupId = group;
        return &row;
    };
    const auto *wolf = add("F1", "archer", 1), *boss = add("F1", "Boss", 2), *other = add("F2", "archer", 1);
    EXPECT_EQ(table.find("F2", RaceType("archer")), other);
    EXPECT_EQ(table.find("F2", RaceType("Boss")), nullptr);
    EXPECT_EQ(table.find("F2", RaceType::None), nullptr);
    // Without a field the search gives the row that was added first, though F2 has an archer too.
    EXPECT_EQ(table.find(RaceType("archer")), wolf);
    // Both lists hold the same rows but in a different order: getDatasOfField keeps the order of
    // adding, this one does not. One cannot stand in for the other where order matters.
    EXPECT_THAT(table.getListOfField("F1"), ElementsAre(boss, wolf));
    EXPECT_THAT(table.getDatasOfField("F1"), ElementsAre(wolf, boss));
    EXPECT_THAT(table.getListOfFieldAndGroupId("F1", 2), ElementsAre(boss));
}

TEST(SpawnInfoData, GivesTheRewardsThatAreInForce) {
    TestRegistry registry;
    SpawnInfoData row;
    row.rewardIds = row.rewardIdsByRank = {"pelt", "unknown", "gold"};
    row.rewardIdByDice = "gold";
    // With no reward table added yet the ids resolve to nothing, and the call still returns an
    // empty list.
    EXPECT_TRUE(row.GetRewards().empty());
    // The second round adds new reward rows after Data::Clear. Pointers remembered from the first
    // round would be stale, so the row has to resolve its ids afresh.
    for (const char* load : {"first", "again"}) {
        SCOPED_TRACE(load);
        auto& rewards = registry.addTable<RewardTable>();
        const RewardData &pelt = addRow(rewards, "pelt"), &gold = addRow(rewards, "gold");
        Data::GetTable<RewardTable>();
        // The id that no reward has is left out, and the others keep their order.
        EXPECT_THAT(row.GetRewards(), ElementsAre(&pelt, &gold));
        EXPECT_THAT(row.GetRewardsByRank(), ElementsAre(&pelt, &gold));
        EXPECT_EQ(row.GetRewardByDice(), &gold);
        // The removal must show in the very next call, without a reload.
        rewards.Remove("gold");
        EXPECT_THAT(row.GetRewards(), ElementsAre(&pelt));
        EXPECT_EQ(row.GetRewardByDice(), nullptr);
        Data::Clear();
    }
}

TEST(SpawnInfoTable, LogsWhatItsRowsLack) {
    TestRegistry registry;
    const LogCapture log(Logger::levelError);
    SpawnInfoTable table;
    SpawnInfoData& row = addRow(table, "F1.Ghost");
    row.race = RaceType("Ghost");
    row.rewardIds = {"r1"};
    // The result stays true although two failings are found. They are told only through the log,
    // the race before the rewards.
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_THAT(log.lines(),
                ElementsAre(testing::HasSubstr("[SpawnInfoTable] chrData is not exist. RaceType:Ghost"),
                            testing::HasSubstr("[SpawnInfoTable] reward is invalid F1.Ghost r1")));
}

} // namespace
} // namespace game

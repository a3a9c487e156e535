/*
 * Checks what a team's row works out from its fields: job levels, the penalty for deaths, the
 * sizes of its stores, the part of it that is synchronized and its database table. Tests that need
 * a table add its loader, write the CSV and only then load it, before the first call that looks a
 * row up.
 */
#include "records/team/TeamTable.h"

#include <gtest/gtest.h>

#include "data/characters/PkDeathPenaltyTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/parameters/GameParameters.h"
#include "records/base/DbTable.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(TeamTable, HasAJobLevelForEachJobWithExperience) {
    TestRegistry registry;
    registry.add<Data::CsvMultiLineLoader<LevelTable>>("LevelTable");
    // The numbers are what each level takes, not running totals: level 2 begins at 100 and level 3
    // at 300.
    registry.write("LevelTable.csv", "id,level,C\njob\n,1,100\n,2,200\n,3,300\n");
    Data::loadTable<LevelTable>();

    TeamTable team;
    EXPECT_EQ(team.GetTotalJobLevel(), 9);
    EXPECT_EQ(team.AddJobExp(JobType::Fishing, 150), 150);
    EXPECT_EQ(team.job_Fishing, 150);
    EXPECT_EQ(team.GetJobLevel(JobType::Fishing), 2);
    // Of the 200 that level 2 takes, 150 - 100 = 50 are done.
    EXPECT_EQ(team.GetJobExpRate(JobType::Fishing), 0.25f);
    EXPECT_EQ(team.GetTotalJobLevel(), 10);

    // AddJobExp returns the new total. A single gain may go far past the last level and is kept
    // whole, but from there on further gains are dropped.
    EXPECT_EQ(team.AddJobExp(JobType::Leatherworking, 5000), 5000);
    EXPECT_EQ(team.AddJobExp(JobType::Leatherworking, 100), 5000) << "it is at the last level";
    EXPECT_EQ(team.job_Leatherworking, 5000);

    // These jobs have no experience of their own: setting and adding have no effect, and the level
    // stays at 1.
    for (const JobType job : {JobType::None, JobType::Costume, JobType::Event}) {
        team.SetJobExp(job, 100);
        EXPECT_EQ(team.AddJobExp(job, 100) + team.GetJobExp(job), 0);
    }
    EXPECT_EQ(team.GetJobLevel(JobType::Event), 1);
    EXPECT_EQ(team.GetJobExpRate(JobType::Event), 0);
}

TEST(TeamTable, ForgetsItsDeathsWhenTheirTimeIsOver) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<PkDeathPenaltyTable>>("PkDeathPenaltyTable");
    registry.write("PkDeathPenaltyTable.csv",
                   "deaths,field,time,type,price,type,price\n1,,-1\n2,,60,,,Gold,10\n3,,3600\n");
    Data::loadTable<PkDeathPenaltyTable>();

    struct Case {
        int32_t deaths;
        uint32_t elapsed;
        int32_t remembered;
        bool active;
        Maybe<PriceInfo> price;
    };
    const PriceInfo gold(RewardType::Gold, 10);
    // Being active and being remembered end separately. Two deaths stop being active at 60 seconds
    // but keep their count and price, while three are forgotten at 3600, where the count falls to
    // 0. An elapsed time of uint32_t(-10) also counts as over.
    for (const Case& c : {Case{0, 0, 0, false, {}}, Case{1, 0, 1, false, {}}, Case{2, 59, 2, true, gold},
                          Case{2, 60, 2, false, gold}, Case{3, 3599, 3, true, {}},
                          Case{3, 3600, 0, false, {}}, Case{3, uint32_t(-10), 0, false, {}}}) {
        TeamTable team;
        team.pkDeathCount = c.deaths;
        team.pkDeathTime = 1'700'000'000;
        // Starts with a price that no case expects, so a call that leaves it untouched is noticed.
        Maybe<PriceInfo> price = PriceInfo(RewardType::Crystal, 1);
        EXPECT_EQ(team.IsPkDeathPenaltyActive(team.pkDeathTime + c.elapsed, price), c.active) << c.elapsed;
        EXPECT_EQ(price, c.price) << c.elapsed;
        EXPECT_EQ(team.pkDeathCount, c.remembered) << c.elapsed;
    }
}

TEST(TeamTable, BoughtPlacesAddToThoseOfEveryCharacter) {
    TestRegistry registry;
    const auto& parameters = registry.addTable<GameParameters>();
    TeamTable team;
    team.maxInventory = 5;
    team.purchaseInventory = 10;
    team.purchaseWarehouse = 20;
    // Both maxInventory and purchaseInventory count here: 5 + 10 = 15.
    EXPECT_EQ(team.CurrentInventorySize(), parameters.getInventoryBaseSize() + 15);
    EXPECT_EQ(team.CurrentWarehouseSize(), parameters.getWarehouseBaseSize() + 20);
    EXPECT_EQ(team.CurrentCraftInventorySize(), 150);
}

TEST(TeamTable, WhatStaysOnTheServerIsKeptWhenItIsRead) {
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(TeamTable());
    TeamTable team;
    // These values differ from those of the new team in the bytes, which tells fields that are
    // read from fields that are left alone.
    team.level = 9;
    team.deletedTime = team.spouseId = team.oldLevel = 4;
    team.expTableId = "monsterV2";
    SynchronizerMem s(bytes);
    team.sync(s);
    EXPECT_EQ(team.level, 1);
    EXPECT_EQ(team.gender, -1);
    EXPECT_TRUE(team.address.present() && team.teamName.absent());
    // Three fields of 4 each: a sum of 12 shows that reading did not reset them.
    EXPECT_EQ(team.deletedTime + team.spouseId + team.oldLevel, 12u);
    EXPECT_EQ(team.expTableId, "monsterV2");
}

TEST(TeamTable, ItsDatabaseTableAddsToThatOfItsBase) {
    const DbTable table = TeamTable::dbTable();
    ASSERT_EQ(table.indexes.size(), 2u);
    // The index of the base comes first, so the one on userNid is at 1. Its name is put together
    // from the table name and the column.
    EXPECT_EQ(table.indexes[1].BuildDef("teams"), "CREATE INDEX idx_teams_userNid ON teams (userNid)");
    EXPECT_TRUE(table.displayFormats.contains("created"));
}

} // namespace
} // namespace game

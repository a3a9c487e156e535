/*
 * Checks the tables behind gathering: resources, harvesting and fishing. A resource names the job
 * that it needs and so the achievement tasks it counts for. Harvesting combines the row of the
 * resource's level with the row of the team's job level, which comes from the job's experience
 * through the level table. Fishing picks its row by fatigue and job level.
 */
#include <gtest/gtest.h>

#include "data/characters/levels/LevelTable.h"
#include "data/craft/FishingJobTable.h"
#include "data/craft/HarvestJobTable.h"
#include "data/craft/HarvestTable.h"
#include "data/craft/ResourceTable.h"
#include "data/quests/AchievementTaskType.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

TEST(ResourceTable, ARowReadsWhatItsCellsLack) {
    CSVLine line("Herb,herbs/Herb,,icons/Herb");
    ResourceData herb;
    EXPECT_TRUE(herb.Set(line.reader));
    EXPECT_EQ(herb.icon.path(), "icons/Herb.png");
    // The text shows the defaults of the empty and missing cells, such as 3 and harvest, and the
    // endings that the paths gained.
    EXPECT_EQ(csvOf(herb), "Herb," + herb.model.path() + ",,icons/Herb.png,0,0,,3,harvest,None,1,1");
    EXPECT_EQ(csvOf(*roundTrip(herb)), csvOf(herb));
}

TEST(ResourceTable, GatheringCountsForTheTasksOfItsJob) {
    using enum AchievementTaskType;
    const struct {
        JobType job;
        AchievementTaskType any, ofLevel;
    } cases[] = {{JobType::Mining, MineAny, Mine},
                 {JobType::Fishing, FishGetAny, FishGetGrade},
                 {JobType::Herbalism, HarvestAny, Harvest},
                 {JobType::None, HarvestAny, Harvest}};
    for (const auto& [job, any, ofLevel] : cases) {
        ResourceData resource;
        resource.job = job;
        EXPECT_EQ(resource.getAchievementTask(), any);
        EXPECT_EQ(resource.getAchievementTaskWithLevel(), ofLevel);
    }
}

TEST(HarvestTable, TheJobLevelChangesCooltimeAndChance) {
    TestRegistry registry;
    // Four levels of 100 experience each: 0 is job level 1, 100 is level 2 and 200 is level 3.
    addRow(registry.addTable<LevelTable>(), "job").expLines = std::vector<ExpLine>(4, ExpLine{{100}});
    auto& jobs = registry.addTable<HarvestJobTable>();
    addLine(jobs, "2,1.2,1.5,1");
    addLine(jobs, "3,1.2,0,1");
    HarvestTable table;
    addLine(table, "5,60,50,3");

    ResourceData vein;
    vein.id = "Vein";
    vein.job = JobType::Mining;
    TeamInfo team;
    team.team.Id = 7;
    const struct {
        int32_t level, jobExp;
        float cooltime, probability;
        std::vector<std::string> logged;
    } cases[] = {{5, 100, 40, 0.6f, {}},
                 {4, 100, 1, 0, {"resrcLv:4 job:Mining jobLv:2"}},
                 {5, 0, 1, 0, {"resrcLv:5 job:Mining jobLv:1"}},
                 {5, 200, 1, 0, {"resrcLv:5 job:Mining jobLv:3"}}}; // a row without a power
    // In the first case the job row divides the cooltime, 60 / 1.5 = 40, and raises the chance,
    // 50% * 1.2 = 0.6. The others lack the row for resource level 4, the row for job level 1, or
    // have a power of 0 at job level 3, by which nothing could be divided. They fall back to
    // cooltime 1 and chance 0 and log the levels.
    for (const auto& [level, jobExp, cooltime, probability, logged] : cases) {
        const LogCapture log;
        vein.level = level;
        team.team.SetJobExp(JobType::Mining, jobExp);
        const auto [foundCooltime, foundProbability] = table.CalcCooltimeAndProbability(team, vein);
        EXPECT_FLOAT_EQ(foundCooltime, cooltime);
        EXPECT_FLOAT_EQ(foundProbability, probability);
        std::vector<std::string> lines;
        for (const std::string& rest : logged) {
            // The message ends in a space, which the comparison needs.
            lines.push_back("[ERROR on CalcCooltimeAndProbability] teamId:7 resrcData.id:Vein " + rest + " ");
        }
        EXPECT_EQ(log.lines(), lines);
    }
}

TEST(FishingJobTable, FindsTheNearestFatigue) {
    FishingJobTable table;
    EXPECT_EQ(table.Find(1, 5), nullptr);
    const FishingJobData& fresh = addLine(table, "1,5,0.5,10,0.2");
    const FishingJobData& tired = addLine(table, "3,5,0.6,12,0.3");
    table.OnPostLoadData(true);
    // Fatigue outside the rows takes the closest one, 0 the row of 1 and 9 the row of 3. The job
    // level must match exactly, so level 4 finds nothing.
    EXPECT_EQ(table.Find(0, 5), &fresh);
    EXPECT_EQ(table.Find(9, 5), &tired);
    EXPECT_EQ(table.Find(1, 4), nullptr);

    FishingJobData row;
    // One number holds both keys: 30007 = 3 * 10000 + 7.
    row.SetId(30'007);
    EXPECT_EQ(row.fatigueLevel, 3);
    EXPECT_EQ(row.jobLevel, 7);
    CSVLine none("0,0,1");
    // With both keys 0 the row has no usable id and is refused.
    EXPECT_FALSE(row.Set(none.reader));
}

} // namespace
} // namespace game

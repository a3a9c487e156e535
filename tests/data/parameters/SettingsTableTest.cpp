/*
 * Checks the costs of skills, masteries and jobs by level, their running totals, and the rewards
 * of a field boss by rank. The lists come from a JSON text through the Data registry or are set
 * directly, and the totals have to follow when a list is replaced. A single cost that does not
 * exist is INT32_MAX, while a total that does not exist is 0.
 */
#include "data/parameters/SettingsTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/JsonLoader.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/PackLosses.h"

namespace game {
namespace {

TEST(SettingsTable, AllOfItIsInThePack) {
    EXPECT_THAT(packLosses<SettingsTable>(R"({"fieldBossRewardByRank": [1], "skillgold": [1], "skill": [1],
        "job": [1], "jobgold": [1], "jobassist": [1], "jobassistgold": [1], "mastery": [1], "masterygold": [1]})"),
                testing::IsEmpty());
}

TEST(SettingsTable, CostOfLevels) {
    TestRegistry registry;
    registry.add<Data::JsonLoader<SettingsTable>>("SettingsTable");
    registry.write("SettingsTable.txt", R"({"skill": [1, 2, 3], "skillgold": [10], "mastery": [4, 5],
        "masterygold": [40], "job": [6, 7], "jobgold": [60], "jobassistgold": [80]})");
    Data::loadTable<SettingsTable>();
    const SettingsTable& settings = *Data::GetTable<SettingsTable>();

    EXPECT_EQ(settings.getReqSkill(0), 1);
    EXPECT_EQ(settings.getReqSkill(2), 3);
    // The list has three entries, so 3 is just past its end. The answer is the largest number
    // instead of 0, which would make the missing level free.
    EXPECT_EQ(settings.getReqSkill(3), INT32_MAX);
    EXPECT_EQ(settings.getReqSkill(-1), INT32_MAX);
    EXPECT_EQ(settings.getReqSkillGold(0), 10);
    EXPECT_EQ(settings.getReqMastery(1), 5);
    EXPECT_EQ(settings.getReqMasteryGold(0), 40);
    EXPECT_EQ(settings.getReqJob("job", 1), 7);
    EXPECT_EQ(settings.getReqJob("jobassist", 0), INT32_MAX) << "without a list";
    // The name of the list has to match in case as well.
    EXPECT_EQ(settings.getReqJob("Job", 0), INT32_MAX);
    EXPECT_EQ(settings.getReqJobGold("job", 0), 60);
    EXPECT_EQ(settings.getReqJobGold("jobassist", 0), 80);

    // A total adds up the costs before its level: level 3 gives 1 + 2 + 3 = 6. Level 4 is longer
    // than the list and gives 0, not the 6 of the whole list.
    const int skillTotals[] = {0, 1, 3, 6, 0};
    for (int level = 0; level < 5; ++level) EXPECT_EQ(settings.getTotalUsedSkill(level), skillTotals[level]);
    EXPECT_EQ(settings.getTotalUsedMastery(2), 9);
    EXPECT_EQ(settings.getTotalUsedJob("job", 2), 13);
    EXPECT_EQ(settings.getTotalUsedJob("jobassist", 1), 0);
    EXPECT_EQ(settings.getTotalUsedJob("Job", 1), 0);
}

TEST(SettingsTable, APatchRenewsTheTotals) {
    SettingsTable settings, patch;
    settings.skill = {1, 2};
    // This call belongs to the test: it has the totals worked out from the old list, so that the
    // copy below must replace them and not just the list.
    EXPECT_EQ(settings.getTotalUsedSkill(2), 3);
    patch.skill = {5, 5};
    SynchronizerMem::Copy(patch, settings);
    EXPECT_EQ(settings.getTotalUsedSkill(2), 10);
}

TEST(SettingsTable, HalfARewardGoesToTheEvenCount) {
    SettingsTable settings;
    EXPECT_EQ(settings.getFieldBossRewardCountByRank(10, 0), 0);
    settings.fieldBossRewardByRank = {0.5f, 0.25f};
    EXPECT_EQ(settings.getFieldBossRewardCountByRank(10, 0), 5);
    // 10 * 0.25 = 2.5 goes down to 2, while 14 * 0.25 = 3.5 below goes up to 4, so a half is not
    // simply rounded up or cut off.
    EXPECT_EQ(settings.getFieldBossRewardCountByRank(10, 1), 2);
    EXPECT_EQ(settings.getFieldBossRewardCountByRank(14, 1), 4);
    EXPECT_EQ(settings.getFieldBossRewardCountByRank(10, 2), 0);
}

} // namespace
} // namespace game

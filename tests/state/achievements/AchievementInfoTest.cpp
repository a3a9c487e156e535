/*
 * Checks the progress rows kept by achievement id: how they are built, read back, raised and asked
 * for before a reward is given.
 */
#include "state/achievements/AchievementInfo.h"

#include "core/generic/Exception.h"
#include "data/quests/AchievementTable.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(AchievementInfo, HasOneRowForEachAchievement) {
    const auto row = [](int32_t id, int32_t progress) {
        return std::make_shared<AchievementSchema>(5, id, progress);
    };
    // Id 9 comes twice; the first row wins, so its progress is 1 and not 7.
    AchievementInfo<AchievementSchema> info(5, {row(9, 1), row(2, 3), row(9, 7)});
    const auto copy = roundTrip(info);
    ASSERT_EQ(copy->infos.size(), 2u);
    EXPECT_EQ(copy->infos.at(9)->progress, 1);

    // A row stored under another id than its own, or none at all, can be written, but reading it
    // throws.
    for (const auto& wrong : {row(2, 0), std::shared_ptr<AchievementSchema>()}) {
        info.infos[9] = wrong;
        const std::vector<uint8_t> bytes = SynchronizerMem::Save(info);
        SynchronizerMem s(bytes);
        EXPECT_THROW(copy->sync(s), Exception);
    }
}

TEST(AchievementInfo, SetProgressOnlyRaisesIt) {
    AchievementInfo<AchievementSchema> info(5, {});
    const auto row = info.setProgress(9, 0);
    ASSERT_TRUE(row) << "a new row, even without progress";
    EXPECT_EQ(row->teamId, 5u);
    EXPECT_EQ(info.setProgress(9, 4), row);
    // Null tells the caller that nothing changed; an equal value counts as no change.
    EXPECT_EQ(info.setProgress(9, 4), nullptr);
    EXPECT_EQ(info.setProgress(9, 3), nullptr);
    EXPECT_EQ(info.getProgress(9), 4);
    // Unlike setProgress, adding may lower it: 4 - 3 = 1. setStep may go down as well.
    EXPECT_EQ(info.addProgress(9, -3)->progress, 1);
    EXPECT_EQ(info.addProgress(2, 6)->progress, 6);
    info.setStep(5, 2);
    EXPECT_EQ(info.setStep(5, 1)->step, 1);
    EXPECT_EQ(info.getStep(5), 1);
    // An unknown id reads as 0 and gains no row, so 6 is missing from the ids below.
    EXPECT_EQ(info.getStep(6) + info.getProgress(6), 0);
    EXPECT_EQ(info.GetAllIds(), (std::vector<int32_t>{2, 5, 9}));
}

TEST(AchievementInfo, ADailyMissionMayHaveToComeFirst) {
    TestRegistry registry;
    auto& table = registry.addTable<AchievementTable>();
    AchievementData& mission = addRow(table, 3);
    mission.type = AchievementType::DailyMission;
    mission.taskType = AchievementTaskType::GuildAttendance;
    table.OnPostLoadData(true);
    AchievementInfo<DailyMissionSchema> info;
    // No daily mission asks for this task, so nothing has to come first.
    EXPECT_TRUE(info.canReceiveReward(AchievementTaskType::FriendAccept, 5));
    EXPECT_FALSE(info.canReceiveReward(AchievementTaskType::GuildAttendance, 5));
    info.addProgress(3, 5);
    EXPECT_TRUE(info.canReceiveReward(AchievementTaskType::GuildAttendance, 5));
}

} // namespace
} // namespace game

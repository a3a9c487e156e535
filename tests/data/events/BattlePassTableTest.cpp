/*
 * Checks how an achievement turns progress into points, and how a pass read from JSON answers its
 * lookups. The first test fills the steps by hand and compares the earned points with the step
 * that is current. The second sends the parsed pass through roundTrip before asking it anything,
 * so a field lost on that way shows up as a wrong value.
 */
#include "data/events/BattlePassTable.h"

#include <gmock/gmock.h>

#include "core/json/JsonSerialize.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(BattlePassAchievement, EarnsThePointsOfTheStepsThatAreReached) {
    BattlePassAchievement task;
    // Without steps a task counts as complete, with a null step and number 0, so a caller has to
    // check the pointer before reading the step.
    EXPECT_EQ(task.GetCurStep(5).step, nullptr);
    EXPECT_EQ(task.GetCurStep(5).number, 0);
    EXPECT_TRUE(task.GetCurStep(5).complete);

    task.steps.resize(3);
    const std::pair<int32_t, int32_t> steps[] = {{10, 5}, {20, 5}, {30, 10}};
    for (int i = 0; i < 3; ++i) std::tie(task.steps[i].progress, task.steps[i].point) = steps[i];
    EXPECT_EQ(task.GetTotalPoint(), 20);

    // A step is reached as soon as progress equals its threshold. At 25 the steps at 10 and 20 are
    // reached, which gives 5 + 5 points, and step 3 is current. At 30 all 20 points are earned,
    // but number stays at 3 instead of moving past the last step.
    const struct {
        int32_t progress, points, number;
        bool complete;
    } cases[] = {{9, 0, 1, false}, {10, 5, 2, false}, {25, 10, 3, false}, {30, 20, 3, true}};
    for (const auto& c : cases) {
        const BattlePassAchievement::CurStep current = task.GetCurStep(c.progress);
        EXPECT_EQ(task.GetEarnedPoint(c.progress), c.points) << c.progress;
        EXPECT_EQ(current.number, c.number) << c.progress;
        EXPECT_EQ(current.step, &task.steps[c.number - 1]) << c.progress;
        EXPECT_EQ(current.complete, c.complete) << c.progress;
    }
}

TEST(BattlePassData, ComesFromJsonWithTwoTracks) {
    const auto read = JsonSerialize::deserializeFromJson<BattlePassData>(R"({
        "id": 3, "premiumStoreId": "Pass", "bgImgPath": "a",
        "achievements": [{"taskType": "KillPerson", "taskTarget": "b", "steps": [{"progress": 4, "point": 5}]}],
        "freeRewards": [{"requiredPoint": 6, "rewardItem": {"type": "Gold", "min": 7}}],
        "premiumRewards": [{"requiredPoint": 8}, {"requiredPoint": 9, "rewardItem":
            {"type": "Item", "itemType": 10, "strengthen": 11, "flags": [1], "raceTypes": ["Crusader"]}}]})");
    ASSERT_NE(read, nullptr);
    const auto pass = roundTrip(*read);
    EXPECT_EQ(pass->premiumStoreId, "Pass");
    EXPECT_EQ(pass->achievements.at(0).taskType, AchievementTaskType::KillPerson);
    EXPECT_EQ(pass->achievements[0].taskTarget, "b");
    EXPECT_EQ(pass->achievements[0].GetEarnedPoint(4), 5);

    ASSERT_NE(pass->GetReward(false, 0), nullptr);
    EXPECT_EQ(pass->GetReward(false, 0)->min, 7);
    ASSERT_NE(pass->GetReward(true, 1), nullptr);
    EXPECT_EQ(pass->GetReward(true, 1)->strengthen, 11);
    EXPECT_TRUE(pass->GetReward(true, 1)->CheckRaceType(RaceType("Crusader")));
    EXPECT_FALSE(pass->GetReward(true, 1)->CheckRaceType(RaceType("DarkWizard")));
    EXPECT_EQ(pass->GetReward(true, 0), nullptr) << "a step without a reward";

    EXPECT_EQ(pass->GetRequiredPoint(false, 0), 6);
    EXPECT_EQ(pass->GetRequiredPoint(true, 1), 9);
    // The premium track has the indexes 0 and 1, so -1 and 2 lie just outside it on either side.
    for (const int32_t outside : {-1, 2}) {
        EXPECT_EQ(pass->GetReward(true, outside), nullptr) << outside;
        EXPECT_EQ(pass->GetRequiredPoint(true, outside), 0) << outside;
    }
}

} // namespace
} // namespace game

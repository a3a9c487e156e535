/*
 * Sends achievement progress from the server to a client and watches three things: the stored
 * progress, the pushes told to the player and the number of updates. Progress only grows under
 * these messages, and a step is pushed when it is first reached. Daily missions also count the
 * time of play, measured from the mark in PlayTimeCheck, which a daily reset sets anew. The push
 * manager has to be started before its Instance is listened to.
 */
#include "client/news/AchievementManager.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/news/IngamePushManager.h"
#include "client/news/badges/AchievementNotifierWidget.h"
#include "core/generic/EventLink.h"
#include "data/framework/Data.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

using testing::ElementsAre;

constexpr int32_t timeOfPlay = 102; // that of the sample game, whose first step takes 10 minutes

class AchievementManagerTest : public testing::Test {
protected:
    const SampleData data;
    ServedClient played;
    TestClock clock{TestClock::utc(2026, 3, 1, 12)};
    TeamInfo& mine = *Session::getTeamInfo();
    std::vector<std::string> told;
    int updates = 0;
    const EventLink hearing{AchievementManager::onUpdated, [this] { ++updates; }};

    AchievementManagerTest() {
        AchievementManager::init();
        played.canvas()->need<Canvas>().start(ModuleManager::AddModule<IngamePushManager>());
        played.frames(2);
        // Keeps a push as its id and data, for example "901 Battle", so that order and repetition
        // can be checked together.
        IngamePushManager::Instance->OnPushedEvent.add(
            [this](const auto& push) { told.push_back(push.id.get() + " " + push.data.get()); });
        add(901, AchievementType::Achievement, AchievementCategory::Battle, AchievementTaskType::KillMonster);
    }
    // Two steps, at 10 and 30.
    static void add(int32_t id, AchievementType type, AchievementCategory category,
                    AchievementTaskType task) {
        auto& table = changeable(*Data::AchievementTable());
        AchievementData& row = addRow(table, id);
        row.type = type;
        row.category = category;
        row.taskType = task;
        row.stepDatas = {{"", 10}, {"", 30}};
        // Runs the step that follows loading once more, now that the table holds the new row.
        table.OnPostLoadData(false);
    }
    template <class Notify>
    void tell(int32_t id, int32_t value) {
        Notify message;
        message.progress.edit()[id] = value;
        played.tell(message);
    }
};

TEST_F(AchievementManagerTest, EachStepIsToldOnce) {
    using Add = NetMsg::AchievementAddProgressNotify;
    using Set = NetMsg::AchievementSetProgressNotify;
    // Progress is 9 after this, one short of the first step at 10. The Set to 5 does not lower it.
    tell<Add>(901, 9);
    tell<Set>(901, 5); // no more than it has
    tell<Add>(999, 5); // nobody knows it
    EXPECT_THAT(told, ElementsAre());
    EXPECT_EQ(mine.achievement.getProgress(901), 9);
    // Reaches 10 and is told; the next one makes it 11, still within the same step, and is not
    // told again.
    tell<Add>(901, 1);
    tell<Add>(901, 1);
    EXPECT_THAT(told, ElementsAre("901 Battle"));
    // Until the step moves on, the goal is still the one at 10. With step 1 the goal is 30, which
    // the Set below reaches.
    mine.achievement.setStep(901, 1); // he has taken the reward
    IngamePushManager::Remove(PushType::Achievement_Complete);
    tell<Set>(901, 30);
    tell<Set>(timeOfPlay, 12);
    EXPECT_THAT(told, ElementsAre("901 Battle", "901 Battle", "102 Social"));
    // One update for each of the seven messages, including the lower value and the unknown id,
    // which changed nothing.
    EXPECT_EQ(updates, 7);

    NetMsg::AchievementResetDailyMission day;
    day.day = 7;
    played.tell(day);
    EXPECT_EQ(mine.dailymission.getProgress(timeOfPlay), 0);
    EXPECT_EQ(mine.team.dailyMissionDay, 7);
    // The reset also moves the mark to now, so that time played before it does not count towards
    // the new day.
    EXPECT_EQ(Session::instance()->PlayTimeCheck, TimeUtil::GetCurrentUSec());
}

TEST_F(AchievementManagerTest, TheTimeOfPlayCountsFromItsMark) {
    auto* const badge = SceneObject::create("badge", played.canvas())->add<AchievementNotifierWidget>();
    badge->types = {NotifyType::Mission};
    badge->category = AchievementCategory::Social;
    // With 4 minutes done the first step lacks 6. A mark 5 minutes back makes 9 and shows no
    // badge; one 6 minutes back makes 10 and shows it.
    mine.dailymission.setProgress(timeOfPlay, 4);
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const std::pair<uint32_t, int32_t> cases[] = {
        {now - 5 * 60, 0}, {now - 6 * 60, 1}, {0, 0}, {now + 1, 0}}; // no mark, and one that lies ahead
    for (const auto& [mark, expected] : cases) {
        // The times are unsigned: for a mark one second ahead, a plain difference would wrap round
        // to 4294967295 seconds and fill the step at once.
        Session::instance()->PlayTimeCheck = mark;
        EXPECT_EQ(badge->Check(), expected) << mark;
    }
}

} // namespace
} // namespace game

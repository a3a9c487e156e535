/*
 * Plays the achievement and daily mission windows against a test server. Deeds are told to the
 * player on the server, and after a short wait the client's stands and windows are expected to
 * have followed. Rewards are taken either by clicks in a window or by requests sent directly,
 * which shows that the server judges for itself whatever the window offers. Some tests alter
 * shared table rows or the server's answers to reach rarer cases.
 */
#include "client/events/achievements/AchievementWindow.h"

#include <gmock/gmock.h>

#include "client/events/achievements/AchievementListItem.h"
#include "client/inventory/rewards/RewardEntries.h"
#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/news/AchievementManager.h"
#include "client/news/AchievementStand.h"
#include "client/ui/windows/Window.h"
#include "data/rewards/RewardTable.h"
#include "messages/achievements/Achievements.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

// Ids of rows in AchievementTable. The progress of hunter lasts overnight, while hunterOfTheDay
// starts from 0 each day.
constexpr int32_t hunter = 1, hunterOfTheDay = 101, timeOfPlay = 102, firstOfTheDay = 105;

class AchievementWindows : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Guest", "Crusader"};

    AchievementWindows() { AchievementManager::init(); }

    void wait(float seconds = 0.3f) { client.wait(seconds); }
    // Tells one deed per monster and waits once after the last, so callers can look at the
    // client's side right away.
    void hunts(int32_t monsters) {
        for (int32_t i = 0; i < monsters; ++i) Deed{AchievementTaskType::KillMonsterAny}.tell(player.there());
        wait();
    }
    static AchievementListItem& line(const AchievementWindowBase& window, std::size_t at) {
        return *window.achievementGrid->Objs().at(at)->get<AchievementListItem>();
    }
    static AchievementStand stand(int32_t id) {
        return AchievementStand::of(*Data::AchievementTable()->Get(id));
    }
    // Sends a real request and returns the server's reason for refusing. An empty result means
    // that the reward was given, so expecting "" also takes it and changes the stand.
    std::string refused(int32_t id) {
        NetMsg::ReceiveAchievementReward request;
        request.achievementId = id;
        return player.refused(request);
    }
};

TEST_F(AchievementWindows, FillWhileThePlayerFights) {
    auto& window = *WindowManager::open<DailyMissionWindow>(false, std::string("Battle"));
    window.selectCategory(AchievementCategory::Battle);
    hunts(11);
    EXPECT_THAT(line(window, 0).tmp_title->text, testing::HasSubstr("(11/12)"));
    EXPECT_FALSE(line(window, 0).Btn_Receive->object()->active());
    // At 11 of 12 the server has to refuse too, not just the window hide its button.
    EXPECT_EQ(refused(hunterOfTheDay), "achievement.notyet");
    hunts(1);
    const int32_t topaz = player.team->team.topaz;
    client.click(line(window, 0).Btn_Receive);
    wait();
    EXPECT_EQ(player.team->team.topaz, topaz + 5);
    EXPECT_EQ(player.theirs().team.topaz, topaz + 5);
    EXPECT_TRUE(line(window, 0).Btn_RewardComplete->active());
    EXPECT_EQ(refused(hunterOfTheDay), "achievement.notyet") << "once";
}

TEST_F(AchievementWindows, BeginWhereARewardWaitsAndGiveAllAtOnce) {
    hunts(100); // two steps
    // Asks for Job, yet the window is expected to begin at Battle, because that is where a reward
    // waits.
    auto& window = *WindowManager::open<AchievementWindow>(false, std::string("Job"));
    wait();
    EXPECT_EQ(window.selectedCategory(), AchievementCategory::Battle);
    const auto* const line = window.achievementGrid->getFirst()->get<AchievementListItem>();
    const auto promised = line->rewards->object()->allInTree<RewardWidget_Point>(false);
    ASSERT_EQ(promised.size(), 1u);
    // The line promises just the next step's 5, whereas the button below takes both waiting steps,
    // 2 x 5 = 10.
    EXPECT_EQ(promised[0]->amount->text, "5");
    const int32_t topaz = player.team->team.topaz;
    client.click(window.Btn_ReceiveAll);
    wait();
    EXPECT_EQ(player.team->team.topaz, topaz + 10);
    EXPECT_EQ(player.theirs().team.topaz, topaz + 10);
    EXPECT_TRUE(WindowManager::isOpened<SimpleRewardWindow>());
    EXPECT_EQ(toast(), "Rewards taken: 2");
    EXPECT_EQ(stand(hunter).step, 2);
    EXPECT_FALSE(window.Btn_ReceiveAll->object()->active());
}

TEST_F(AchievementWindows, ShowNothingOverWhatHeHasGoneOnTo) {
    hunts(100);
    auto& window = *WindowManager::open<AchievementWindow>();
    wait();
    // With this lag the reply can come after the window is closed. The rewards are then told by a
    // toast, and no reward window may open.
    game.server.wire.lag = 200;
    client.click(window.Btn_ReceiveAll);
    client.wait(6);
    window.Close();
    EXPECT_TRUE(client.until([] { return toast() == "Rewards taken: 2"; }, 5));
    EXPECT_FALSE(WindowManager::isOpened<SimpleRewardWindow>());
}

TEST_F(AchievementWindows, GiveAlsoWhatTheyDoNotList) {
    auto& row = changeable(*Data::AchievementTable()->Get(hunter));
    // The row is shared table data, so the old category is kept and put back at the end. The
    // checks between are EXPECTs, which do not leave the test early and skip that step.
    const auto category = std::exchange(row.category, AchievementCategory::None);
    hunts(10);
    auto& window = *WindowManager::open<AchievementWindow>();
    wait();
    client.click(window.Btn_ReceiveAll);
    wait();
    EXPECT_EQ(stand(hunter).step, 1);
    EXPECT_FALSE(window.Btn_ReceiveAll->object()->active());
    row.category = category;
}

TEST_F(AchievementWindows, PromiseNeitherMoneyNorMaterialsInALine) {
    auto& reward =
        changeable(*Data::RewardTable()->Get(Data::AchievementTable()->Get(hunter)->getStepReward(0)));
    const auto points = reward.points;
    // Four kinds of 7 join the reward, but just one 7 may appear beside the 5. The copy of the
    // points made above restores the row afterwards.
    for (const RewardType type : {RewardType::Exp, RewardType::Cash, RewardType::Material, RewardType::Level})
        reward.points.push_back({type, 7, 7});
    auto& window = *WindowManager::open<AchievementWindow>(false, std::string("Battle"));
    wait();
    std::vector<std::string> promised;
    for (const auto* const each : line(window, 0).rewards->object()->allInTree<RewardWidget_Point>(false))
        promised.push_back(each->amount->text);
    EXPECT_THAT(promised, testing::ElementsAre("5", "7"));
    reward.points = points;
}

TEST_F(AchievementWindows, CountTheTimeOfPlayByTheClock) {
    uint32_t& mark = Session::instance()->PlayTimeCheck;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // A mark of 0 means no time at all, and one in the future must give 0 instead of wrapping
    // around below zero. Otherwise full minutes count: 59 seconds make 0, and 125 seconds make 2.
    const std::pair<uint32_t, int64_t> cases[] = {{0, 0}, {now + 2, 0}, {now - 59, 0}, {now - 125, 2}};
    for (const auto& [since, minutes] : cases) {
        mark = since;
        EXPECT_EQ(stand(timeOfPlay).progress, minutes) << since;
    }

    mark = now;
    auto& window = *WindowManager::open<DailyMissionWindow>();
    skipSeconds(11 * 60);
    wait(20);
    // The empty answer shows that the server, too, counts enough time after the skip of eleven
    // minutes, and it takes the reward.
    EXPECT_EQ(refused(timeOfPlay), "");
    EXPECT_EQ(stand(timeOfPlay).step, 1);
    EXPECT_GE(stand(timeOfPlay).progress, 11);
    client.click(window.Btn_ReceiveAll); // restarts the count
    wait();
    // Minutes already counted must outlast the restart of the mark, or the progress would fall
    // back from 11 to 0.
    EXPECT_GE(stand(timeOfPlay).progress, 11);
}

TEST_F(AchievementWindows, BeginAnewEachDay) {
    hunts(12);
    EXPECT_TRUE(stand(hunterOfTheDay).isCompletable);
    EXPECT_EQ(refused(firstOfTheDay), "");
    skipDays(1);
    wait(3);
    EXPECT_EQ(stand(hunterOfTheDay).progress, 0);
    EXPECT_EQ(stand(hunter).progress, 12) << "achievements stay";
    // Yesterday's mission was complete but its reward was never taken. It lapses with the day, and
    // the server refuses it.
    EXPECT_EQ(refused(hunterOfTheDay), "achievement.notyet");
    EXPECT_EQ(refused(firstOfTheDay), "") << "he is there today, too";
}

// Works without the fixture because it needs two games over one folder. The inner block ends the
// first game and its player before the second game reads what was stored.
TEST(Achievements, AreTakenOnceAlsoAfterTheServersRestart) {
    TestClient client;
    const TempFolder folder;
    NetMsg::ReceiveAchievementReward request;
    request.achievementId = hunter;
    {
        TestGame game(folder.path);
        TestPlayer player(game, "Guest", "Crusader");
        Deed{AchievementTaskType::KillMonsterAny, {}, 15}.tell(player.there());
        EXPECT_EQ(player.refused(request), "");
    }
    TestGame game(folder.path);
    TestPlayer player(game, "Guest", "Crusader");
    EXPECT_EQ(player.team->achievement.getProgress(hunter), 15);
    // The 15 kills are still enough for the first step, so this refusal shows that the taken step
    // was stored along with the progress.
    EXPECT_EQ(player.refused(request), "achievement.notyet");
}

TEST_F(AchievementWindows, SayThatStepsWithoutARewardWereTaken) {
    hunts(100);
    auto& window = *WindowManager::open<AchievementWindow>();
    wait();
    // Replaces the server's answer with one step left at its defaults, so there is no reward to
    // display. The player must still get a toast, but no reward window.
    game.server.wire.answer<NetMsg::ReceiveAchievementRewardAll>([](const auto& request) {
        auto reply = std::make_shared<NetMsg::ReceiveAchievementRewardAll::Result>(&request);
        reply->newsteps.edit().push_back(
            std::make_shared<NetMsg::ReceiveAchievementRewardAll::AchievementStep>());
        return reply;
    });
    client.click(window.Btn_ReceiveAll);
    wait();
    EXPECT_TRUE(Toast::isShown());
    EXPECT_FALSE(WindowManager::isOpened<SimpleRewardWindow>());
}

} // namespace
} // namespace game

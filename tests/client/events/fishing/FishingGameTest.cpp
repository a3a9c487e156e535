/*
 * Plays the fishing game through a test client: the fixture shows the window, then a test waits
 * for a bite, clicks the trigger and reads the result from IPatchGame::accumgold. That counter is
 * static and outlives a game, so it is set to 0 both before and after each test. The last test has
 * no window at all: it sends caught gold to a server in SelectTeam requests and checks how much
 * reaches the team.
 */
#include "client/events/fishing/FishingGame.h"

#include "client/events/fishing/FastFishingGame.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Templates.h"
#include "messages/login/SelectTeam.h"
#include "server/Player.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

class FishingGameTest : public testing::Test {
protected:
    TestClient client;
    FishingGame* game = nullptr;

    void SetUp() override {
        IPatchGame::accumgold = 0;
        game = Templates::make<FishingGame>("Ui/FishingGame", client.canvas());
        game->Show(true);
        client.frames(2);
    }
    ~FishingGameTest() override { IPatchGame::accumgold = 0; }

    bool bites() {
        return client.until([&] { return game->objGameActionTrigger->object()->active(); }, 8);
    }
    // Pulls when the mark is there.
    void pull(int32_t score) {
        // The score is polled while the bite lasts, so the click falls just when it equals the
        // wanted one. A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(bites());
        ASSERT_TRUE(client.until([&] { return game->JudgmentScore() == score; }, 3)) << score;
        client.click(game->objGameActionTrigger);
    }
};

TEST_F(FishingGameTest, WhoPullsAtTheRightMomentCatchesMore) {
    EXPECT_FALSE(game->playing->active()) << "nobody has to play";
    client.click(game->btnFullPopup);
    pull(1);
    EXPECT_TRUE(game->objCool->active());
    const int32_t small = IPatchGame::accumgold;
    EXPECT_TRUE(small >= 20 && small <= 40) << small;
    pull(2);
    EXPECT_GE(IPatchGame::accumgold, small + 80);
    const int32_t all = IPatchGame::accumgold;
    pull(0);
    EXPECT_TRUE(game->objFail->active());
    EXPECT_EQ(IPatchGame::accumgold, all);
    // Ten below the limit: a pull of score 2 is worth at least 80, as seen above, but only 10 of
    // it may count.
    IPatchGame::accumgold = 4990;
    pull(2);
    EXPECT_EQ(IPatchGame::accumgold, 5000);

    // Closes the window in the middle of a bite. Shown again it must be back at its start button,
    // with the gold kept.
    ASSERT_TRUE(bites());
    game->Show(false);
    game->Show(true);
    client.frames(2);
    EXPECT_TRUE(game->btnFullPopup->object()->active() && !game->gaugeBar->active());
    EXPECT_EQ(game->tmp_fullPopupGold->text, "5000 / 5000 gold");
}

TEST_F(FishingGameTest, EndsSoonAfterTheDownload) {
    client.click(game->btnFullPopup);
    game->OnPatchCompleted();
    client.frames(2);
    EXPECT_TRUE(game->btnDownloadComplete->object()->active());
    EXPECT_TRUE(client.until([&] { return !game->object()->activeSelf(); }, 2.2f));
}

TEST_F(FishingGameTest, TheFastOneBeginsByItself) {
    game->object()->destroyNow();
    auto* const fast = Templates::make<FastFishingGame>("Ui/Widgets/FastFishingGame", client.canvas());
    fast->Show(true);
    EXPECT_TRUE(client.until([&] { return fast->objGameActionTrigger->object()->active(); }, 8));
    // With no judgments left there is nothing to score by, yet a click must still end the bite.
    fast->objJudgments.clear();
    EXPECT_EQ(fast->JudgmentScore(), 0);
    client.click(fast->objGameActionTrigger);
    EXPECT_TRUE(client.until([&] { return !fast->objGameActionTrigger->object()->active(); }, 1));
}

// The client says how much it was.
TEST(FishedGold, IsGivenOnlyUpToALimitEachWeek) {
    TestClient client;
    TestGame game;
    TestPlayer player(game, "Fisher", "Crusader");
    const int64_t before = player.theirs().team.gold;
    // Gives the gain since the start of the test, not that of one request, so the expected numbers
    // add up.
    const auto land = [&](int32_t gold) {
        NetMsg::SelectTeam request;
        request.teamId = player.team->Id();
        request.fishingPoint = gold;
        player.ask(request);
        return player.theirs().team.gold - before;
    };
    EXPECT_EQ(land(-700), 0);
    EXPECT_EQ(land(300), 0) << "it waits until he is no beginner";
    player.theirs().team.level = 5;
    // Nothing new is sent here: the 300 from before are paid out now, and the negative report has
    // left no debt. Of the two billion that follow, only 4700 fit under the limit.
    EXPECT_EQ(land(0), 300);
    EXPECT_EQ(land(2'000'000'000), 5000);
    EXPECT_EQ(land(300), 5000);
    const int32_t week = TimeUtil::getGameWeek();
    skipDays(1);
    // Whether one day later is another week depends on the day the test runs, so both outcomes are
    // allowed for: 5000 stays, or 5000 + 300.
    EXPECT_EQ(land(300), TimeUtil::getGameWeek() == week ? 5000 : 5300);
}

} // namespace
} // namespace game

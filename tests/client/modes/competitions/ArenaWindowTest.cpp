/*
 * Takes the arena window through search, duel, ranks, history and weekly reward, and compares what
 * it shows with what the server holds. The tests click its buttons and then run some frames, so
 * that the answer can arrive before they look. A second player, where one is needed, is an
 * OtherPlayer whose requests are asked directly, without a window. The wire keeps the messages of
 * the whole test, so counts of them are running totals.
 */
#include "client/modes/competitions/ArenaWindow.h"

#include "battle/world/BattleWorld.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/TeamStatsWidget.h"
#include "client/modes/competitions/ArenaGradeWidget.h"
#include "client/modes/competitions/ArenaPanels.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "engine/audio/AudioSource.h"
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/travel/Warps.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "tests/support/BothSides.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/OtherPlayer.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

class ArenaWindowTest : public BattleMenuTest {
protected:
    ArenaWindowTest() {
        // Client and server each hold a TeamInfo of the player. Both get the level, since with one
        // changed alone the two would disagree about him.
        for (TeamInfo* const each : bothSides(play.player)) each->team.level = 10;
    }
    ArenaWindow& open() { return openBy<ArenaWindow>(&BattleMenu::Btn_PVP); }
    static bool soundsLikeASearch() {
        // The sound is known by a part of its object's name, and it must also be playing: a source
        // that has stopped may still be in the tree.
        for (const AudioSource* const each : SoundPlayer::Instance->object()->allInTree<AudioSource>()) {
            if (each->playing() && each->object()->name.find("pvp_finding") != std::string::npos) return true;
        }
        return false;
    }
    bool isQuiet() { // it fades out
        return play.client.until([] { return !soundsLikeASearch(); }, 1);
    }
    // Counts the requests to leave since the test began, so a second departure is expected as 2.
    std::size_t left() const { return play.game.server.wire.all<ArenaQueue_Dequeue>().size(); }
};

TEST_F(ArenaWindowTest, TwoPlayersFindEachOtherAndComeBack) {
    OtherPlayer mira(play, "Mira", "DarkWizard");
    // Joined before the search, so that the check of the hud further down means something: a party
    // member who is the opponent must still be shown as Other.
    joinParty(mira.there(), play.player.there());
    ArenaWindow& window = open();
    EXPECT_TRUE(window.arenaState->noRank->activeSelf());
    EXPECT_NE(window.arenaState->teamStats->tmp_powerVal->text, "");
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    EXPECT_TRUE(window.finding->activeSelf() && soundsLikeASearch());
    mira.ask(ArenaQueue_Enqueue());
    play.arrive("DuelRing");
    EXPECT_EQ(mira.fieldId, "DuelRing");
    EXPECT_FALSE(soundsLikeASearch());
    EXPECT_EQ(left(), 0u) << "who fights has not left the queue";
    ASSERT_TRUE(play.fights());
    const Monster* const opponent = play.world().world().findMonster(mira.team->Id());
    ASSERT_TRUE(opponent);
    EXPECT_EQ(opponent->getInfo()->teamName, "Mira");
    const Combatant& view = *play.world().findPlayerByTeamId(mira.team->Id());
    EXPECT_EQ(view.hud()->GetHudType(), HudTypeSub::Other) << "though of the same party";
    mira.fight(5);
    EXPECT_LT(play.there().getCurHp(), play.there().getMaxHp());
    // The winner is taken from the hero's own flag, because the queue decides which side he gets.
    play.end(play.hero().teamFlag);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 20));
    EXPECT_TRUE(WindowManager::get<ArenaResultWindow>(false)->win->activeSelf());
    play.client.click(WindowManager::get<ArenaResultWindow>(false)->Btn_Return);
    play.arrive("Village");
    play.client.frames(5);
    // Nobody opens the window here. It must come back by itself after the return from the duel.
    auto* const again = WindowManager::get<ArenaWindow>(false);
    ASSERT_TRUE(again && again->isActive());
    // First rank, and one win out of one duel.
    EXPECT_EQ(again->arenaState->tmp_ranking->text + " " + again->arenaState->tmp_winRate->text, "1 100%");

    play.client.click(again->Btn_TopRanks);
    play.client.frames(5);
    const auto ranks = again->topRanks->grid->Objs();
    ASSERT_EQ(ranks.size(), 2u);
    const auto& second = *ranks[1]->get<ArenaOpponentWidget>();
    // Both began at 1000 and the duel moved 12 points, so Mira stands at 988. The history below
    // names the same 12, and her own record ends at 988 too.
    EXPECT_EQ(second.avatar->tmp_name->text + " " + second.tmp_rating->text, "Mira 988");
    EXPECT_TRUE(second.grade->grades[1]->active()) << "another reward than the first";
    EXPECT_FALSE(second.grade->grades[0]->active());
    EXPECT_FALSE(again->Close()) << "first what lies over it";
    play.client.click(again->Btn_History);
    play.client.frames(5);
    const auto& duel = *again->history->grid->getFirst()->get<ArenaHistoryItem>();
    EXPECT_TRUE(duel.win->activeSelf());
    EXPECT_EQ(duel.tmp_name->text + " " + duel.tmp_rankingUpLabel->text, "Mira 12");
    const auto hers = mira.ask(ArenaInfo_History()).histories;
    ASSERT_EQ(hers.size(), 1u);
    EXPECT_EQ(hers[0]->scoreAfter, 988);
}

// The window would say that he is in line, while the server has heard only that he has left it.
TEST_F(ArenaWindowTest, HisLastTapCountsWhenTheAnswersAreLate) {
    ArenaWindow& window = open();
    // The three clicks, each followed by 5.1 seconds, take 15.3 seconds. No answer can have come
    // by then, so the window has to rely on the last tap alone.
    play.game.server.wire.lag = 600; // frames: 20 seconds
    for (Button* const each : {window.Btn_GameStart, window.Btn_CancelBattle, window.Btn_GameStart}) {
        play.client.click(each);
        play.client.wait(5.1f);
    }
    EXPECT_TRUE(window.inQueue());
    EXPECT_EQ(play.game.server.wire.all<ArenaQueue_Enqueue>().size(), 2u);
    play.client.click(window.Btn_CancelBattle);
    play.client.wait(0.1f);
    // One departure from the loop and one from the click just above.
    EXPECT_EQ(left(), 2u);
}

// The player turns back by himself, or because his line was cut. His client would go on with the old rating.
TEST_F(ArenaWindowTest, WhoTurnsBackOnTheWayHearsThatHeHasLost) {
    OtherPlayer mira(play, "Mira", "DarkWizard");
    play.client.click(open().Btn_GameStart);
    play.client.frames(5);
    mira.ask(ArenaQueue_Enqueue());
    // Watches the server's field, not the client's. The server has already moved him while his
    // client is still travelling, and goHome has to fall into that gap.
    ASSERT_TRUE(play.client.until([&] { return play.player.there().fieldId == "DuelRing"; }, 5));
    play.player.there().goHome();
    play.arrive("Village");
    // A missing record counts as 0, which no check takes for the expected 988.
    const auto ratingOf = [](const TeamInfo& team) {
        return team.arena.present() ? team.arena->GetRating(TimeUtil::getGameWeek()) : 0;
    };
    EXPECT_TRUE(play.client.until([&] { return ratingOf(mine()) == 988; }, 60));
    EXPECT_EQ(ratingOf(play.player.theirs()), 988);
    EXPECT_TRUE(tells("Your duel went on without you. It is lost."));
}

TEST_F(ArenaWindowTest, WhomNobodyJoinsGetsARival) {
    play.client.click(open().Btn_GameStart);
    // The server changes his field first and the client follows, hence the two separate waits.
    EXPECT_TRUE(play.client.until([&] { return play.player.there().fieldId == "DuelRing"; }, 15));
    play.arrive("DuelRing");
    EXPECT_TRUE(play.fights());
    play.leave();
}

TEST_F(ArenaWindowTest, EndsTheSearchInEachWay) {
    ArenaWindow& window = open();
    const auto search = [&] {
        play.client.click(window.Btn_GameStart);
        play.client.frames(5);
    };
    search();
    // The first Close gives up the search and returns false, so the window itself stays open.
    EXPECT_FALSE(window.Close()) << "first he leaves the queue";
    play.client.frames(5);
    EXPECT_TRUE(!window.inQueue() && isQuiet());
    EXPECT_EQ(left(), 1u);
    search();
    play.ui().mainMenuWindow()->CloseBattleWindow(true);
    EXPECT_EQ(toast(), "You no longer wait for that battle.");
    EXPECT_TRUE(isQuiet());
    EXPECT_EQ(left(), 2u);
    // Had the server kept him in line, it could have sent him to a duel with a found rival during
    // this time, as it does when nobody joins.
    play.client.wait(12);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    // Closing the battle window has also closed this one. The search below still uses the first
    // reference, so it relies on getting the same window again.
    open();
    // The third way is a refusal: the window has to leave its searching state although nobody
    // cancels.
    play.game.server.wire.answer<ArenaQueue_Enqueue>(
        [](const ArenaQueue_Enqueue& ask) { return refusal(&ask, "dungeon.closed"); });
    search();
    EXPECT_TRUE(!window.inQueue() && !window.finding->activeSelf() && isQuiet());
}

// In another field nothing tells the player that he waits for an opponent.
TEST_F(ArenaWindowTest, EndsTheSearchInAnotherField) {
    play.client.click(open().Btn_GameStart);
    play.client.frames(5);
    play.travel("WolfMeadow");
    play.client.wait(12);
    EXPECT_EQ(play.player.there().fieldId, "WolfMeadow");
    OtherPlayer mira(play, "Mira", "DarkWizard"); // she is there within a moment
    // If the player were still in line, she would now be matched with him. The second wait then
    // covers her own case: no departure is asked in her name, so changing the field must be
    // enough.
    mira.ask(ArenaQueue_Enqueue());
    // Set before the warp, because the request names no field itself.
    mira.theirs().team.savedFieldId = "WolfMeadow";
    mira.ask(WarpToField());
    play.client.wait(12);
    EXPECT_EQ(mira.fieldId, "WolfMeadow");
}

// A record may be absent in the reply.
TEST_F(ArenaWindowTest, ListsDuelsThatNobodyHasWon) {
    play.game.server.wire.answer<ArenaInfo_History>([](const auto& ask) {
        auto reply = std::make_shared<ArenaInfo_History::Result>(&ask);
        // A missing entry and an untouched one. The first must not break the list, and the second,
        // with no winner, has to appear as a draw with a change of 0.
        reply->histories = {nullptr, std::make_shared<ArenaHistorySchema>()};
        return reply;
    });
    ArenaHistoryWindow& history = *open().history;
    history.Show(true);
    ASSERT_TRUE(play.client.until([&] { return history.grid->getFirstActivated() != nullptr; }, 2));
    const auto& duel = *history.grid->getFirstActivated()->get<ArenaHistoryItem>();
    EXPECT_TRUE(duel.draw->activeSelf() && duel.tmp_rankingStayLabel->object()->activeSelf());
    EXPECT_EQ(duel.tmp_rankingStayLabel->text, "0");
}

TEST_F(ArenaWindowTest, ClosesWhatLiesOverItFirst) {
    ArenaWindow& window = open();
    play.client.click(window.Btn_Rule);
    play.client.click(window.Btn_TopRanks);
    const auto shown = [&] {
        return std::string(window.topRanks->isActive() ? "ranks " : "") +
               (window.RuleObj->activeSelf() ? "rules" : "");
    };
    // Each Close removes one layer and returns false for it: first the ranks, then the rules. With
    // nothing left above the window, it closes itself and returns true.
    for (const char* const expected : {"ranks rules", "rules", ""}) {
        EXPECT_EQ(shown(), expected);
        EXPECT_EQ(window.Close(), *expected == '\0');
    }
}

TEST_F(ArenaWindowTest, PaysForTheRankOfTheLastWeekOnce) {
    play.client.click(open().Btn_ClaimReward);
    EXPECT_TRUE(tells("There is no reward for you yet."));
    // The server is asked as well, so the refusal does not rest on the window's own check.
    EXPECT_EQ(play.player.refused(ArenaInfo_ClaimReward()), "competition.noreward");
    WeeklyRanking& ranking = arenaRanking.of(play.game.server);
    // Emptied first, so that nothing the server has already worked out for the ranking survives.
    // The player is then alone in last week's list and therefore first.
    ranking = {};
    ranking.set(TimeUtil::getGameWeek() - 1, play.player.team->Id(), 1024);
    // Opened anew after the ranking has changed, so that it learns of the reward.
    ArenaWindow& window = open();
    EXPECT_TRUE(window.myReward->object()->activeSelf());
    // The gold is read before the claim, and 5000 more is expected on both sides: a reward booked
    // on one side alone would fail one of the two checks.
    const int64_t gold = mine().team.gold;
    play.client.click(window.Btn_ClaimReward);
    play.client.frames(5);
    play.client.click(Scenes::find<RankRewardWidget>()->Btn_Claim);
    EXPECT_TRUE(tells("You have your reward."));
    EXPECT_EQ(mine().team.gold, gold + 5000);
    EXPECT_EQ(play.player.theirs().team.gold, gold + 5000);
    play.client.click(window.Btn_ClaimReward);
    EXPECT_TRUE(tells("You have taken it already."));
    EXPECT_EQ(play.player.refused(ArenaInfo_ClaimReward()), "competition.claimed");
}

// Otherwise the player reads of another week's reward, and cannot take this one.
TEST_F(ArenaWindowTest, ShowsTheNewWeekWhenItBegins) {
    const ArenaWindow& window = open();
    EXPECT_TRUE(window.myRewardEmpty->activeSelf());
    // The entry belongs to the current week, which pays nothing yet. Skipping seven days turns it
    // into last week's, and the open window has to notice that without being opened again.
    arenaRanking.of(play.game.server).set(TimeUtil::getGameWeek(), play.player.team->Id(), 1024);
    skipDays(7);
    EXPECT_TRUE(play.client.until([&] { return window.myReward->object()->activeSelf(); }, 3));
}

} // namespace
} // namespace game

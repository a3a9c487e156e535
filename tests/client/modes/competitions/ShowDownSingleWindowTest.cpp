/*
 * Follows the weekly contest from its window: joining the queue, the waiting room, the fight, the
 * way home, the rank and the reward of the season. Client and server each hold their own copy of
 * the player's team, so tests that prepare it change both through bothSides(). Time is skipped
 * instead of waited for where days must pass. Many tests are about a player who closes, folds,
 * leaves or dies while he waits, and whether he is still taken to the fight.
 */
#include "client/modes/competitions/ShowDownSingleWindow.h"

#include "client/battle/control/HeroController.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/math/PlaneGeometry.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/quests/QuestTable.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/BothSides.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/OtherPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

class ShowDownSingleWindowTest : public BattleMenuTest {
protected:
    ShowDownSingleWindowTest() {
        // Set on both copies, so that the window and the server judge him by the same level.
        for (TeamInfo* const each : bothSides(play.player)) each->team.level = 11;
    }

    ShowDownSingleWindow& open() { return openBy<ShowDownSingleWindow>(&BattleMenu::Btn_ShowDownSingle); }
    // Empty slots have no team and are passed over. Each name is followed by a space, the last one
    // too, which the expected texts have to include.
    static std::string waiting(const ShowDownSingleWindow& window) {
        std::string names;
        for (const SceneObject* const each : window.waitingRoom->slots->Objs()) {
            const auto& slot = *each->get<DungeonWaitingSlot>();
            if (slot.team) names += slot.tmp_name->text + " ";
        }
        return names;
    }
    // The bare request, as the other players send it without a window. It also asks the server
    // directly where the player's own window would already say no.
    static DungeonQueue_Enqueue theShowDown() {
        DungeonQueue_Enqueue request;
        request.dungeonId = "StormField";
        return request;
    }
};

TEST_F(ShowDownSingleWindowTest, ThreePlayersGatherFightAndComeBack) {
    OtherPlayer mira(play, "Mira", "DarkWizard", 11), roland(play, "Roland", "ShadowArrow", 11);
    ShowDownSingleWindow& window = open();
    play.client.frames(5);
    EXPECT_EQ(window.roundInfos->getFirst()->get<ShowDownSingleRoundInfo>()->textTime->text,
              "Sunday, all day");
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    EXPECT_EQ(waiting(window), "Hunter ");
    // She comes when the player is already waiting, so the room has to fill while he looks at it.
    // The names stand in the order in which they asked, and close up when she goes.
    OtherPlayer isolde(play, "Isolde", "Crusader", 11);
    for (OtherPlayer* const each : {&mira, &isolde, &roland}) each->ask(theShowDown());
    play.client.frames(5);
    EXPECT_EQ(waiting(window), "Hunter Mira Isolde Roland ");
    isolde.ask(DungeonQueue_Dequeue());
    play.client.frames(5);
    EXPECT_EQ(waiting(window), "Hunter Mira Roland ");
    using enum DungeonWaitingRoom::StartingState;
    EXPECT_EQ(window.waitingRoom->startingState(), None);
    play.client.click(window.waitingRoom->Btn_Minimize);
    EXPECT_FALSE(window.waitingRoom->isActive());
    // Folding the room only hides it: he keeps his place, and the countdown begins meanwhile. The
    // sign brings the room back for the last seconds.
    EXPECT_TRUE(play.client.until([&] { return window.waitingRoom->startingState() == WillBeStarted; }, 15));
    play.client.click(window.object()->child("SmallWindowSign")->get<Component>());
    const Countdown& countdown = *window.waitingRoom->startCountdown;
    EXPECT_TRUE(play.client.until([&] { return countdown.num->picture == countdown.sprite[3]; }, 3));
    play.arrive("StormField");
    EXPECT_EQ(mira.fieldId + roland.fieldId, "StormFieldStormField");
    EXPECT_EQ(isolde.fieldId, "Village");
    // Folding the room and being taken to the fight must not send one for the player.
    EXPECT_EQ(play.game.server.wire.all<DungeonQueue_Dequeue>().size(), 1u) << "only hers";
    ASSERT_TRUE(play.fights());
    // Read before the battle ends, as the prize is paid with the result. Both copies must then be
    // 600 higher.
    const int64_t gold = mine().team.gold;
    play.end(play.hero().teamFlag);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<ShowDownSingleResultWindow>(); }, 20));
    const auto& result = *WindowManager::get<ShowDownSingleResultWindow>(false);
    EXPECT_EQ(result.rating->text + " " + result.getpoint->text, "3 +3");
    EXPECT_EQ(result.tierName_before->text + " " + result.tierName_after->text, "None yet Bronze");
    // He had no tier before, so there is an arrow but no icon to its left.
    EXPECT_TRUE(result.tier_arrow->active() && !result.tierIcon_before->object()->activeSelf());
    EXPECT_EQ(mine().team.gold, gold + 600) << "the first place among three";
    EXPECT_EQ(play.player.theirs().team.gold, gold + 600);
    play.client.click(result.Btn_Return);
    play.arrive("Village");
    play.client.frames(5);
    // The window is expected to be open again by itself after the way home, but with no room in
    // it, since nobody waits any more.
    auto* const again = WindowManager::get<ShowDownSingleWindow>(false);
    ASSERT_TRUE(again && again->isActive());
    EXPECT_FALSE(again->waitingRoom->isActive());
    const ShowDownSingleStateWidget& state = *again->stateWidget;
    EXPECT_EQ(state.tmp_tier->text + " " + state.tmp_rating->text + " " + state.tmp_ranking->text,
              "Bronze 3 1");

    // Thursday noon, and the last day of the season.
    play.client.click(again->Btn_ClaimReward);
    EXPECT_TRUE(tells("You can take it when the season is over."));
    // Five days lead from Thursday noon to Tuesday noon. On that day the contest is closed and the
    // reward can be taken.
    skipSeconds(5 * 24 * 3600);
    play.client.frames(10); // the server tells it
    play.client.click(again->Btn_GameStart);
    EXPECT_TRUE(tells("It is not open now."));
    play.client.click(again->Btn_ClaimReward);
    play.client.frames(5);
    play.client.click(Scenes::find<RankRewardWidget>()->Btn_Claim);
    const auto count = [](const TeamInfo& team) {
        return team.inventory.countMaterial(
            static_cast<int32_t>(EnumUtil<ItemType>::Parse("HealingPotion", false)));
    };
    EXPECT_TRUE(play.client.until([&] { return count(mine()) == 1; }, 3));
    EXPECT_EQ(count(play.player.theirs()), 1);
    play.client.click(again->Btn_ClaimReward);
    EXPECT_TRUE(tells("You have taken it already."));
    // The window has just refused by itself. These two requests go past it, to show that the
    // server refuses as well.
    EXPECT_EQ(play.player.refused(ShowDownSingle_ClaimReward()), "competition.claimed");
    EXPECT_EQ(play.player.refused(theShowDown()), "dungeon.closed");
}

// He came a day late, and on the day that has none.
TEST_F(ShowDownSingleWindowTest, HasItsHoursByThePlayersOwnDays) {
    // Kept to be put back at the end, because the basis belongs to the whole process and later
    // tests would go on with the wrong days.
    const DateTimeOffset here = TimeUtil::timebasis();
    const auto setDays = [](const DateTimeOffset& basis) {
        TimeUtil::Init(TimeUtil::GetTickProvider(), DateTimeKind::Utc, basis);
    };
    setDays(here + -9 * DateTimeOffset::ticksPerHour); // the server is in Korea
    const ShowDownSingleWindow& window = open();
    play.client.frames(5);
    // Sunday begins at 0:00 for the server, which is 15:00 on Saturday nine hours further back. It
    // ends 24 hours later, so both times read 15:00.
    EXPECT_EQ(window.roundInfos->getFirst()->get<ShowDownSingleRoundInfo>()->textTime->text,
              "Saturday, 15:00 to 15:00");
    setDays(here);
}

// Somebody has overtaken him while he looked at it. His reward goes by that.
TEST_F(ShowDownSingleWindowTest, TellsHisLastRankWhenTheSeasonEnds) {
    const int32_t week = TimeUtil::getGameWeek();
    WeeklyRanking& ranking = showDownRanking.of(play.game.server);
    for (TeamInfo* const each : bothSides(play.player)) each->showDownSingle.AddRating(week, 10);
    ranking.set(week, Session::teamId(), 10);
    const Label& rank = *open().stateWidget->tmp_ranking;
    play.client.frames(5);
    EXPECT_EQ(rank.text, "1");
    // Another team passes him with 20 against 10. The window stays open throughout, so the same
    // label has to change from 1 to 2 when the season ends.
    ranking.set(week, 1, 20);
    skipDays(5);
    play.client.frames(10);
    EXPECT_EQ(rank.text, "2");
}

// He still looks at his reward when the next season begins.
TEST_F(ShowDownSingleWindowTest, TellsWhereARewardIsThatHeTakesTooLate) {
    const int32_t week = TimeUtil::getGameWeek();
    for (TeamInfo* const each : bothSides(play.player)) each->showDownSingle.AddRating(week, 10);
    showDownRanking.of(play.game.server).set(week, Session::teamId(), 10);
    skipDays(5);
    play.client.frames(5);
    ShowDownSingleWindow& window = open();
    play.client.frames(5);
    play.client.click(window.Btn_ClaimReward);
    play.client.frames(5);
    // One more day begins the next season while the reward is still on the screen. The letter goes
    // out at that moment, so the click after it comes too late and may only tell him where to
    // look.
    skipDays(1);
    EXPECT_TRUE(tells("You have new mail."));
    play.client.click(Scenes::find<RankRewardWidget>()->Btn_Claim);
    EXPECT_TRUE(tells("A new season has begun. What you had not taken comes by mail."));
    const auto& letter = *mailboxes.of(play.player.there()).mails->back();
    EXPECT_EQ(letter.type, static_cast<int32_t>(MailType::ShowDownSingleReward));
}

TEST_F(ShowDownSingleWindowTest, WhoeverClosesTheRoomDoesNotFight) {
    ShowDownSingleWindow& window = open();
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    // The first close takes away the room alone and returns false, as the window itself stays
    // open.
    EXPECT_FALSE(window.Close());
    EXPECT_FALSE(window.waitingRoom->isActive());
    // Long enough for a fight to begin if he were still in the queue. That he is still in the
    // village shows that closing the room took him out.
    play.client.wait(20);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    play.player.there().push(DungeonRoomStart::CanceledNotify());
    EXPECT_TRUE(tells("The start was cancelled."));
    play.player.there().push(DungeonRoomBan::Notify());
    play.client.frames(5);
    EXPECT_FALSE(window.waitingRoom->isActive());
    EXPECT_TRUE(MessageWindow::GetMessageWindow()->isActive());
}

// On a slow line the player closes the window before the server has answered.
TEST_F(ShowDownSingleWindowTest, WhoeverHasGoneAwayDoesNotFight) {
    ShowDownSingleWindow& window = open();
    // The answer is held back, so no room is open when he closes the window. This time Close()
    // returns true, and the place that the late answer brings must be given up.
    play.game.server.wire.lag = 10;
    play.client.click(window.Btn_GameStart);
    play.client.frames(3);
    EXPECT_TRUE(window.Close());
    play.client.frames(30);
    play.game.server.wire.lag = 0;
    play.client.wait(20);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    play.client.click(open().Btn_GameStart);
    play.client.frames(5);
    // Leaving by another way has to end the waiting too: he must still be in the meadow when the
    // fight could have begun.
    play.travel("WolfMeadow");
    play.client.wait(20);
    EXPECT_EQ(play.player.there().fieldId, "WolfMeadow");
}

// His quest is in another field.
TEST_F(ShowDownSingleWindowTest, WhoeverWaitsIsNotLedAwayByHisQuest) {
    // Each side gets a copy of its own, so that progress on one does not change the other unseen.
    for (TeamInfo* const each : bothSides(play.player))
        each->quest.setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(2))});
    QuestManager& quests = QuestManager::instance();
    quests.activateQuest(mine().quest.mainQuest(), false);
    ShowDownSingleWindow& window = open();
    const WarpFieldPopUp& portal = *play.ui().warpFieldPopUp();
    // Waits until the quest is about to lead him out of the field. Queueing at this very point
    // must drop the active quest, or the warp would take him away from the contest.
    ASSERT_TRUE(play.client.until([&] { return portal.isActive(); }, 60));
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    EXPECT_FALSE(quests.activeQuest());
    play.arrive("StormField");
}

// He has tapped a place in the next field on the map.
TEST_F(ShowDownSingleWindowTest, WhoeverWaitsIsNotLedAwayByAnEarlierOrder) {
    const auto& goal = *Data::FieldTable()->Get("WolfMeadow")->npcs->front();
    HeroController::current()->moveTo("WolfMeadow", goal.pos, 3, false, {});
    ShowDownSingleWindow& window = open();
    const auto comesNear = [&] {
        // There may be no way to a portal, so that is asked first. Nearer than 15 he would soon
        // walk through it, and the button is pressed just before that.
        const auto portal = HeroController::getBehaviour()->wayTo(play.there());
        return portal && MathHelper::CalcDist2D(play.there().getPos(), *portal) < 15;
    };
    ASSERT_TRUE(play.client.until(comesNear, 60));
    play.client.click(window.Btn_GameStart);
    play.arrive("StormField");
}

TEST_F(ShowDownSingleWindowTest, BeginsWithoutTheDeadAndTellsThem) {
    ShowDownSingleWindow& window = open();
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    // The blow falls on the server's unit after he has joined, so he waits as a dead man. The room
    // is still open right after it, and only when the start comes is he left out and told so.
    DamageInfo blow(AttributeType::System, 1e6f, false, false);
    play.there().takeDamage(&play.there(), blow, false, true);
    ASSERT_TRUE(window.waitingRoom->isActive());
    EXPECT_TRUE(play.client.until([&] { return !window.waitingRoom->isActive(); }, 25));
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    EXPECT_EQ(play.player.there().fieldId, "Village");
}

// The player does something else while the room waits.
TEST_F(ShowDownSingleWindowTest, TellsWhoeverHasFoldedTheRoomThatItIsGone) {
    ShowDownSingleWindow& window = open();
    play.client.click(window.Btn_GameStart);
    play.client.frames(5);
    play.client.click(window.waitingRoom->Btn_Minimize);
    play.client.frames(2);
    play.player.there().push(DungeonRoomBan::Notify());
    play.client.frames(5);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    MessageWindow::GetMessageWindow()->Close();
    // The sign may or may not be gone by now. If it is still there, a click on it must not bring
    // back a room that no longer exists.
    SceneObject* const sign = window.object()->child("SmallWindowSign");
    if (sign->active()) play.client.click(sign->get<Component>());
    play.client.frames(5);
    EXPECT_FALSE(window.waitingRoom->isActive()) << "nobody gathers there";
    EXPECT_TRUE(window.Btn_GameStart->object()->active());
}

// The first one of the table is told first, whatever its number.
TEST(ShowDownRounds, AreToldByDays) {
    // The rounds stand in the table as 1, 0, 2, and the pair is 1 and 2: round 0 is not put first,
    // though it has the lowest number and the earliest start. A day without rounds gives 0 and 0,
    // and an empty text for its start.
    FieldInfoData info;
    for (const auto& [round, start, end] : {std::tuple{1, 3600, 7200}, {0, 0, 1800}, {2, 40000, 50400}})
        info.periods.edit().push_back(std::make_shared<PeriodOfDay>(round, DayOfWeek::Monday, start, end));
    EXPECT_EQ(ShowDownSingleWindow::GetStartEndRound(info, DayOfWeek::Monday), std::pair(1, 2));
    EXPECT_EQ(ShowDownSingleWindow::GetStartEndRound(info, DayOfWeek::Friday), std::pair(0, 0));
    EXPECT_EQ(ShowDownSingleWindow::GetStartEndTime(info, DayOfWeek::Friday).first, "");
}

} // namespace
} // namespace game

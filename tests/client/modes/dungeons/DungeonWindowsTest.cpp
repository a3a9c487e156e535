// The dungeons from their windows to their ends, and back there.
#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/BossDungeonStageListWindow.h"
#include "client/modes/dungeons/BossDungeonWindow.h"
#include "client/modes/dungeons/DailyDungeonWindow.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/dungeons/NormalDungeonWindow.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Window.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "messages/battle/Deaths.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PressKey.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/BattleMenuTest.h"
#include "tests/support/client/Told.h"

namespace game {

// Counts how often it is drawn.
class CountedDungeonWindow : public ResourceDungeonWindow {
public:
    // Read before and after a stretch of time, so that the difference tells how often the window
    // was drawn in it.
    int drawn = 0;
    // Counts first and then draws as the base class does, so the window under test still behaves
    // like a real one.
    void DoInvalidate() override {
        ++drawn;
        ResourceDungeonWindow::DoInvalidate();
    }
    COMPONENT
};
AUTHORED(CountedDungeonWindow, ResourceDungeonWindow)

namespace {

// Time in these dungeons is a ticket counted in seconds: the 30 minutes of a day are 1800, and a
// stay uses them up. Tests that need little time left spend most of it beforehand, on both sides,
// since client and server keep their own counts.
class DungeonWindows : public BattleMenuTest {
protected:
    // Waits for the arrival in the village itself, so it can follow directly on the click that
    // leaves the dungeon. The frames after it give the window time to open again. A window that
    // exists but is closed does not count.
    template <class Window>
    bool isBack() {
        play.arrive("Village");
        play.client.frames(3);
        const auto* const window = WindowManager::get<Window>(false);
        return window && window->isActive();
    }
    void wait(float seconds) { play.client.wait(seconds); }
    // The client's count for the current game day. What the server holds is read through
    // play.player.theirs().
    static int32_t tickets(ContentType content) {
        return mine().GetTicketRemain(content, TimeUtil::getGameDay());
    }
};

// --- Normal ones ---

TEST_F(DungeonWindows, NormalOnesTakeTheTimeOfTheStay) {
    auto& window = openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse);
    EXPECT_EQ(window.tmp_title->text, "Old Mine");
    EXPECT_EQ(window.limitTime->text, "30m");
    EXPECT_TRUE(window.remainTime->object()->active());
    EXPECT_EQ(window.remainTime->text, "-") << "it is always open";
    // The second dungeon wants level 5, which the hero has not reached. It can still be chosen and
    // read about, and only the start is refused.
    play.client.click(window.stageList->Objs().at(1)->get<Component>());
    play.client.frames(2);
    EXPECT_EQ(window.tmp_reqLv->text, "Lv.5");
    EXPECT_EQ(window.tmp_reqLv->color, window.disableColor);
    play.client.click(window.Btn_Start);
    EXPECT_TRUE(tells("Your level is too low for it."));
    // The refusal leaves him in the village with the window open, so he can choose the first one
    // and start from the same window.
    play.client.click(window.stageList->Objs().at(0)->get<Component>());
    play.client.frames(2);
    play.client.click(window.Btn_Start);
    play.arrive("OldMine");
    wait(30);
    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<NormalDungeonResult>(); }, 20));
    auto& result = *WindowManager::get<NormalDungeonResult>(false);
    // The lower edge of the rewards, less the upper edge of the button, is the gap between them.
    // It has to stay under 100, so no empty room is kept for dice.
    const float rewards = Rect::of(*result.completeRewardGrid->object()->parent()).min().y;
    EXPECT_LT(rewards - Rect::of(*result.Btn_Return->object()).max().y, 100) << "nobody has thrown dice";
    play.client.click(result.Btn_Return);
    ASSERT_TRUE(isBack<NormalDungeonWindow>());
    // 1800 seconds less the 30 of the wait are 1770 at most. The lower bound leaves another 70 for
    // the way in, the wait for the result and the way back.
    EXPECT_LE(tickets(ContentType::Battle_NormalDungeon), 1770);
    EXPECT_GE(tickets(ContentType::Battle_NormalDungeon), 1700);
    // Both sides count the stay, and they must agree once it is over.
    EXPECT_EQ(
        tickets(ContentType::Battle_NormalDungeon),
        play.player.theirs().GetTicketRemain(ContentType::Battle_NormalDungeon, TimeUtil::getGameDay()));
}

// The device has kept his last choice. What it names may be gone, or something else.
TEST_F(DungeonWindows, NormalOnesOpenAtTheLastChoice) {
    auto& window = openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse);
    // Pairs of the saved name and the title then shown. Village is a field but no such dungeon,
    // and the window stays at Deep Mine. LongGone is no field at all, and the window falls back to
    // the first one.
    const std::pair<const char*, const char*> cases[] = {
        {"", "Deep Mine"}, {"Village", "Deep Mine"}, {"LongGone", "Old Mine"}, {"DeepMine", "Deep Mine"}};
    for (const auto& [saved, shown] : cases) {
        // Each case starts from Deep Mine. Otherwise the fallback to Old Mine in one case would
        // decide what the next one shows.
        static_cast<BattleWindow&>(window).SelectField("DeepMine");
        play.ui().mainMenuWindow()->CloseBattleWindow(true);
        // Set after the choice and the closing, so that nothing they may store replaces it before
        // the window opens again.
        ClientSaveData::NormalDungeonSelected.set(saved);
        BattleMenu::Open<NormalDungeonWindow>();
        play.client.frames(2);
        EXPECT_EQ(window.tmp_title->text, shown) << saved;
    }
    const auto& first = *window.stageList->getFirst()->get<NormalDungeonStage>();
    EXPECT_EQ(first.tmp_limitTime->text, "30m");
    play.client.click(first.object()->get<Button>());
    play.client.frames(2);
    EXPECT_EQ(window.tmp_title->text, "Old Mine");
    // Measured while this row is the chosen one, since the click above has just selected it.
    EXPECT_GT(Rect::of(*first.tmp_title->object()).size().x, 110) << "room for its name, also when chosen";
}

TEST_F(DungeonWindows, WhoeverHasUsedHisTimeGoesHome) {
    // Leaves 1800 - 1780 = 20 seconds. Both sides are told, or the client would show time that the
    // server no longer grants.
    for (TeamInfo* const each : bothSides(play.player))
        each->UseSimpleTicket(ContentType::Battle_NormalDungeon, TimeUtil::getGameDay(), 1780);
    auto& window = openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse);
    play.client.click(window.Btn_Start);
    play.arrive("OldMine");
    // He does nothing himself: the 20 seconds run out and he is brought home. The limit of 30
    // leaves some room for the journey.
    EXPECT_TRUE(play.client.until([&] { return play.player.there().fieldId == "Village"; }, 30));
    play.arrive("Village");
    // Exactly zero, so a stay that runs to its end does not push the count below it.
    EXPECT_EQ(tickets(ContentType::Battle_NormalDungeon), 0);
    play.client.click(openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse).Btn_Start);
    EXPECT_TRUE(tells("You have no time left for today."));
}

TEST_F(DungeonWindows, WhoeverReadsTheResultMayStay) {
    // Leaves 1800 - 1785 = 15 seconds, few enough to run out while the result is open.
    for (TeamInfo* const each : bothSides(play.player))
        each->UseSimpleTicket(ContentType::Battle_NormalDungeon, TimeUtil::getGameDay(), 1785);
    play.client.click(openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse).Btn_Start);
    play.arrive("OldMine");
    wait(5);
    play.end(0);
    // With the 5 seconds before the end, 25 have passed and he had 15. Were the time still to send
    // him home, the result would be gone by now.
    wait(20);
    ASSERT_TRUE(WindowManager::isOpened<NormalDungeonResult>());
    EXPECT_FALSE(WindowManager::get<NormalDungeonResult>(false)->byDice->activeSelf()) << "nobody has rolled";
}

TEST_F(DungeonWindows, SellMoreTimeForPotions) {
    // One purchase takes two potions, so three pay for it and leave one.
    for (TeamInfo* const each : bothSides(play.player))
        each->inventory.addMaterial(itemNumber("HealingPotion"), 3);
    auto& window = openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse);
    play.client.click(window.btnMoreTime);
    play.client.frames(3);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    // The label follows once the purchase has gone through, so it is waited for. The 30 minutes of
    // the day and 30 bought ones make 1h.
    EXPECT_TRUE(play.client.until([&] { return window.limitTime->text == "1h"; }, 3))
        << window.limitTime->text;
    EXPECT_EQ(window.tmp_remain_moreTimeItem->text, "2 / 3");
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("HealingPotion")), 1);
}

TEST_F(DungeonWindows, TellWhatTheirMonstersLeave) {
    auto& window = openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse);
    play.client.click(window.m_viewReward);
    play.client.frames(2);
    // The rewards are a panel inside the window and no window of their own, which matters for the
    // back key below.
    RewardInfoWidget& rewards = *window.objRewardInfo;
    EXPECT_EQ(rewards.tmp_WorldBossName->text, "Old Mine");
    play.client.click(rewards.rewardCategoryGrid->getFirst()->get<RewardCategoryRow>()->Btn_Category);
    play.client.frames(2);
    EXPECT_TRUE(rewards.objRewardInfoItemList->active());
    EXPECT_EQ(rewards.tmp_RewardCategoryTitle->text, "⚔️ Equipment");
    // One press closes the whole window, though the panel and its list are open in it.
    pressKey(Key::escape);
    play.client.frames(2);
    EXPECT_FALSE(window.isActive());
    // The panel's own state is asked, because a panel left on when the window closed would show
    // again with the next opening.
    EXPECT_FALSE(openBy<NormalDungeonWindow>(&BattleMenu::Btn_Reverse).objRewardInfo->object()->activeSelf());
}

// --- The boss of the day ---

TEST_F(DungeonWindows, TheBossIsAsHardAsTheyChoose) {
    ClientSaveData::BossDungeonDifficulty.set(7); // of a day with more
    auto& window = openBy<BossDungeonWindow>(&BattleMenu::Btn_BOSSDUNGEON);
    const auto levels = window.levelGrid->Objs();
    // Reads the marks anew at each call, so the same check serves before and after a click. The
    // whole row is compared, which also catches two levels marked at once.
    const auto chosen = [&] {
        std::vector<bool> all;
        for (std::size_t i = 0; i < 3; ++i)
            all.push_back(levels.at(i)->get<BossDungeonLevel>()->selected->activeSelf());
        return all;
    };
    EXPECT_THAT(chosen(), testing::ElementsAre(true, false, false)) << "the hardest that he can enter";
    const BossDungeonData* const boss =
        Data::FieldTable()->GetBossDungeonOfDayOfWeek(TimeUtil::getGameDayOfWeek());
    EXPECT_EQ(levels.at(1)->get<BossDungeonLevel>()->limitLevel->text, toText(boss->limitLevels[1]));
    // The click on a level above his own changes nothing: the first one stays marked, and the room
    // made below is for it.
    play.client.click(levels.at(1)->get<BossDungeonLevel>());
    play.client.frames(2);
    EXPECT_THAT(chosen(), testing::ElementsAre(true, false, false)) << "his level is too low";
    // Nobody has made a room yet, so there is none to join and he has to create one.
    play.client.click(window.Btn_Join);
    EXPECT_TRUE(tells("No room is open to you there now."));
    const FieldData* const dungeon =
        Data::FieldTable()->GetBossDungeonOfDayOfWeek(TimeUtil::getGameDayOfWeek());
    play.client.click(window.Btn_Create);
    // Fetched before the server has answered, which is why the wait below asks whether the room is
    // active and not just whether it is there.
    auto* const room = WindowManager::get<DungeonWaitingRoom>(true);
    // Being the master comes with the room's creation. Start is pressed after that is known.
    ASSERT_TRUE(play.client.until([&] { return room->isActive() && room->isMaster(); }, 3));
    play.client.frames(2);
    play.client.click(room->Btn_Start);
    play.arrive(dungeon->id);
    // Entering has used one of the day's two tickets. The one left is what makes the window worth
    // opening again at the end.
    EXPECT_EQ(tickets(ContentType::Battle_BossDungeon), 1);
    ASSERT_TRUE(play.fights());
    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<DungeonResult>(); }, 20));
    play.client.click(WindowManager::get<DungeonResult>(false)->Btn_ReturnSuccess);
    EXPECT_TRUE(isBack<BossDungeonWindow>()) << "for the day's second ticket";
}

TEST_F(DungeonWindows, TheBossesOfTheOtherDaysAreKnown) {
    play.client.click(openBy<BossDungeonWindow>(&BattleMenu::Btn_BOSSDUNGEON).Btn_Week);
    play.client.frames(3);
    const auto& window = *WindowManager::get<BossDungeonStageListWindow>(false);
    const auto& bosses = *Data::FieldTable()->bossDungeons;
    // Row i stands for bosses[i], and the check of the description below relies on that order. The
    // row is looked up at each call.
    const auto row = [&](std::size_t i) { return window.stageList->Objs().at(i)->get<BossDungeonStage>(); };
    EXPECT_TRUE(row(0)->selected->activeSelf());
    play.client.click(row(1));
    // Choosing one row must also take the mark from the other.
    EXPECT_TRUE(row(1)->selected->activeSelf() && !row(0)->selected->activeSelf());
    EXPECT_EQ(window.tmp_desc->text, FieldDescTool::buildFieldDesc(bosses[1]->id));
    play.client.click(window.Btn_Close);
    EXPECT_TRUE(WindowManager::get<BossDungeonWindow>(false)->isActive());
}

TEST_F(DungeonWindows, TheBossOfTheNewDayIsReadOfWithItsRewards) {
    auto& window = openBy<BossDungeonWindow>(&BattleMenu::Btn_BOSSDUNGEON);
    play.client.click(window.m_viewReward);
    play.client.frames(2);
    // A copy of the text, since the label itself changes with the new day and would then be
    // compared with itself.
    const std::string before = window.tmp_title->text;
    EXPECT_EQ(window.objRewardInfo->tmp_WorldBossName->text, before);
    // One day on from Saturday would still show the same boss. Two days lead from Saturday to
    // Monday and from Sunday to Tuesday, so the title has to change.
    skipDays(2); // Saturday and Sunday have the same
    EXPECT_TRUE(play.client.until([&] { return window.tmp_title->text != before; }, 3));
    // The panel was open over the change of day and has to follow the window, or it would list the
    // rewards of yesterday's boss.
    EXPECT_EQ(window.objRewardInfo->tmp_WorldBossName->text, window.tmp_title->text);
}

TEST_F(DungeonWindows, ADayWithoutABossHasNoRewards) {
    auto& window = openBy<BossDungeonWindow>(&BattleMenu::Btn_BOSSDUNGEON);
    auto& fields = changeable(*Data::FieldTable());
    // A copy, because removing a field can change the very list that the loop walks through.
    const auto bosses = fields.bossDungeons.get();
    for (const auto& each : bosses) fields.Remove(each->id);
    // Draws at once, so the click below meets a window that already knows there is no boss.
    window.InvalidateNow();
    play.client.click(window.m_viewReward);
    EXPECT_FALSE(window.objRewardInfo->isActive());
}

// --- Each day's ---

TEST_F(DungeonWindows, EachDayHasItsOwn) {
    auto& window = openBy<DailyDungeonWindow>(&BattleMenu::Btn_DAILY);
    const auto today = static_cast<std::size_t>(TimeUtil::getGameDayOfWeek());
    // The buttons begin with Monday, the days of the week with Sunday as 0. So Monday is (1 + 6) %
    // 7 = 0, Saturday 5, and Sunday (0 + 6) % 7 = 6.
    EXPECT_TRUE(window.stageBtns.at((today + 6) % 7)->selected());
    // Index 5 is Saturday's. The dungeon of another day can be read about, whatever today is.
    play.client.click(window.stageBtns.at(5));
    play.client.frames(3);
    EXPECT_EQ(window.tmp_title->text, "The Ogre's Kitchen");
    EXPECT_EQ(window.battleWidget->tmp_bossname->text, "Ogre chief");
    EXPECT_EQ(window.battleWidget->tmp_battlePower->text, "4,200") << "as trainings of his level";
    play.client.click(window.stageBtns.at((today + 6) % 7)); // the others are closed
    play.client.click(window.Btn_GameStart);
    // The table is asked with the day itself and not with the button's index, so the shift by six
    // does not belong here.
    play.arrive(Data::FieldTable()->findDailyDungeonByDay(TimeUtil::getGameDayOfWeek())->id);
    EXPECT_EQ(tickets(ContentType::Battle_DailyDungeon), 1);
    ASSERT_TRUE(play.fights());
    play.end(0);
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<DungeonResult>(); }, 20));
    play.client.click(WindowManager::get<DungeonResult>(false)->Btn_ReturnSuccess);
    EXPECT_TRUE(isBack<DailyDungeonWindow>());
}

TEST_F(DungeonWindows, EachDayShowsItsOwnOverMidnight) {
    const auto& window = openBy<DailyDungeonWindow>(&BattleMenu::Btn_DAILY);
    // Used as an index without the shift, which makes it tomorrow's button: on a Sunday it is 0,
    // and button 0 is Monday's.
    const auto today = static_cast<std::size_t>(TimeUtil::Now().dayOfWeek()); // from Sunday on
    skipDays(1);
    EXPECT_TRUE(play.client.until([&] { return window.stageBtns.at(today)->selected(); }, 3));
}

// Days begin where the player is, for bosses. The others open at the clock's own day.
TEST_F(DungeonWindows, EachDayBeginsByItsOwnClock) {
    // Set before the windows open, as they choose their day then. The sign in KST-9 is the one of
    // POSIX time zones and means nine hours ahead of UTC, so 16:00 on Monday is 01:00 on Tuesday
    // there.
    TestClock clock(TestClock::utc(2030, 5, 6, 16), "KST-9"); // Monday, and Tuesday in Korea
    auto& window = openBy<DailyDungeonWindow>(&BattleMenu::Btn_DAILY);
    // Button 0 is Monday's, so this window goes by UTC, while the boss below is already Tuesday's.
    EXPECT_TRUE(window.stageBtns.at(0)->selected());
    ASSERT_TRUE(BattleMenu::Open<BossDungeonWindow>());
    play.client.frames(3);
    const auto& bosses = *WindowManager::get<BossDungeonWindow>(false);
    const auto* const boss = Data::FieldTable()->GetBossDungeonOfDayOfWeek(DayOfWeek::Tuesday);
    EXPECT_EQ(bosses.fieldName->text, FieldDescTool::buildFieldName(boss->id));
}

// --- Where one gathers ---

TEST_F(DungeonWindows, WhereOneGathersOneWaitsInLine) {
    using State = ResourceDungeonWindow::State;
    ClientSaveData::ResourceDungeonSelected.set("LongGone");
    auto& window = openBy<ResourceDungeonWindow>(&BattleMenu::Btn_RESOURCE);
    EXPECT_EQ(window.tmp_title->text, "Crystal Cave");
    const auto starts = [&] { return window.lineState() == State::Starting; };
    play.client.click(window.Btn_Start);
    ASSERT_TRUE(play.client.until(starts, 3));
    // Close refuses while he stands in the line. It asks to leave the line instead, and the state
    // goes back to None when that is done.
    EXPECT_FALSE(window.Close()) << "first he leaves the line";
    EXPECT_TRUE(play.client.until([&] { return window.lineState() == State::None; }, 3));
    // The start he has withdrawn from must not carry him off later, so some seconds pass before
    // the look at where he is.
    wait(7);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    play.client.click(window.Btn_Start);
    ASSERT_TRUE(play.client.until(starts, 3));
    EXPECT_TRUE(play.client.until([&] { return window.startTimeLabel->text == "2"; }, 5));
    // The pictures are counted from zero, so the number 2 has the one at index 1.
    EXPECT_EQ(window.startCountImg->sign.picture, window.startCountSprites[1].picture);
    play.arrive("CrystalCave");
    play.keepPeace();
    play.ui().moveToNpc(*play.world().npcs().findNpc("CrystalCave.IronVein"));
    EXPECT_TRUE(play.client.until([&] { return play.there().isHarvesting(); }, 20));
    wait(4);
    // Nothing ends this dungeon for him here. He leaves through the main menu, which asks first.
    play.ui().mainMenuWindow()->OnExit();
    play.client.frames(3);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(isBack<ResourceDungeonWindow>());
    // The stay has been taken from the 1800 seconds, though he left by himself.
    EXPECT_LT(tickets(ContentType::Battle_ResourceDungeon), 1800);
}

// Such a dungeon is visited for what grows there.
TEST_F(DungeonWindows, ThatAreOpenedForOneTellHowFullItIs) {
    // The saved choice is another dungeon on purpose: the one named at the opening has to win over
    // it.
    ClientSaveData::ResourceDungeonSelected.set("CrystalCave");
    ASSERT_TRUE(BattleMenu::Open("HerbGarden"));
    auto& window = *WindowManager::get<ResourceDungeonWindow>(false);
    play.client.frames(5);
    EXPECT_EQ(window.tmp_title->text, "Herb Garden");
    EXPECT_EQ(window.dungeonStatus->text, FieldDescTool::buildResourceDungeonStatus(0));
}

// On a slow line the player closes the window before the server has answered.
TEST_F(DungeonWindows, WhoeverHasGoneAwayIsInNoLine) {
    auto& window = openBy<ResourceDungeonWindow>(&BattleMenu::Btn_RESOURCE);
    // Set before the click, so that the answer to it is still under way when the window closes.
    play.game.server.wire.lag = 10;
    play.client.click(window.Btn_Start);
    play.client.frames(3);
    // Closes at the first try, unlike a window that knows of its place in the line. The place that
    // the server gives him afterwards has to be given up without it.
    EXPECT_TRUE(window.Close());
    play.client.frames(30);
    // The late answer has had its frames to arrive. From here on the line is quick again, and the
    // wait gives a start the time to happen.
    play.game.server.wire.lag = 0;
    wait(10);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    // Now the line is quick and he does have a place, but he leaves for another field before the
    // start.
    play.client.click(openBy<ResourceDungeonWindow>(&BattleMenu::Btn_RESOURCE).Btn_Start);
    play.client.frames(5);
    play.travel("WolfMeadow"); // there nothing tells him that he waits
    wait(10);
    EXPECT_EQ(play.player.there().fieldId, "WolfMeadow");
}

// The back key closes the window below the bar of the main menu at once.
TEST_F(DungeonWindows, WhoeverGoesBackIsInNoLine) {
    auto& window = openBy<ResourceDungeonWindow>(&BattleMenu::Btn_RESOURCE);
    play.client.click(window.Btn_Start);
    const auto starts = [&] { return window.lineState() == ResourceDungeonWindow::State::Starting; };
    ASSERT_TRUE(play.client.until(starts, 3));
    // The key does not wait as Close does: the window is gone at once, and the place in the line
    // has to be given up all the same.
    pressKey(Key::escape);
    EXPECT_FALSE(window.isActive());
    EXPECT_EQ(toast(), "You no longer wait for that battle.");
    wait(10);
    EXPECT_EQ(play.player.there().fieldId, "Village");
}

// The hero dies while the seconds to the start are counted.
TEST_F(DungeonWindows, WhoeverCannotGoYetGoesLater) {
    auto& window = openBy<ResourceDungeonWindow>(&BattleMenu::Btn_RESOURCE);
    play.client.click(window.Btn_Start);
    const auto starts = [&] { return window.lineState() == ResourceDungeonWindow::State::Starting; };
    ASSERT_TRUE(play.client.until(starts, 3));
    DamageInfo blow(AttributeType::System, 1e6f, false, false);
    // The hero strikes himself with far more than he can bear, so no monster is needed in the
    // village.
    play.there().takeDamage(&play.there(), blow, false, true);
    // Long enough for the first count to run out while he lies dead. He stays, and the label must
    // not be stuck at 0.
    wait(8);
    EXPECT_EQ(play.player.there().fieldId, "Village");
    EXPECT_NE(window.startTimeLabel->text, "0") << "it is counted anew";
    play.player.ask(NetMsg::Revive());
    // He has not pressed start again. His place was kept, and the start that follows his revival
    // takes him in.
    play.arrive("CrystalCave");
}

TEST_F(DungeonWindows, ANewMomentTakesThePlaceOfTheLast) {
    BattleMenu::Open<CountedDungeonWindow>();
    auto& window = *WindowManager::get<CountedDungeonWindow>(false);
    // Three starts within a second, each 20 seconds ahead, so that none is reached during the
    // test. They are pushed by the server without his having joined a line.
    for (int i = 0; i < 3; ++i) {
        NetMsg::ResourceDungeon_StartingNotify notify;
        notify.startTime = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(20);
        play.player.there().push(notify);
        wait(0.3f);
    }
    const int before = window.drawn;
    wait(4);
    // One count running gives about 4 drawings in 4 seconds. If the earlier ones still ran there
    // would be about 12. The 1 allows for where the seconds begin.
    EXPECT_NEAR(window.drawn - before, 4, 1) << "once a second";
}

} // namespace
} // namespace game

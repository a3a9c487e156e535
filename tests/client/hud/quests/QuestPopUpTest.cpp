/*
 * Drives the quest popup in a played field and checks what becomes of the quest in the client's
 * log, in the server's log and on the wire. The fixture gives both logs the same quest, show()
 * puts the popup up for the first quest of the client's log, and the tests then press its buttons
 * or let frames pass. A request marks its quest as completed before the server has answered, so
 * several tests replace the answer and see whether that mark is taken back. Checks that depend on
 * an answer come after frames or until().
 */
#include "client/hud/quests/QuestPopUp.h"

#include "client/app/options/OptionManager.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/quests/QuestTable.h"
#include "engine/device/Input.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "state/quests/QuestProgress.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/TestQuests.h"

namespace game {
namespace {

using Kind = QuestPopUp::PopUpType;

// The story's first task is done, and its reward waits.
class QuestPopUpTest : public testing::Test {
protected:
    // Must stay the first member: the references below are bound from it in the order of
    // declaration.
    PlayedField play{"WolfMeadow", "Crusader", 10};
    QuestTotalInfo& log = play.player.team->quest;
    QuestManager& quests = QuestManager::instance();
    QuestPopUp& popUp = *play.ui().popups->quest.get();
    SystemOption& automatic = OptionManager::options.autoQuestProgress;

    QuestPopUpTest() {
        // The server judges a request by its own log, so both start alike: quest 1 at task index 1
        // with a count of 0.
        for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) {
            each->quests.clear();
            each->AddQuest(1, 1, 0);
        }
    }
    // Takes quests[0] whatever the kind, so a test that wants another quest must put that one
    // first in the log. The assertion leaves just this helper, and the test goes on after a
    // failure.
    void show(Kind kind = Kind::ReceiveReward) {
        play.ui().showQuestPopUp(log.quests[0], kind);
        play.client.frames(3);
        ASSERT_TRUE(popUp.isActive());
    }
    // Counts the requests since the test began, so the number grows over several showings: a
    // second request makes it 2.
    std::size_t asked() const { return play.game.server.wire.all<NetMsg::ReceiveQuestReward>().size(); }
    // A daily quest, the only one that he has.
    void askToDrop() {
        // With both logs emptied first, quest 101 becomes quests[0], which is the one that show()
        // takes.
        for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) {
            each->quests.clear();
            each->AddQuest(101, 0, 0);
        }
        show(Kind::DailyQuestDrop);
        // The button drops nothing yet. It brings up a message window, which has a frame to appear
        // and which the test then answers with yes or no.
        play.client.click(popUp.Btn_Drop);
        play.client.frames(1);
    }
};

TEST_F(QuestPopUpTest, GivesTheRewardAndTheNextQuest) {
    const int64_t gold = play.player.team->getPoint(RewardType::Gold);
    show();
    EXPECT_EQ(popUp.tmp_chapter->text, "The meadow");
    EXPECT_EQ(popUp.tmp_title->text, "The blacksmith's call");
    Input::press(Key::enter); // for something else: nobody can have seen it
    // The key goes down three frames after the popup was asked for. The popup must ignore that
    // press and still be there ten frames after the release; only the press after that counts.
    play.client.frames(1);
    Input::release(Key::enter);
    play.client.frames(10);
    EXPECT_TRUE(popUp.isActive());
    pressKey(Key::enter);
    EXPECT_FALSE(popUp.isActive());
    // The popup has closed at once, but the log moves to quest 2 only with the server's answer,
    // hence the wait.
    EXPECT_TRUE(play.client.until([&] { return log.mainQuestId() == 2; }, 3));
    EXPECT_EQ(play.player.team->getPoint(RewardType::Gold), gold + 100);
    EXPECT_EQ(play.player.theirs().quest.mainQuestId(), 2);
    EXPECT_FALSE(popUp.isActive());
}

TEST_F(QuestPopUpTest, GoesOnWhileThePlayerLooksIntoHisBag) {
    automatic.set(1);
    show();
    play.client.click(play.ui().mainMenuWindow()->tabInventory);
    play.client.frames(3);
    EXPECT_TRUE(popUp.isActive());
    // With the option on the popup asks without a click, and the open bag must not hold that up.
    EXPECT_TRUE(play.client.until([&] { return asked() == 1; }, 3));
    EXPECT_TRUE(WindowManager::isOpened<CharacterWindow>());
}

// Both the reward's behaviour and the popup's place in the queue last until the player has answered.
TEST_F(QuestPopUpTest, ComesOnceForAHeroWhoWaits) {
    QuestData row; // takes place anywhere
    log.quests[0] = questOf(row, 1, QuestCategory::NpcQuest, {QuestTaskType::Reward});
    *log.quests[0] = QuestInfo(*log.quests[0], 1);
    // The client's log was changed by hand, so the server gets the same one before the hero
    // travels.
    play.player.theirs().quest = log;
    play.travel("Village");
    quests.activateQuest(log.quests[0], false);
    EXPECT_TRUE(play.client.until([&] { return popUp.isActive(); }, 60));
    bool hasNext = false;
    // The dialog has to queue behind the popup, so hasNext tells whether the popup's turn is over.
    play.ui().playDialog(
        {"unknown"}, [&] { hasNext = true; }, true);
    // Zero serves as a mark here: another showing would set a new time, so a zero after 60 frames
    // proves that there was none.
    popUp.nextTime = 0;
    play.client.frames(60);
    EXPECT_EQ(popUp.nextTime, 0) << "it was shown again";
    EXPECT_TRUE(popUp.isActive() && !hasNext);
    // Closing by hand ends both things at once: the queue moves on to the dialog, and the quest is
    // no longer the active one.
    play.client.click(popUp.Btn_Close);
    play.client.frames(60);
    EXPECT_TRUE(hasNext);
    EXPECT_FALSE(popUp.isActive() || quests.activeQuest()) << "the player does not want it now";
}

TEST_F(QuestPopUpTest, ARefusedRewardCanBeAskedForAgain) {
    automatic.set(1);
    play.game.server.wire.answer<NetMsg::ReceiveQuestReward>(
        [](const NetMsg::ReceiveQuestReward& ask) { return refusal(&ask, "quest.notavailable"); });
    show();
    EXPECT_TRUE(play.client.until([&] { return asked() == 1; }, 3)) << "by itself";
    play.client.frames(10);
    // The request had marked the quest as completed; the refusal must undo that, or the reward
    // could not be asked for again.
    EXPECT_FALSE(log.quests[0]->completed());
    MessageWindow::CloseWnd();
    show();
    // The option is still on, and 150 frames would be time for two or three tries, as the test of
    // the closed chapter shows. A count that stays at 1 means that a refusal ends the automatic
    // asking for this quest.
    play.client.frames(150);
    EXPECT_EQ(asked(), 1u) << "not again and again";
    // A click is the player's own wish and is sent in spite of the earlier refusal.
    play.client.click(popUp.Btn_Receive);
    play.client.frames(5);
    EXPECT_EQ(asked(), 2u);
}

TEST_F(QuestPopUpTest, ALostAnswerLeavesTheRewardToThePlayer) {
    using Ask = NetMsg::ReceiveQuestReward;
    // A null answer stands for one that never arrives.
    play.game.server.wire.answer<Ask>([](const Ask&) { return nullptr; });
    show();
    play.client.click(popUp.Btn_Receive);
    // Long enough for the client to stop waiting and take the completed mark back.
    play.client.frames(30 * 11);
    // An empty handler gives the server its own answer again, so the second request can succeed.
    play.game.server.wire.answer<Ask>({});
    EXPECT_FALSE(log.quests[0]->completed());
    show();
    play.client.click(popUp.Btn_Receive);
    EXPECT_TRUE(play.client.until([&] { return log.mainQuestId() == 2; }, 3));
}

// Until the answer comes the quest is only taken as done.
TEST_F(QuestPopUpTest, AKillForAnotherQuestMeanwhileDoesNotStopTheHero) {
    for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) each->AddQuest(101, 0, 0);
    quests.activateQuest(log.findQuest(1), false);
    show();
    // Called directly and with no frame after it, so the kill below happens while the answer is
    // still on its way.
    popUp.OnReceive();
    Deed{AchievementTaskType::KillMonster, "Wolf"}.tell(play.player.there());
    EXPECT_TRUE(play.client.until([&] { return log.mainQuestId() == 2; }, 3));
    // The kill counts for quest 101, and the hero still goes on to quest 2 once the answer is
    // there.
    EXPECT_EQ(log.findQuest(101)->cur, 1);
    EXPECT_EQ(quests.activeQuest(), log.mainQuest());
}

// When the answer comes the popup may show another quest.
TEST_F(QuestPopUpTest, AnAnswerIsAboutTheQuestThatWasSent) {
    play.game.server.wire.answer<NetMsg::ReceiveQuestReward>(
        [](const NetMsg::ReceiveQuestReward& ask) { return refusal(&ask, "quest.notavailable"); });
    // Only the client needs this quest: the popup shows it, but nothing about it is sent. Its
    // count of 4 would betray a refusal applied to the wrong quest.
    log.AddQuest(101, 0, 4);
    // Held by pointer, since the popup will have turned to the other quest by the time the refusal
    // comes.
    const auto sent = log.findQuest(1), other = log.findQuest(101);
    show();
    popUp.OnReceive();
    EXPECT_TRUE(sent->completed());
    popUp.Show(other, Kind::DailyQuestDrop);
    EXPECT_TRUE(play.client.until([&] { return !sent->completed(); }, 3));
    EXPECT_EQ(other->cur, 4);
}

TEST_F(QuestPopUpTest, AQuestThatIsNoMoreKeepsNobodyWaiting) {
    // This quest is not in the log. Its popup cannot be shown, and must hand on its turn in the
    // queue instead of blocking the dialog behind it.
    const auto gone = std::make_shared<QuestInfo>();
    gone->questId = 9999;
    bool hasNext = false;
    play.ui().showQuestPopUp(gone, Kind::ReceiveReward);
    play.ui().playDialog(
        {"unknown"}, [&] { hasNext = true; }, true);
    play.client.frames(10);
    EXPECT_TRUE(hasNext);
    EXPECT_FALSE(popUp.isActive());
}

TEST_F(QuestPopUpTest, TakesRewardsByItselfAfterAMoment) {
    // The option is switched on while another kind of popup is shown, to see that it acts on
    // rewards alone.
    show(Kind::DailyQuestDrop);
    // Set loudly, the toggle also passes its state on to the option, which the next line reads.
    popUp.Btn_mainQuestAutoProgress->setLoudly(true);
    EXPECT_EQ(automatic.get(), 1);
    play.client.frames(90);
    EXPECT_TRUE(popUp.isActive()) << "only a reward";
    popUp.Close(0);
    show();
    EXPECT_TRUE(popUp.Btn_mainQuestAutoProgress->isOn());
    // show() has run 3 frames already, so the popup is still open at 53 and must be gone at 68.
    play.client.frames(50);
    EXPECT_TRUE(popUp.isActive());
    play.client.frames(15);
    EXPECT_FALSE(popUp.isActive());
}

// The popup waits before it tries again what could not be sent.
TEST_F(QuestPopUpTest, DoesNotTryAClosedChapterInEachFrame) {
    // Nothing is handed over: making an object of this type is enough for its lockCheck to be
    // asked. It locks whatever it is asked about but counts just the questions about the main
    // quest, the bool adding 0 or 1.
    struct Operators : ContentLocks {
        int asked = 0;
        LockType lockCheck(ContentLockType type, const std::string&) override {
            asked += type == ContentLockType::MainQuest;
            return LockType::Lock;
        }
    };
    automatic.set(1);
    show();
    // Made after show(), so that the popup opens while the chapter is still free.
    Operators operators;
    // One try in each frame would give about 150 questions; two or three show that there is a
    // pause between them.
    play.client.frames(150);
    EXPECT_TRUE(operators.asked == 2 || operators.asked == 3) << operators.asked;
    EXPECT_EQ(asked(), 0u);
}

TEST_F(QuestPopUpTest, NeedsRoomForTheReward) {
    // Only the client's bag is filled, which is enough because the request must not leave the
    // client.
    TeamInfo& mine = *play.player.team;
    automatic.set(1);
    *log.quests[0] = QuestInfo(QuestInfo(*Data::QuestTable()->Get(5)), 1); // it brings a ring
    while (mine.hasEmptyInventory(1)) mine.inventory.addItem(makeItem("WornSword_C"));
    show();
    ASSERT_FALSE(popUp.IsCanGetReward());
    // The click and the popup's own try end differently: the click brings just a hint, while the
    // own try also switches the option off and says so.
    play.client.click(popUp.Btn_Receive);
    EXPECT_EQ(toast(), "Make room in your bag for the reward first.");
    EXPECT_TRUE(play.client.until([&] { return automatic.get() == 0; }, 3));
    EXPECT_EQ(toast(), "Your quests no longer go on by themselves: there is no room for the reward.");
    EXPECT_FALSE(popUp.Btn_mainQuestAutoProgress->isOn());
    EXPECT_TRUE(popUp.isActive() && asked() == 0);
}

TEST_F(QuestPopUpTest, DropsAQuestWhenThePlayerIsSure) {
    askToDrop();
    play.client.click(MessageWindow::GetMessageWindow()->Btn_No);
    play.client.frames(5);
    EXPECT_TRUE(popUp.isActive() && log.findQuest(101));
    play.client.click(popUp.Btn_Drop);
    play.client.frames(1);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(play.client.until([&] { return log.quests.empty(); }, 3));
    EXPECT_FALSE(popUp.isActive());
    EXPECT_TRUE(play.player.theirs().quest.quests.empty());
}

// The player may give the quest up in another window beside the popup.
TEST_F(QuestPopUpTest, GoesWithItsQuest) {
    // The quest is added anew in each round, because the round before has removed it.
    for (const Kind kind : {Kind::ReceiveReward, Kind::DailyQuestDrop}) {
        log.AddQuest(101, 0, 0);
        play.ui().showQuestPopUp(log.findQuest(101), kind);
        play.client.frames(3);
        ASSERT_TRUE(popUp.isActive());
        // Taken from the log without telling the popup, which has to notice by itself within two
        // frames.
        log.removeQuest(101);
        play.client.frames(2);
        EXPECT_FALSE(popUp.isActive());
    }
}

TEST_F(QuestPopUpTest, KeepsAQuestThatIsDoneBeforeTheAnswer) {
    askToDrop();
    // While the message window still waits, the quest moves to its last task on both sides. The
    // yes that follows must then no longer drop it.
    for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) {
        while (!QuestProgress::isLast(*each->quests[0])) ++each->quests[0]->taskIdx;
    }
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    play.client.frames(10);
    EXPECT_TRUE(log.findQuest(101) && play.player.theirs().quest.findQuest(101));
}

TEST_F(QuestPopUpTest, OffersTheNextQuestOfTheDay) {
    // The popup is handed quest 1, yet accepting brings 101: for this kind it finds the next daily
    // quest by itself.
    show(Kind::DailyQuestAccept);
    play.client.click(popUp.Btn_Accept);
    ASSERT_TRUE(play.client.until([&] { return log.findQuest(101) != nullptr; }, 3));
    EXPECT_EQ(quests.activeQuest()->questId, 101);

    using Ask = NetMsg::RefreshDailyQuestList;
    // From here on the server answers with an empty list, so accepting must neither add a quest
    // nor change the active one.
    play.game.server.wire.answer<Ask>([](const Ask& ask) { return std::make_shared<Ask::Result>(&ask); });
    const std::size_t held = log.quests.size();
    show(Kind::DailyQuestAccept);
    play.client.click(popUp.Btn_Accept);
    play.client.frames(10);
    EXPECT_EQ(log.quests.size(), held) << "there is none left";
    EXPECT_EQ(quests.activeQuest()->questId, 101);
}

} // namespace
} // namespace game

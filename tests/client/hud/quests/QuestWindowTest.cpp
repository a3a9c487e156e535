/*
 * Plays the quest book with its tabs, chapters, list and page of details. The tests open it with
 * open(), pick a row with choose() and press the buttons of the details, then compare texts and
 * marks, the logs of client and server and the requests on the wire. Other tests change the quest
 * table, the locks, the running events or the day and see whether the book follows. Special quests
 * need the most steps: an event must open them, the client must have heard of it, and the day's
 * reward closes them again.
 */
#include "client/hud/quests/QuestWindow.h"

#include "client/battle/control/quests/AutoDailyQuest.h"
#include "client/hud/quests/QuestDetailWindow.h"
#include "client/hud/quests/QuestHuntMonsterIcon.h"
#include "client/hud/quests/QuestList.h"
#include "client/hud/quests/QuestListItem_QuestBig.h"
#include "client/hud/quests/QuestPanels.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/AchievementManager.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/time/TimeUtil.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestTable.h"
#include "messages/quests/QuestLog.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/client/TestQuests.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class QuestWindowTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    QuestTotalInfo& log = play.player.team->quest;

    // Without a category the book chooses by itself. Within a test a second call shows the same
    // window again, so references from the first call are still used after it.
    QuestWindow& open(std::any category = {}) {
        QuestWindow& book = *WindowManager::open<QuestWindow>(true, std::move(category));
        play.client.frames(2);
        return book;
    }
    // Joins the tabs into one text with a bar after each, so that a single comparison covers their
    // number, order and names. No tabs give an empty text.
    std::string tabs(const TabMenuGroupWidget& bar) const {
        std::string all;
        for (const auto& each : bar.GetDatas()) all += GUIHelper::RemoveTagOfText(each->getText()) + "|";
        return all;
    }
    // The index is the place in the list of the chosen chapter, counted from 0, and not a quest's
    // id.
    QuestListItem_Quest& row(QuestWindow& book, std::size_t idx) {
        return *book.questList->list->Objs()[idx]->get<QuestListItem>()->questWidget;
    }
    // The details follow the click within two frames; reading them at once could show the quest
    // before.
    void choose(QuestWindow& book, std::size_t idx) {
        play.client.click(row(book, idx).object());
        play.client.frames(2);
    }
};

TEST_F(QuestWindowTest, HasTheQuestsOfScrolls) {
    // Without a scroll the book has no tab for them.
    EXPECT_EQ(tabs(*open().mainTabs).find("Scrolls"), std::string::npos);
    RewardInfo reward;
    reward.questScroll = {std::make_shared<QuestScrollSchema>(play.player.team->Id(), 111)};
    // Two scrolls, so that one is left after the first use and the page stays open.
    reward.questScroll.get()[0]->num = 2;
    // Client and server each keep their own count, so the reward is applied to both.
    play.player.theirs().applyReward(&reward);
    Session::instance()->applyReward(&reward);
    QuestWindow& book = open(QuestCategory::Scroll);
    EXPECT_NE(tabs(*book.mainTabs).find("Scrolls"), std::string::npos);
    EXPECT_TRUE(book.scrolls->isActive() && !book.questList->isActive());
    const auto& card = *book.scrolls->list->getFirst()->get<QuestListItem_QuestBig>();
    play.client.click(card.Btn_Accept);
    EXPECT_TRUE(play.client.until([&] { return log.findQuest(111) != nullptr; }, 3));
    // One of the two scrolls is used up. The card is the same object as before the click and must
    // have renewed its text.
    EXPECT_EQ(card.tmp_count->text, "Scrolls: 1");
    open(QuestCategory::Daily);
    EXPECT_TRUE(!book.scrolls->isActive() && book.questList->isActive());
}

// An empty page of it would lie over the hero who sets out.
TEST_F(QuestWindowTest, ClosesWithTheLastScroll) {
    // A single scroll on both sides: accepting its quest uses it up and leaves the page empty,
    // which must close the book.
    for (TeamInfo* const each : bothSides(play.player)) each->scrollQuest.Add(111, 1);
    const QuestWindow& book = open(QuestCategory::Scroll);
    play.client.click(book.scrolls->list->getFirst()->get<QuestListItem_QuestBig>()->Btn_Accept);
    EXPECT_TRUE(play.client.until([&] { return !book.isActive(); }, 3));
    EXPECT_TRUE(log.findQuest(111));
}

TEST_F(QuestWindowTest, BeginsWhereThePlayerIs) {
    // Quest 6 as the only one held puts the player into chapter 2, where the book has to open.
    log.setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(6))});
    QuestWindow& book = open();
    EXPECT_EQ(tabs(*book.mainTabs), "Story |Daily |Errand |Special |");
    EXPECT_EQ(tabs(*book.chapters), "The meadow|The camp|The mine|The tower|The farm|The Rift|");
    EXPECT_EQ(book.selectedChapter()->chapter->id, 2);
    EXPECT_TRUE(book.detailWindow->empty->active() && !book.detailWindow->root->active());
    choose(book, 1);
    EXPECT_TRUE(row(book, 1).selected->active());
    EXPECT_EQ(book.detailWindow->tmp_title->text, "Smoke over the camp");

    // Another chapter drops the selection, so the details go back to their empty page instead of
    // showing a quest that is not in the list.
    book.chapters->SetSelected(book.chapters->GetDatas()[0]);
    play.client.frames(2);
    EXPECT_TRUE(book.detailWindow->empty->active()) << "it was in the other chapter";
    EXPECT_TRUE(row(book, 0).complete->active() && row(book, 1).complete->active());

    // Reads the mark's own flag, and finds the mark even when it is hidden.
    const auto isMarked = [&] {
        return book.chapters->object()->getInTree<IImageMark>(true)->object()->activeSelf();
    };
    EXPECT_FALSE(isMarked());
    // The book opens at the daily chapter of the field where the hero stands, and that chapter
    // bears the mark.
    open(QuestCategory::Daily);
    EXPECT_EQ(book.selectedChapter()->chapter->fieldId, "WolfMeadow");
    EXPECT_TRUE(isMarked()) << "he is there";
    // Shown again directly, without a category, the book must stay at the one it had.
    book.Show(false);
    book.Show(true);
    EXPECT_EQ(book.selectedCategory(), QuestCategory::Daily) << "as the player has left it";
}

// What is done is told by the quest of the story that is held: there must always be one.
TEST_F(QuestWindowTest, TheStoryStaysDoneAfterItsEnd) {
    constexpr int32_t last = 22;
    for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) {
        each->quests.clear();
        each->AddQuest(last, 0, 0);
    }
    QuestWindow& book = open();
    EXPECT_EQ(book.selectedChapter()->chapter->id, 6);
    // A quest that is done has the complete mark, while icon_clear is lit for one that is held.
    EXPECT_TRUE(row(book, 2).complete->active());
    EXPECT_TRUE(row(book, 3).icon_clear->active()) << "it waits for what is still to come";
    EXPECT_FALSE(ContentsUnlockStore::lockedBy(ContentType::QuestChapter06).present());
}

TEST_F(QuestWindowTest, WhatIsNotOfferedHasNoTab) {
    openSpecialQuests(2, "Feast of the goblins");
    QuestWindow& book = open();
    EXPECT_EQ(tabs(*book.mainTabs), "Story |Daily |Errand |Special |");
    // The tab exists because special quests are open, but chapter 2 has none, so the category has
    // neither chapters nor rows.
    open(QuestCategory::Special);
    EXPECT_EQ(tabs(*book.chapters), "") << "that chapter has no special quests";
    EXPECT_EQ(book.questList->count(), 0);
    SpecialInfoManager::Instance->specialInfoList_Quest.clear();
    // The chosen category has lost its tab, so the book has to fall back to the story.
    open();
    EXPECT_EQ(tabs(*book.mainTabs), "Story |Daily |Errand |");
    EXPECT_EQ(book.selectedCategory(), QuestCategory::Main);

    // In force as soon as it is made. For "1" the answer is Disable, which takes one chapter from
    // the errands and leaves "2|7|"; for "0" it is Lock, which takes away their whole tab.
    struct Operators : ContentLocks {
        std::string closed;
        LockType lockCheck(ContentLockType type, const std::string& subInfo) override {
            if (type != ContentLockType::NpcQuest || subInfo != closed) return LockType::None;
            return closed == "0" ? LockType::Lock : LockType::Disable;
        }
    } operators;
    operators.closed = "1";
    open(QuestCategory::NpcQuest);
    EXPECT_EQ(tabs(*book.chapters), "2|7|");
    operators.closed = "0";
    open();
    EXPECT_EQ(tabs(*book.mainTabs), "Story |Daily |");
    EXPECT_EQ(book.selectedCategory(), QuestCategory::Main);
}

TEST_F(QuestWindowTest, AQuestIsAcceptedAndGivenUp) {
    QuestWindow& book = open(QuestCategory::Daily);
    choose(book, 0);
    const QuestDetailWindow& detail = *book.detailWindow;
    EXPECT_EQ(detail.tmp_desctitle->text, "Place: Wolf Meadow\nFrom level 3\n");
    EXPECT_EQ(detail.monsterGrid->getFirst()->get<QuestHuntMonsterIcon>()->monsterName->text, "Wolf");
    play.client.click(detail.Btn_Accept);
    EXPECT_TRUE(play.client.until([&] { return log.findQuest(101) != nullptr; }, 3));
    play.client.frames(2);
    EXPECT_TRUE(play.player.theirs().quest.findQuest(101));
    // The row shows two things here: that the quest is held and that the hero is at work on it.
    EXPECT_TRUE(row(book, 0).icon_clear->active() && row(book, 0).activated->selected());
    EXPECT_FALSE(detail.Btn_Accept->object()->active());

    // As with the popup, dropping goes through a message window, which needs a frame to appear.
    play.client.click(detail.Btn_Drop);
    play.client.frames(1);
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_TRUE(play.client.until([&] { return !log.findQuest(101); }, 3));
    EXPECT_FALSE(play.player.theirs().quest.findQuest(101));
}

TEST_F(QuestWindowTest, SaysForWhomAQuestIs) {
    // The server judges the level as well, so both sides are raised to 16, one above the limit set
    // below.
    for (TeamInfo* const each : bothSides(play.player)) each->team.level = 16;
    QuestData& quest = changeable(*Data::QuestTable()->Get(101));
    // Puts in the new limit and keeps the old one. The table is shared, so the last line of the
    // test must put it back.
    const int32_t highest = std::exchange(quest.levelMax, 15);
    QuestWindow& book = open(QuestCategory::Daily);
    choose(book, 0);
    play.client.click(book.detailWindow->Btn_Accept);
    // The request does go out, and the reason comes with the server's refusal, hence the wait.
    play.client.wait(0.5f);
    EXPECT_EQ(toast(), "Your level is too high for that quest.");
    AutoDailyQuest::StartDailyQuestAuto(1);
    play.client.wait(0.5f);
    // The one request is that of the click. The automatic start must not send the refused quest
    // again.
    EXPECT_EQ(play.game.server.wire.all<NetMsg::AcceptQuest>().size(), 1u) << "he knows now";
    quest.levelMax = highest;
}

// Not only once in a life.
TEST_F(QuestWindowTest, DailyQuestsAreThereEachDay) {
    constexpr int32_t hunt = 101, errand = 131;
    AchievementManager::init();
    for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) {
        // Both quests count as done on both sides, but only the daily one may come back with the
        // new day.
        for (const int32_t done : {hunt, errand}) each->AddCompleted(done);
    }
    QuestWindow& book = open(QuestCategory::Daily);
    choose(book, 0);
    EXPECT_TRUE(book.detailWindow->Btn_Cleared->object()->active());
    skipDays(1);
    play.client.frames(30);
    // The book has stayed open over the change of day, and the same page must now offer the quest
    // again, without a new choice.
    play.client.click(book.detailWindow->Btn_Accept);
    play.client.frames(10);
    EXPECT_TRUE(log.findQuest(hunt) && play.player.theirs().quest.findQuest(hunt));
    // The errand is still recorded as done: the new day clears just what is daily.
    EXPECT_TRUE(log.completeds.contains(errand));
}

TEST_F(QuestWindowTest, SaysWhyAQuestCannotBeAccepted) {
    // Declared outside the loop, since the quests in the log refer to these rows, and their number
    // is the largest that a case needs.
    QuestData others[3];
    struct {
        QuestCategory category;
        int daily, level;
        // Three daily quests are the limit, and the words differ with the kind of quest that is
        // asked for. The last case has two, so there is room, and level 1 against the needed 3 is
        // what stops it.
        const char* why;
    } const cases[] = {
        {QuestCategory::Daily, 3, 10, "You can work on three daily quests at a time."},
        {QuestCategory::NpcQuest, 3, 10, "Finish one of your three daily quests first."},
        {QuestCategory::Daily, 2, 1, "That quest needs level 3."},
    };
    for (const auto& each : cases) {
        log.quests.clear();
        for (int i = 0; i < each.daily; ++i) {
            log.quests.push_back(questOf(others[i], 9001 + i, QuestCategory::Daily, {QuestTaskType::Reward}));
        }
        // Only the client's level and log are changed, because the client has to refuse before
        // anything is sent.
        play.player.team->team.level = each.level;
        QuestWindow& book = open(each.category);
        choose(book, 0);
        play.client.click(book.detailWindow->Btn_Accept);
        EXPECT_EQ(toast(), each.why);
    }
    EXPECT_TRUE(play.game.server.wire.all<NetMsg::AcceptQuest>().empty());
}

// Only the first quest of a chapter is taken on by hand, once a day.
TEST_F(QuestWindowTest, SpecialQuestsFollowEachOther) {
    QuestWindow& book = open();
    QuestDetailWindow& detail = *book.detailWindow;
    QuestData second;
    questOf(second, 9002, QuestCategory::Special, {QuestTaskType::Reward});
    play.client.texts.set("questnames", "9002", "The second one");
    play.client.texts.set("questnames", "9002-0", "Its task");
    // The details take the row directly, so this quest need not be in the table.
    detail.Set(&second);
    EXPECT_FALSE(detail.btns->active());
    EXPECT_EQ(detail.tmp_desc->text, "\nIts task\n");
    // Once it is held, it can be given up, but still not accepted by hand.
    log.quests.push_back(std::make_shared<QuestInfo>(second));
    detail.Set(&second);
    EXPECT_TRUE(detail.Btn_Drop->object()->active() && !detail.Btn_Accept->object()->active());

    openSpecialQuests(1, "Feast", 77);
    const auto record = std::make_shared<EventDataSchema>(0, 77, 0);
    // The event's record says that today's reward has been received. That outweighs the quest
    // still in the log: the page shows it as cleared and no longer offers to drop it.
    record->day = record->rewardedDay = TimeUtil::getGameDay();
    play.player.team->teamEvents.push_back(record);
    detail.Set(&second);
    EXPECT_TRUE(detail.Btn_Cleared->object()->active() && !detail.Btn_Drop->object()->active());
    // Changes the record that the team holds, through the shared pointer. The reward is now
    // yesterday's, while the day itself is still today.
    --record->rewardedDay;
    EXPECT_FALSE(QuestWindow::isCleared(second)) << "only today's reward counts";
}

// An event opens them, as long as it runs.
TEST_F(QuestWindowTest, SpecialQuestsAreThereOnceADay) {
    openSpecialQuests(0, "");
    SpecialInfoManager::Instance->reqSpecialInfoList();
    // The client learns from the server which special quests are open; before that the book would
    // have no row to choose.
    ASSERT_TRUE(play.client.soon([] { return SpecialInfoManager::getSpecialQuest(1) != nullptr; }));
    QuestWindow& book = open(QuestCategory::Special);
    choose(book, 0);
    EXPECT_EQ(book.detailWindow->tmp_title->text, "The howling night");
    play.client.click(book.detailWindow->Btn_Accept);
    ASSERT_TRUE(play.client.soon([&] { return log.findQuest(121) != nullptr; }));

    const auto anyWolf = [](const QuestInfo& quest, const QuestTask&) { return quest.questId == 121; };
    // Ten kills, one for each call, and the filter counts them for quest 121 alone.
    for (int i = 0; i < 10; ++i) play.player.there().progress(QuestTaskType::HuntMonster, anyWolf);
    NetMsg::ReceiveQuestReward reward;
    reward.questId = 121;
    // Asked directly and not through the popup, as only the outcome matters here.
    play.player.ask(reward);
    const QuestData& quest = *Data::QuestTable()->Get(121);
    EXPECT_TRUE(play.client.soon([&] { return SpecialInfoManager::isClearedQuest(quest); }));
    NetMsg::AcceptQuest again;
    again.questId = 121;
    // The server refuses a second time on the same day by itself, whatever the client would offer.
    EXPECT_EQ(play.player.refused(again), "quest.notavailable");
}

// A chapter of them ends with its last quest, and does not begin again when he gives that up.
TEST_F(QuestWindowTest, SpecialQuestsOfAChapterAreOneForTheDay) {
    auto& table = changeable(*Data::QuestTable());
    const QuestData& first = *table.Get(121);
    QuestData& last = addRow(table, 122);
    last.category = QuestCategory::Special;
    last.chapter = first.chapter;
    // Makes the new quest follow the first, so the reward of the first one brings it.
    last.preQuest = first.id;
    last.tasks.resize(1);
    last.tasks[0].type = QuestTaskType::Reward;
    last.tasks[0].reqValue = 1;
    // Run again once the row is complete, so that what the table works out after loading takes in
    // the new quest.
    table.OnPostLoadData(true);
    play.client.texts.set("questnames", "122", "The last night");
    SpecialInfoManager::Instance->reqSpecialInfoList();
    ASSERT_TRUE(play.client.soon([] { return SpecialInfoManager::getSpecialQuest(1) != nullptr; }));

    NetMsg::AcceptQuest accept;
    accept.questId = first.id;
    play.player.ask(accept);
    const auto all = [](const QuestInfo&, const QuestTask&) { return true; };
    play.player.there().progress(QuestTaskType::HuntMonster, all, 10);
    NetMsg::ReceiveQuestReward reward;
    reward.questId = first.id;
    play.player.ask(reward);
    // Nobody has accepted this quest: it came with the reward of the one before.
    ASSERT_TRUE(play.client.soon([&] { return log.findQuest(last.id) != nullptr; }));
    play.client.wait(0.2f);
    EXPECT_TRUE(QuestWindow::isCleared(first));
    EXPECT_FALSE(QuestWindow::isCleared(last)) << "he has only begun it";

    NetMsg::DropQuest drop;
    drop.questId = last.id;
    play.player.ask(drop);
    // Giving up the last quest must not open the chapter again, neither in the book nor on the
    // server, which refuses the first quest below.
    EXPECT_TRUE(play.client.soon([&] { return QuestWindow::isCleared(first); }));
    EXPECT_EQ(play.player.refused(accept), "quest.notavailable");
}

// Who stays where he is hears that another run of the event has begun.
TEST_F(QuestWindowTest, SpecialQuestsFollowTheirEvent) {
    openSpecialQuests(0, "");
    SpecialInfoManager::Instance->reqSpecialInfoList();
    // Compares the run that the client knows with the one that the server has open now, by the id
    // of the event.
    const auto isOfNow = [&] {
        const auto* const opened = SpecialInfoManager::getSpecialQuest(1);
        const auto event = LiveEvents::findOpening(play.player.there(), AchievementTaskType::SpecialQuest, 1);
        return opened && opened->eventId == event->eventId;
    };
    ASSERT_TRUE(play.client.soon(isOfNow));
    skipDays(7);
    // Right after the leap the client still holds the old run. It must then learn of the new one
    // without the test asking for the list again.
    EXPECT_FALSE(isOfNow());
    EXPECT_TRUE(play.client.soon(isOfNow));
}

TEST_F(QuestWindowTest, HearsHowQuestsGoOn) {
    QuestWindow& book = open();
    // Changed behind the book's back: with no notice it goes on showing 0%.
    log.quests[0]->taskIdx = 1;
    play.client.frames(2);
    EXPECT_EQ(row(book, 0).progress->labelText->text, "0%");
    // The server's notice makes the book read the log again, where task index 1 gives 50%.
    play.player.there().push(NetMsg::UpdateQuestNotify());
    EXPECT_TRUE(play.client.until([&] { return row(book, 0).progress->labelText->text == "50%"; }, 3));
}

TEST_F(QuestWindowTest, GameMastersMoveTheStory) {
    QuestWindow& book = open();
    choose(book, 1);
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) play.client.click(book.detailWindow->tmp_title);
    };
    Session::SetManager(false);
    // Taps of an ordinary player must not count, nor be saved up: after them a game master still
    // needs three of his own.
    tap(3);
    Session::SetManager(true);
    tap(2);
    play.client.frames(2);
    EXPECT_TRUE(play.game.server.wire.all<NetMsg::CheatQuest>().empty());
    tap(1);
    // The flag is static, so it is cleared before the assertion that could end the test early.
    Session::SetManager(false);
    play.client.frames(5);
    const auto asked = play.game.server.wire.all<NetMsg::CheatQuest>();
    ASSERT_EQ(asked.size(), 1u);
    // The second row of the first chapter is quest 2, and its id goes with the command.
    EXPECT_EQ(asked[0]->args.get(), (std::vector<std::string>{"setmain", "2"}));
}

} // namespace
} // namespace game

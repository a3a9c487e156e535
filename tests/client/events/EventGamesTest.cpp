// The little games of events, as players play them.
#include <gmock/gmock.h>

#include <algorithm>

#include "client/app/modules/ModuleManager.h"
#include "client/events/boardgame/ZozeZizaraEventWindow.h"
#include "client/events/buttons/MainUIEventButtonGrid.h"
#include "client/events/buttons/WithEventButton.h"
#include "client/events/cards/RandomPickWindow.h"
#include "client/events/hands/RSPWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/events/RandomPickTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "messages/events/EventNotices.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"
#include "records/team/items/MaterialSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/BothSides.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

// Sets up a village, a player and the running events for the games below. Client and server live
// in one process with a team each, so a test can change or read both directly. What it changes by
// hand it has to change on both sides, else the comparisons in has() and gold() fail.
class LittleGames : public testing::Test {
protected:
    PlayedField play{"Village", "Crusader", 12};

    LittleGames() {
        // The order counts: the manager has to exist before the server pushes its events, and
        // Instance is used below without a wait in between. The half second afterwards lets the
        // news arrive and the buttons appear.
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventGameManager>());
        LiveEvents::begin(play.player.there());
        play.player.there().pushWaiting();
        EventGameManager::Instance->OnBattleStageInit({});
        wait(0.5f);
        // A round sum on both sides, from which the tests reckon stakes and prizes.
        for (TeamInfo* const team : bothSides(play.player)) team->team.gold = 100'000;
    }

    void wait(float seconds = 0.3f) { play.client.wait(seconds); }
    // Runs the client until the condition holds and tells whether it did before the limit. Use it
    // where dice, reels or answers take a time that is not fixed.
    bool soon(const std::function<bool()>& condition) { return play.client.until(condition, 60); }
    // Fails on a control that is missing or hidden, and lets 0.1 seconds pass afterwards. Tests
    // that need the moment before the server's answer call play.client.click instead, which is not
    // followed by this wait.
    void tap(Component* control) {
        ASSERT_TRUE(control && control->object()->active());
        play.client.click(control);
        wait(0.1f);
    }
    // Adds straight to both inventories, without a message.
    void give(const char* item, int32_t count) {
        for (TeamInfo* const team : bothSides(play.player))
            team->inventory.addMaterial(itemNumber(item), count);
    }
    // Also compares client and server, so some tests call it, like gold(), for that check alone
    // and drop the result.
    int32_t has(const char* item) {
        const auto type = itemNumber(item);
        const int32_t count = play.player.team->inventory.countMaterial(type);
        EXPECT_EQ(count, play.player.theirs().inventory.countMaterial(type)) << item;
        return count;
    }
    int64_t gold() const {
        EXPECT_EQ(play.player.team->team.gold, play.player.theirs().team.gold);
        return play.player.team->team.gold;
    }

    // Hidden buttons are searched too, so that a test can ask whether the button of an event that
    // is over has gone. Null when there is none of this type, on which tap() fails.
    MainUIEventButton* button(EventDataType type) {
        const SceneObject& grid = *play.ui().mainMenuWindow()->eventButtons.object();
        for (MainUIEventButton* const each : grid.allInTree<MainUIEventButton>(true)) {
            if (each->eventType == type) return each;
        }
        return nullptr;
    }
    // Zero when no such event runs, and the first one's id when several do. The client's list
    // decides, not the server's.
    uint64_t eventId(EventDataType type) {
        const auto events = EventGameManager::Instance->FindActivatedEventInfoList(type);
        return events.empty() ? 0 : events->front()->eventId;
    }
    std::shared_ptr<EventDataInfo> theirEvent(EventDataType type) {
        return LiveEvents::find(play.player.there(), eventId(type));
    }
    // Goes the player's way through the main menu, so the button must be on show. Tests keep the
    // returned reference while they close and open the window again, which relies on the window
    // being kept and used again.
    template <class Window>
    Window& open(EventDataType type) {
        tap(button(type));
        return *WindowManager::get<Window>(true);
    }
};

TEST_F(LittleGames, AreMissedWhereNoButtonOpensThem) {
    // A handler for an event of no type, for which the table of buttons has no line.
    struct : WithEventButton<EventDataHandlerBase> {
        void OpenUI() override {}
    } lost;
    const auto event = std::make_shared<EventDataInfo>();
    // An hour ahead, so that the event is not over while the test looks for its button.
    event->endTime = TimeUtil::GetCurrentUSec() + 3600;
    const LogCapture log(Logger::levelWarning);
    lost.Init(event, TimeUtil::GetCurrentUSec());
    wait();
    // Exactly once, although several frames pass in the wait: a search repeated in each frame must
    // not fill the log.
    EXPECT_THAT(log.lines(),
                testing::Contains("MainUIEventButtonGrid.txt has no button for None, subType 0").Times(1));
}

// --- The journey ---

class BoardGame : public LittleGames {
protected:
    static constexpr auto kind = EventDataType::EventGame_ZozeZizara;

    std::shared_ptr<EventGameHandlerZozeZizara> game() {
        return EventGameManager::Instance->FindEventGame<EventGameHandlerZozeZizara>(eventId(kind));
    }
    // A progress object works on the row that it was made from. That is why the tests can loop
    // over copies of both sides' progress and still change the game itself. The event has to be
    // running, as both pointers are followed unchecked.
    BoardGameProgress theirs() {
        const auto event = theirEvent(kind);
        return {*event, *LiveEvents::rowOf(play.player.there(), *event)};
    }
    // Looked up at each call, because the widget is taken away when the event ends. Call it only
    // while there is a board.
    ZozeZizaraEventWidget& board(const ZozeZizaraEventWindow& window) {
        return *window.widgetParent->getInTree<ZozeZizaraEventWidget>();
    }
    // Throws the dice, which roll when the server has answered.
    void roll(const ZozeZizaraEventWindow& window) {
        tap(board(window).btnDiceButton);
        ASSERT_TRUE(soon([&] { return board(window).IsMoveProcess(); }));
    }
};

TEST_F(BoardGame, IsPlayedForALap) {
    // Twelve spaces ahead on both sides shorten the lap. Moving one side alone would part the
    // positions that are compared after each roll.
    for (BoardGameProgress each : {game()->progress(), theirs()}) each.HandleMoveCount(12);
    auto& window = open<ZozeZizaraEventWindow>(kind);
    ASSERT_TRUE(window.isOpened());
    const int64_t before = gold();
    int32_t rolls = 0;
    while (!window.rewardResultObj->active()) {
        // Ends the test if the piece does not come round, instead of rolling without end.
        ASSERT_LT(rolls, 20);
        EXPECT_TRUE(board(window).resultEffect && !board(window).IsMoveProcess());
        roll(window);
        EXPECT_FALSE(window.Close()) << "the piece moves";
        ++rolls;
        // The first five cost gold, the others what goblins lose.
        if (rolls == 5) {
            // Given only now, so that the first five rolls cannot be paid with ears.
            give("GoblinEar", 20);
        }
        // Either one ends the wait, since the reward panel may open while the move still counts as
        // under way.
        ASSERT_TRUE(soon([&] { return !board(window).IsMoveProcess() || window.rewardResultObj->active(); }));
        EXPECT_EQ(game()->progress().GetCurrentPosition(), theirs().GetCurrentPosition());
        if (MessageWindow* const question = MessageWindow::GetActiveMessageWindow()) tap(question->Btn_Yes);
    }
    // Gold is taken for five rolls at most: seven rolls cost 100 * 5 = 500.
    EXPECT_EQ(gold(), before - 100 * std::min(rolls, 5));
    EXPECT_EQ(theirs().GetCurrentPlayCount(), rolls);
    EXPECT_FALSE(window.Close()) << "his reward waits";
    // Taking the reward ends the move. Until then the window refuses to close and the server stays
    // in its reward phase.
    tap(window.rewardReceiveButton);
    ASSERT_TRUE(soon([&] { return !board(window).IsMoveProcess(); }));
    EXPECT_FALSE(window.rewardResultObj->active());
    EXPECT_FALSE(theirs().GetIsRewardPhase());
    EXPECT_EQ(game()->progress().GetCurrentPosition(), theirs().GetCurrentPosition());
    // What the reward was is left to chance, so these two calls only check that both sides booked
    // the same.
    gold();
    has("FortuneTicket");
}

// Whatever takes the player from the window: the roll counts, and the game goes on.
TEST_F(BoardGame, GoesOnAfterAnInterruptedRoll) {
    auto& window = open<ZozeZizaraEventWindow>(kind);
    for (const float moment : {0.0f, 0.2f, 2.5f}) { // before the answer, with the dice, with the piece
        // Not tap(), whose own wait would let the answer come before the first of the three
        // moments.
        play.client.click(board(window).btnDiceButton);
        wait(moment);
        // Naming the base class skips the window's own Close(), which refuses while the piece
        // moves.
        window.WidgetWindow::Close(); // nobody asks whether he likes it
        wait(1);
        EXPECT_EQ(game()->progress().GetCurrentPosition(), theirs().GetCurrentPosition()) << moment;
        open<ZozeZizaraEventWindow>(kind);
        EXPECT_FALSE(board(window).IsMoveProcess()) << moment;
        const auto place = static_cast<std::size_t>(theirs().GetCurrentPosition());
        // The piece has to stand where the server has it at once after opening, not where the
        // broken-off animation left it.
        EXPECT_EQ(board(window).meeple->localPosition(),
                  board(window).board->boardSpaceList[place]->object()->localPosition());
    }
    EXPECT_EQ(theirs().GetCurrentPlayCount(), 3);
}

// He throws again at once when a late answer comes, which does not count. The window does not close while the
// piece moves.
TEST_F(BoardGame, LetsHimGoAfterALateAnswer) {
    auto& window = open<ZozeZizaraEventWindow>(kind);
    play.game.server.wire.lag = 180; // frames
    play.client.click(board(window).btnDiceButton);
    wait(5.2f);
    window.WidgetWindow::Close();
    open<ZozeZizaraEventWindow>(kind);
    // Read while the answer is still on its way. The delay of 180 frames has to outlast the wait
    // above, or the count would have changed already and the next line would wait in vain.
    const int32_t before = game()->progress().GetCurrentPlayCount();
    ASSERT_TRUE(soon([&] { return game()->progress().GetCurrentPlayCount() != before; }));
    // The free function has to be named with its namespace, as the fixture's own tap() hides it.
    // No wait comes before it, so that the throw falls right behind the late answer.
    game::tap(board(window).btnDiceButton);
    EXPECT_EQ(toast(), "The answer has come only now. See what became of it before you go on.");
    wait(10);
    // The delayed roll counts, the hasty one after it does not.
    EXPECT_EQ(theirs().GetCurrentPlayCount(), 1);
    EXPECT_TRUE(window.Close());
    Input::movePointer({}); // else the next test begins there
}

TEST_F(BoardGame, TakesItsPriceFromAllStacks) {
    // Seven rolls are past the five for gold, so the next one costs ears.
    for (BoardGameProgress each : {game()->progress(), theirs()}) each.SaveCurrentPlayCount(7);
    const auto ear = itemNumber("GoblinEar");
    for (TeamInfo* const team : bothSides(play.player)) {
        // Three stacks of one, so that no single stack can pay the price of 2. Two of them have to
        // be used up, which leaves 1.
        for (int32_t i = 0; i < 3; ++i)
            team->inventory.craftMaterials.push_back(std::make_shared<MaterialSchema>(team->Id(), ear, 1));
    }
    auto& window = open<ZozeZizaraEventWindow>(kind);
    roll(window); // 2
    EXPECT_TRUE(soon([&] { return !board(window).IsMoveProcess(); }));
    EXPECT_EQ(theirs().GetCurrentPlayCount(), 8);
    EXPECT_EQ(has("GoblinEar"), 1);
    // One ear does not pay for the next roll, so the count stays at 8.
    tap(board(window).btnDiceButton); // he has too few
    EXPECT_EQ(theirs().GetCurrentPlayCount(), 8);
}

TEST_F(BoardGame, AsksBeforeItTakesAnotherPrice) {
    // The next roll is the fifth and the last for gold. The one after it asks for ears, which is
    // when the question comes.
    for (BoardGameProgress each : {game()->progress(), theirs()}) each.SaveCurrentPlayCount(4);
    give("GoblinEar", 5);
    auto& window = open<ZozeZizaraEventWindow>(kind);
    roll(window);
    EXPECT_TRUE(soon([&] { return !board(window).IsMoveProcess(); }));
    // Refusing comes first: it must neither roll nor take anything, and the next tap has to ask
    // again.
    for (const bool agrees : {false, true}) {
        tap(board(window).btnDiceButton);
        auto* const question = MessageWindow::GetActiveMessageWindow();
        ASSERT_TRUE(question);
        tap(agrees ? question->Btn_Yes : question->Btn_No);
        EXPECT_EQ(board(window).IsMoveProcess(), agrees);
    }
    // Only the roll that was agreed to is paid: 5 - 2 = 3.
    EXPECT_EQ(has("GoblinEar"), 3);
}

TEST_F(BoardGame, AsksAnewWhenTheDayEndsWithItsPrice) {
    for (BoardGameProgress each : {game()->progress(), theirs()}) each.SaveCurrentPlayCount(4);
    give("GoblinEar", 5);
    auto& window = open<ZozeZizaraEventWindow>(kind);
    roll(window);
    EXPECT_TRUE(soon([&] { return !board(window).IsMoveProcess(); }));
    tap(board(window).btnDiceButton);
    const std::string question = messageText();
    // A new day sets the count to zero while the question about ears is still open. The next roll
    // costs gold again, so the question no longer fits.
    for (BoardGameProgress each : {game()->progress(), theirs()}) each.SaveCurrentPlayCount(0);
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    // The Yes was given to the old price. It must not roll, but bring a second question with the
    // new price, and only the Yes to that one counts.
    ASSERT_TRUE(MessageWindow::GetActiveMessageWindow());
    EXPECT_NE(messageText(), question);
    EXPECT_EQ(theirs().GetCurrentPlayCount(), 0);
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    EXPECT_TRUE(soon([&] { return theirs().GetCurrentPlayCount() == 1; }));
}

TEST_F(BoardGame, ClearsTheBoardWhenTheEventIsOver) {
    auto& window = open<ZozeZizaraEventWindow>(kind);
    EXPECT_FALSE(window.noEventMsg->object()->active());
    tap(board(window).btnDiceButton);
    // An empty list tells the client that no event game is running any more.
    play.player.there().push(NetMsg::EventGameList());
    wait(1);
    EXPECT_FALSE(window.noEventMsg->object()->active()) << "the piece still moves";
    // The board is cleared only when the piece has come to rest. From here on board() has nothing
    // to find.
    EXPECT_TRUE(soon([&] { return window.noEventMsg->object()->active(); }));
    EXPECT_FALSE(window.widgetParent->getInTree<ZozeZizaraEventWidget>());
    EXPECT_TRUE(window.Close());
    wait(0.1f);
    EXPECT_FALSE(button(kind)->object()->active());
}

// --- The cards ---

class CardGame : public LittleGames {
protected:
    static constexpr auto kind = EventDataType::EventGame_RandomPick;

    // Pays for a game, and draws the first card.
    RandomPickPlayWidget& draw(RandomPickWindow& window) {
        tap(window.startWidget->GoToPlayBtn);
        wait(0.5f);
        RandomPickPlayWidget& table = *window.playWidget;
        // Only cards on show. ASSERT macros need a function that returns nothing, so an empty
        // table is reported here and the tap left out.
        const auto cards = table.object()->allInTree<RandomCard>(false);
        EXPECT_FALSE(cards.empty());
        if (!cards.empty()) tap(cards.front());
        // The accept button shows when the card has been turned and the win is settled.
        EXPECT_TRUE(soon([&] { return table.acceptBtn->object()->active(); }));
        return table;
    }
    // How many of the things on the cards he has, on both sides.
    int32_t prizes() {
        int32_t sum = 0;
        // Sums the server's count for each reward, which takes every reward to be of a type of its
        // own: a type listed twice would be counted twice.
        for (const auto& unit : *theirEvent(kind)->rewards) {
            const auto type = parse<int32_t>(*unit->rewardItem->id);
            sum += play.player.theirs().inventory.countMaterial(type);
            EXPECT_EQ(play.player.theirs().inventory.countMaterial(type),
                      play.player.team->inventory.countMaterial(type));
        }
        return sum;
    }
};

TEST_F(CardGame, GivesTheCardThatHeDraws) {
    give("FortuneTicket", 1);
    const int32_t before = prizes();
    auto& window = open<RandomPickWindow>(kind);
    const RandomPickPlayWidget& table = draw(window);
    // The ticket is spent when the game starts, not when the prize is taken.
    EXPECT_EQ(has("FortuneTicket"), 0);
    tap(table.acceptBtn);
    wait(0.5f);
    auto* const reward = WindowManager::get<SimpleRewardWindow>(false);
    ASSERT_TRUE(reward && reward->isActive());
    // The key has to stay down while frames pass, or the window might not see it.
    Input::press(Key::escape); // as good as its button
    wait(0.1f);
    Input::release(Key::escape);
    wait(0.1f);
    EXPECT_FALSE(reward->isActive());
    EXPECT_EQ(prizes(), before + 1);
    EXPECT_EQ(window.selectedWidget(), RandomPickWindow::SelectedWidget::StartWidget);
    // With no ticket left the start page has to stay, as it did not when the first game began.
    tap(window.startWidget->GoToPlayBtn); // without a ticket
    EXPECT_EQ(window.selectedWidget(), RandomPickWindow::SelectedWidget::StartWidget);
}

// The player either finds his card among the others, and has twice as much, or loses it.
TEST_F(CardGame, GivesMoreOrNothingForARisk) {
    give("FortuneTicket", 5);
    bool seen[2] = {};
    // Chance decides, so it is tried until both outcomes were seen or the five tickets are spent.
    for (int32_t i = 0; i < 5 && !(seen[0] && seen[1]); ++i) {
        const int32_t before = prizes();
        auto& window = open<RandomPickWindow>(kind);
        const RandomPickPlayWidget& table = draw(window);
        tap(table.tryDoubleBtn);
        EXPECT_THAT(messageText(), testing::HasSubstr("among 3"));
        tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
        wait(0.5f);
        const auto cards = table.object()->allInTree<RandomCard>(false);
        ASSERT_EQ(cards.size(), 3u);
        tap(cards[1]);
        // After the risk, the accept button means that the card was found, the button back to the
        // start that it was lost.
        const auto isAccepted = [&] { return table.acceptBtn->object()->active(); };
        EXPECT_TRUE(soon([&] { return isAccepted() || table.goToStartBtn->object()->active(); }));
        const bool found = isAccepted();
        seen[found] = true;
        // Close() only asks at first; the Yes then closes the window.
        EXPECT_FALSE(window.Close());
        tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
        wait(0.5f);
        EXPECT_FALSE(window.isActive());
        // With the card found, the one prize has become two: before + 2 * 1. Lost, it is before +
        // 0, so the first prize is gone as well.
        EXPECT_EQ(prizes(), before + 2 * found) << "what he leaves there is his";
    }
}

TEST_F(CardGame, PraisesHisLuckOnlyOnceHeHasHadIt) {
    give("FortuneTicket", 1);
    auto& window = open<RandomPickWindow>(kind);
    const RandomPickPlayWidget& table = draw(window);
    const int32_t most = RandomPickData().maxDoubleChances;
    // The third position of the server's progress, counted from zero at 0 and so numbered 3, is
    // set one short of the limit. The next risk is therefore the last one.
    LiveEvents::rowOf(play.player.there(), *theirEvent(kind))->setProgressByPos(3, most - 1, false);
    tap(table.tryDoubleBtn); // for the last time
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    wait(0.5f);
    // The same number stands in both places, which shows that the risk just taken is counted.
    EXPECT_EQ(table.remainCount_TMP->text, format("Risked for 2 times as much: {0} of {0}", most));
}

TEST_F(CardGame, GivesTheTicketBackToWhoLeaves) {
    give("FortuneTicket", 1);
    auto& window = open<RandomPickWindow>(kind);
    tap(window.startWidget->GoToPlayBtn);
    EXPECT_EQ(has("FortuneTicket"), 0);
    // No card is drawn yet, so leaving gives the paid ticket back once he agrees.
    EXPECT_FALSE(window.Close());
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    wait(0.5f);
    EXPECT_FALSE(window.isActive());
    EXPECT_EQ(has("FortuneTicket"), 1);
}

TEST_F(CardGame, WhoWinsWhileHeIsAskedWhetherHeLeavesIsAskedAnew) {
    give("FortuneTicket", 1);
    auto& window = open<RandomPickWindow>(kind);
    tap(window.startWidget->GoToPlayBtn);
    wait(0.5f);
    tap(window.playWidget->object()->allInTree<RandomCard>(false).at(0));
    EXPECT_FALSE(window.Close()) << "he would have his ticket back";
    // The win arrives while the question about the ticket is still open, which makes that question
    // out of date.
    ASSERT_TRUE(soon([&] { return window.playWidget->hasWon(); }));
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    // The Yes to the old question must not close the window. A new question follows, and the Yes
    // to that one closes it.
    EXPECT_TRUE(window.isActive());
    ASSERT_TRUE(MessageWindow::GetActiveMessageWindow());
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    EXPECT_FALSE(window.isActive());
}

TEST_F(CardGame, EachEventOpensItself) {
    NetMsg::EventGameList news;
    // A copy that differs in id and title, so that two events of one kind run side by side.
    const auto first = theirEvent(kind), second = std::make_shared<EventDataInfo>(*first);
    second->eventId = 77;
    second->title = "The other one";
    news.list = {first, second};
    play.player.there().push(news);
    wait(1.5f);
    // Both events share one window. Going back to the first shows that nothing of the second stays
    // behind.
    for (const auto& event : {first, second, first}) {
        EventGameManager::Instance->FindEventGame<EventGameHandlerRandomPick>(event->eventId)->OpenUI();
        wait(0.1f);
        auto& window = *WindowManager::get<RandomPickWindow>(false);
        EXPECT_EQ(window.startWidget->eventTitle->text, event->GetTitle());
        window.Close();
    }
}

TEST_F(CardGame, CountsAnewFromMidnightOn) {
    give("FortuneTicket", 1);
    auto& window = open<RandomPickWindow>(kind);
    // The text before the first game of the day, which has to come back after midnight.
    const std::string none = window.startWidget->RemainPlayCountText->text;
    draw(window);
    window.WidgetWindow::Close();
    open<RandomPickWindow>(kind);
    EXPECT_NE(window.startWidget->RemainPlayCountText->text, none);
    // The window stays open over midnight, so it has to notice the new day without being opened
    // again.
    skipDays(1);
    EXPECT_TRUE(soon([&] { return window.startWidget->RemainPlayCountText->text == none; }));
}

// --- The hands ---

class HandGame : public LittleGames {
protected:
    static constexpr auto kind = EventDataType::EventGame_RSP;
};

TEST_F(HandGame, TheReelAlwaysStopsAtTheOthersHand) {
    auto& window = open<RSPWindow>(kind);
    tap(window.btnStartGame);
    EXPECT_EQ(gold(), 100'000) << "he has not chosen";
    using Hand = NetMsg::RSPSelectType;
    int64_t expected = 100'000;
    // A quarter of the reel in each frame: most hands never come near the line. The last speed jumps over
    // all.
    const float quarter = 3 * 162 / 4.0f / FrameLoop::deltaTime();
    // The reel is 3 * 162 = 486 long, so a quarter is 121.5 in a frame. Dividing by the frame's
    // time makes a speed per second of it.
    for (const float speed : {300.0f, quarter, quarter, quarter, 1e6f}) {
        window.slotMoveInfos = {{speed, 0.3f}};
        const int32_t tickets = has("FortuneTicket");
        tap(window.playerSlots[1].rectTrm); // rock
        tap(window.btnStartGame);
        wait(8);
        std::vector<Hand> shown;
        for (const auto& slot : window.npcSlots) {
            // The line is at height 0. Exactly one hand may rest within 1 of it, so a reel that
            // halts between two hands leaves the list empty and fails.
            if (std::abs(slot.rectTrm->anchoredPosition.y) < 1) shown.push_back(slot.type);
        }
        const int32_t won = has("FortuneTicket") - tickets;
        const bool isDraw = !window.resultWindow->isActive();
        // He shows rock: a gained ticket means scissors on the reel. Without one, a missing result
        // window means a draw, hence rock, and otherwise paper.
        EXPECT_EQ(shown, std::vector{won ? Hand::Scissor : isDraw ? Hand::Rock : Hand::Paper}) << speed;
        // A round costs 50 and a win pays 200, so a win adds 150. A draw costs as much as a loss.
        expected += 200 * won - 50;
        EXPECT_EQ(gold(), expected);
        window.resultWindow->Close();
    }
}

TEST_F(HandGame, AWinIsTakenByWhoDoesNotWait) {
    auto& window = open<RSPWindow>(kind);
    int32_t wins = 0;
    for (int32_t i = 0; i < 5; ++i) {
        tap(window.playerSlots[0].rectTrm);
        play.client.click(window.btnStartGame);
        // Rounds 0, 2 and 4 close at once, rounds 1 and 3 after 0.4 seconds.
        wait(i % 2 == 0 ? 0.0f : 0.4f); // before the answer, or while the reel runs
        window.Close();
        wait(0.5f);
        const auto& row = *LiveEvents::rowOf(play.player.there(), *theirEvent(kind));
        // Position 0 counts the rounds played, and position 2 must be empty again, so that no win
        // is left untaken.
        EXPECT_EQ(row.getProgressByPos(0), i + 1);
        EXPECT_EQ(row.getProgressByPos(2), 0) << "nothing is left behind";
        open<RSPWindow>(kind);
        // He starts without tickets and a win brings one, so their number is that of the wins so
        // far.
        wins = has("FortuneTicket");
    }
    // Two wins, for example, give 100,000 - 250 + 400 = 100,150.
    EXPECT_EQ(gold(), 100'000 - 5 * 50 + 200 * wins);
    tap(window.playerSlots[0].rectTrm);
    // Five rounds are the day's limit, so the sixth must take no gold.
    tap(window.btnStartGame); // not today
    EXPECT_EQ(gold(), 100'000 - 5 * 50 + 200 * wins);
}

// With its own tries: nobody reads that he has to wait until tomorrow.
TEST_F(HandGame, GoesOnWithTheNextRunOfItsEvent) {
    auto& window = open<RSPWindow>(kind);
    const std::string most = window.daypointText->text;
    const uint64_t before = eventId(kind);
    // One second past the end of the running event, by the server's copy of it.
    skipSeconds(theirEvent(kind)->endTime + 1 - TimeUtil::GetCurrentUSec());
    // The id is 0 between two runs, so the wait is for one that is neither 0 nor the old one.
    ASSERT_TRUE(soon([&] { return eventId(kind) != 0 && eventId(kind) != before; }));
    wait();
    EXPECT_EQ(window.daypointText->text, most);
    tap(window.playerSlots[0].rectTrm);
    tap(window.btnStartGame);
    // The stake is taken, which shows that the new run accepts a round and not merely shows its
    // tries.
    EXPECT_EQ(gold(), 100'000 - 50);
    wait(8);
    window.resultWindow->Close();
    play.player.there().push(NetMsg::EventGameList());
    EXPECT_TRUE(soon([&] { return !window.isActive(); })) << "there is none any more";
}

} // namespace
} // namespace game

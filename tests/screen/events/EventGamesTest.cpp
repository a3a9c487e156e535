// The little games of events as players see them.
#include "client/app/modules/ModuleManager.h"
#include "client/events/boardgame/ZozeZizaraEventWindow.h"
#include "client/events/cards/RandomPickWindow.h"
#include "client/events/hands/RSPWindow.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/field/FieldData.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// Plays the event games against a running field and takes pictures of their windows, upright ones
// too for most of them. The tests share one path: open() shows a game's window, tap() presses its
// controls, and wait() or until() lets the animation go on before the next look. The field is
// declared before the window, which draws its client and must be destroyed first.
class EventGamesLook : public testing::Test {
protected:
    PlayedField play{"Village", "Crusader", 12};
    TestWindow window{play.client};

    void SetUp() override {
        // Skipping here also keeps the body of the test from running.
        if (!window) GTEST_SKIP() << "no display";
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventGameManager>());
        // The server begins its events and sends what is waiting before the client's manager sets
        // up its stage, so that the manager finds them.
        LiveEvents::begin(play.player.there());
        play.player.there().pushWaiting();
        EventGameManager::Instance->OnBattleStageInit({});
        // Server and client each hold a TeamInfo of their own. Both get the same gold and tickets,
        // or the two would disagree about what the player can pay.
        for (TeamInfo* const team : bothSides(play.player)) {
            team->team.gold = 12'500;
            team->inventory.addMaterial(itemNumber("FortuneTicket"), 3);
        }
        wait(6);
    }

    void wait(float seconds) { play.client.wait(seconds); }
    void tap(Component* control) {
        // Gives a control that has just appeared two frames to take its place before the click.
        play.client.frames(2);
        play.client.click(control);
    }
    // Needs an active event of the type: takes the first one and looks up its game, as the given
    // class, by the event's id. The wait lets the window finish opening.
    template <class Game>
    void open(EventDataType type) {
        const auto event = EventGameManager::Instance->FindActivatedEventInfoList(type)->front();
        EventGameManager::Instance->FindEventGame<Game>(event->eventId)->OpenUI();
        wait(0.5f);
    }
};

TEST_F(EventGamesLook, TheJourney) {
    window.look("event-game-buttons");
    open<EventGameHandlerZozeZizara>(EventDataType::EventGame_ZozeZizara);
    auto& board = *WindowManager::get<ZozeZizaraEventWindow>(false);
    auto& widget = *board.widgetParent->getInTree<ZozeZizaraEventWidget>();
    window.lookUprightToo("journey");
    for (int32_t i = 0; i < 4; ++i) {
        tap(widget.btnDiceButton);
        // The third throw is also pictured on its way, 2.2 seconds after the tap.
        if (i == 2) {
            wait(2.2f);
            window.look("journey-roll");
        }
        play.client.until([&] { return !widget.IsMoveProcess(); }, 20);
    }
    window.look("journey-flags");
    // Up to six further throws, until the reward for the lap shows. How many it takes depends on
    // the dice.
    for (int32_t i = 0; i < 6 && !board.rewardResultObj->active(); ++i) {
        for (TeamInfo* const team : bothSides(play.player))
            team->inventory.addMaterial(itemNumber("GoblinEar"), 2);
        tap(widget.btnDiceButton);
        // A throw may ask first. Where no question is open, it goes on at once.
        if (auto* const question = MessageWindow::GetActiveMessageWindow()) tap(question->Btn_Yes);
        // The reward also ends the wait, since it may open before the move counts as finished.
        play.client.until([&] { return !widget.IsMoveProcess() || board.rewardResultObj->active(); }, 20);
    }
    wait(0.5f);
    window.lookUprightToo("journey-lap");
}

TEST_F(EventGamesLook, TheCards) {
    open<EventGameHandlerRandomPick>(EventDataType::EventGame_RandomPick);
    auto& cards = *WindowManager::get<RandomPickWindow>(false);
    window.lookUprightToo("cards");
    tap(cards.startWidget->GoToPlayBtn);
    wait(1);
    window.lookUprightToo("cards-dealt");
    tap(cards.playWidget->object()->allInTree<RandomCard>(false)[1]);
    wait(3);
    window.lookUprightToo("cards-drawn");
    tap(cards.playWidget->tryDoubleBtn);
    wait(0.5f);
    // Doubling has to be confirmed before the cards are dealt again.
    tap(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    wait(1);
    // Looked up anew rather than kept from the first round, so it does not matter whether the
    // cards were replaced.
    tap(cards.playWidget->object()->allInTree<RandomCard>(false)[1]);
    wait(3);
    window.look("cards-risked");
}

TEST_F(EventGamesLook, TheHands) {
    open<EventGameHandlerRSP>(EventDataType::EventGame_RSP);
    auto& hands = *WindowManager::get<RSPWindow>(false);
    window.lookUprightToo("hands");
    bool seen[2] = {};
    for (int32_t i = 0; i < 5; ++i) {
        // The rounds choose the slots 0, 1, 2, 0, 1, so each hand is played at least once.
        tap(hands.playerSlots[static_cast<std::size_t>(i % 3)].rectTrm);
        tap(hands.btnStartGame);
        wait(0.8f);
        if (i == 0) window.look("hands-playing");
        wait(4);
        RSPResultWindow& result = *hands.resultWindow;
        // A round can end without a result window. Then there is nothing to confirm, and the next
        // one starts.
        if (!result.isActive()) continue;
        const bool won = result.win->activeSelf();
        // The outcome is the index: exchange marks it as seen and returns whether it was before,
        // so only the first win and the first loss are pictured. Chance decides which of them
        // come, so neither is demanded.
        if (!std::exchange(seen[won], true)) window.lookUprightToo(won ? "hands-won" : "hands-lost");
        tap(won ? result.btnWinOK : result.btnLoseOK);
    }
}

} // namespace
} // namespace game

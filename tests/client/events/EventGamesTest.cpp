// The little games of events, as players play them.
#include <algorithm>

#include "client/app/modules/ModuleManager.h"
#include "client/events/boardgame/ZozeZizaraEventWindow.h"
#include "client/events/buttons/MainUIEventButtonGrid.h"
#include "client/events/cards/RandomPickWindow.h"
#include "client/events/hands/RSPWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/news/EventGameManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/random/MersenneTwister.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "messages/eventgames/BoardGame.h"
#include "messages/eventgames/RandomPick.h"
#include "records/events/EventDataSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Player.h"
#include "server/subjects/LiveEvents.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class LittleGames : public testing::Test {
protected:
    PlayedField play{"Village", "Crusader", 12};

    LittleGames() {
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventGameManager>());
        LiveEvents::begin(play.player.there());
        play.player.there().pushWaiting();
        EventGameManager::Instance->OnBattleStageInit({});
        wait(0.5f);
        for (TeamInfo* const team : both()) team->team.gold = 100'000;
    }

    void wait(float seconds = 0.3f) {
        play.client.until([] { return false; }, seconds);
    }
    bool soon(const std::function<bool()>& condition) { return play.client.until(condition, 60); }
    void tap(Component* control) {
        ASSERT_TRUE(control && control->object()->active());
        play.client.click(control);
        wait(0.1f);
    }
    std::array<TeamInfo*, 2> both() const { return {play.player.team.get(), &play.player.theirs()}; }
    void give(const char* item, int32_t count) {
        for (TeamInfo* const team : both())
            team->inventory.addMaterial(static_cast<int32_t>(itemType(item)), count);
    }
    int32_t has(const char* item) {
        const auto type = static_cast<int32_t>(itemType(item));
        const int32_t count = play.player.team->inventory.countMaterial(type);
        EXPECT_EQ(count, play.player.theirs().inventory.countMaterial(type)) << item;
        return count;
    }
    int64_t gold() const {
        EXPECT_EQ(play.player.team->team.gold, play.player.theirs().team.gold);
        return play.player.team->team.gold;
    }

    MainUIEventButton* button(EventDataType type) {
        const SceneObject& grid = *play.ui().mainMenuWindow()->eventButtons.object();
        for (MainUIEventButton* const each : grid.allInTree<MainUIEventButton>(true)) {
            if (each->eventType == type) return each;
        }
        return nullptr;
    }
    uint64_t eventId(EventDataType type) {
        const auto events = EventGameManager::Instance->FindActivatedEventInfoList(type);
        return events.empty() ? 0 : events.front()->eventId;
    }
    std::shared_ptr<EventDataInfo> theirEvent(EventDataType type) {
        return LiveEvents::find(play.player.there(), eventId(type));
    }
    template <class Window>
    Window& open(EventDataType type) {
        tap(button(type));
        return *WindowManager::get<Window>(true);
    }
};

// --- The journey ---

class BoardGame : public LittleGames {
protected:
    static constexpr auto kind = EventDataType::EventGame_ZozeZizara;

    std::shared_ptr<EventGameHandlerZozeZizara> game() {
        return EventGameManager::Instance->FindEventGame<EventGameHandlerZozeZizara>(eventId(kind));
    }
    BoardGameProgress theirs() {
        const auto event = theirEvent(kind);
        return {*event, *LiveEvents::rowOf(play.player.there(), *event)};
    }
    ZozeZizaraEventWidget& board(const ZozeZizaraEventWindow& window) {
        return *window.widgetParent->getInTree<ZozeZizaraEventWidget>();
    }
};

TEST_F(BoardGame, IsPlayedForALap) {
    for (BoardGameProgress each : {game()->progress(), theirs()}) each.HandleMoveCount(12);
    auto& window = open<ZozeZizaraEventWindow>(kind);
    ASSERT_TRUE(window.isOpened());
    const int64_t before = gold();
    int32_t rolls = 0;
    while (!window.rewardResultObj->active()) {
        ASSERT_LT(rolls, 20);
        EXPECT_TRUE(board(window).resultEffect && !board(window).IsMoveProcess());
        tap(board(window).btnDiceButton);
        EXPECT_FALSE(window.Close()) << "the piece moves";
        ++rolls;
        // The first five cost gold, the others what goblins lose.
        if (rolls == 5) {
            give("GoblinEar", 20);
        }
        ASSERT_TRUE(soon([&] { return !board(window).IsMoveProcess() || window.rewardResultObj->active(); }));
        EXPECT_EQ(game()->progress().GetCurrentPosition(), theirs().GetCurrentPosition());
        if (MessageWindow* const question = MessageWindow::GetActiveMessageWindow()) tap(question->Btn_Yes);
    }
    EXPECT_EQ(gold(), before - 100 * std::min(rolls, 5));
    EXPECT_EQ(theirs().GetCurrentPlayCount(), rolls);
    tap(window.rewardReceiveButton);
    ASSERT_TRUE(soon([&] { return !board(window).IsMoveProcess(); }));
    EXPECT_FALSE(window.rewardResultObj->active());
    EXPECT_FALSE(theirs().GetIsRewardPhase());
    EXPECT_EQ(game()->progress().GetCurrentPosition(), theirs().GetCurrentPosition());
    gold();
    has("FortuneTicket");
}

} // namespace
} // namespace game

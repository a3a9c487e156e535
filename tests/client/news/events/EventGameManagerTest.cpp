/*
 * Checks how timed events get a button in the main menu. The server pushes a list, the manager
 * makes a handler for each event by its type, and the handler is activated when the start time
 * comes and goes when the event ends or drops off the list. TestEvent is such a handler, and it
 * notes its title when its button is clicked. A list that arrives before a character is chosen
 * takes effect when the field is entered.
 */
#include "client/news/events/EventGameManager.h"

#include "client/app/modules/ModuleManager.h"
#include "client/events/buttons/WithEventButton.h"
#include "client/hud/MainMenuWindow.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "messages/events/EventNotices.h"
#include "server/Player.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

constexpr EventDataType kind = EventDataType::NpcSummon; // nothing in the game has a handler for it

// Global because the manager makes the handlers and the tests hold none of them. The fixture
// clears it before each test.
std::string opened;

class TestEvent : public WithEventButton<EventDataHandlerBase> {
public:
    void OpenUI() override { opened += GetTitle() + " "; }

protected:
    void OnEventActivated() override {
        // Thrown before the base class is called, so a broken event never gets as far as its
        // button.
        if (info->title == "Broken") throw InvalidOperationException("broken");
        WithEventButton::OnEventActivated();
    }
};
// Its constructor registers TestEvent for the type. Being static, it is there before any test
// starts a manager.
const EventGameManager::Handles<TestEvent> handles(kind);

class EventGames : public testing::Test {
protected:
    PlayedField play{"Village"};
    MainUIEventButton* button = nullptr; // for that kind

    EventGames() {
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventGameManager>());
        // Borrows the first button of the real menu by giving it the type used here, with a label
        // of its own to read the title from.
        const SceneObject& grid = *play.ui().mainMenuWindow()->eventButtons.object();
        button = grid.allInTree<MainUIEventButton>(true).front();
        button->eventType = kind;
        button->text = SceneObject::create("title", button->object())->add<Label>();
        opened.clear();
    }

    static EventGameManager& games() { return *EventGameManager::Instance; }
    static void enterField() { games().OnBattleStageInit({}); }
    // An event that runs for so many seconds from now on, after a pause.
    static std::shared_ptr<EventDataInfo> event(uint64_t id, const char* title, uint32_t length = 1000,
                                                uint32_t pause = 0) {
        auto made = std::make_shared<EventDataInfo>();
        made->eventId = id;
        made->eventType = kind;
        made->title = title;
        made->startTime = TimeUtil::GetCurrentUSec() + pause;
        // The length counts from the start, not from now: a length of 8 after a pause of 3 ends 11
        // seconds from now.
        made->endTime = made->startTime + length;
        return made;
    }
    void list(std::vector<std::shared_ptr<EventDataInfo>> events) {
        NetMsg::EventGameList news;
        news.list = std::move(events);
        play.player.there().push(news);
        play.client.wait(0.3f);
    }
    // What the player reads on the button; empty when there is none.
    std::string shown() const { return button->object()->activeSelf() ? button->text->text : ""; }
    bool shows(const char* title, float within) {
        return play.client.until([&] { return shown() == title; }, within);
    }
};

TEST_F(EventGames, HaveButtonsAsLongAsTheyRun) {
    enterField();
    // Both events run and share one button, which goes to the first in the list.
    list({event(1, "First"), event(2, "Second")});
    EXPECT_EQ(shown(), "First");
    play.client.click(button);
    EXPECT_EQ(opened, "First ");
    // The new list replaces the old one, so the missing First ends and Second takes over the
    // button. Third starts only in 5 seconds and is not counted as activated.
    list({event(2, "Second"), event(3, "Third", 1000, 5)});
    EXPECT_EQ(shown(), "Second");
    EXPECT_EQ(games().FindActivatedEventInfoList(kind).size(), 1u);

    // Runs from second 3 to second 11. The two waits of 9 and 13 seconds leave some room after
    // each change.
    list({event(3, "Third", 8, 3)});
    EXPECT_EQ(shown(), "");
    EXPECT_TRUE(shows("Third", 9));
    EXPECT_TRUE(shows("", 13));
}

TEST_F(EventGames, DoNotInheritThePictureOfTheLast) {
    // Serves a small picture for any path but "/gone", which fails with 404.
    const TestWebServer server([](const TestWebServer::Request& request) -> TestWebServer::Reply {
        if (request.path == "/gone") return {.body = "gone", .status = 404};
        const auto file = Picture(20, 10).toPng();
        return {std::string(file.begin(), file.end())};
    });
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<TextureUpDownLoader>());
    const Sign own = button->urlImg->sign;
    enterField();
    const auto painted = event(1, "Painted");
    painted->bgurl = server.address() + "/painted";
    list({painted});
    EXPECT_TRUE(
        play.client.soon([&] { return button->urlImg->picture && button->urlImg->object()->active(); }));
    // The same button passes to an event without a picture address. The downloaded picture must go
    // and the button's own sign must show again.
    list({event(2, "Plain")});
    EXPECT_EQ(shown(), "Plain");
    EXPECT_FALSE(button->urlImg->picture);
    EXPECT_TRUE(button->urlImg->object()->active());
    EXPECT_EQ(button->urlImg->sign, own);
    const auto unreachable = event(3, "Unreachable");
    unreachable->bgurl = server.address() + "/gone";
    list({unreachable});
    // After the failed download the image must be visible with the button's own sign, not stay
    // hidden.
    EXPECT_TRUE(play.client.soon([&] { return button->urlImg->object()->active(); }));
    EXPECT_EQ(button->urlImg->sign, own);
}

TEST_F(EventGames, AreThereAfterTheChoiceOfACharacter) {
    // Takes the team out of the session and keeps it, so that the list arrives while no character
    // is chosen.
    const auto team = std::exchange(Session::instance()->teamInfo, nullptr);
    list({event(1, "Early")});
    EXPECT_FALSE(games().FindEventGame<TestEvent>(1)) << "nobody plays";
    Session::instance()->teamInfo = team;
    enterField();
    EXPECT_TRUE(shows("Early", 0.5f));

    games().OnLogOut();
    EXPECT_FALSE(games().FindEventGame<TestEvent>(1));
    // The button object outlives its event, so a click on it must open nothing.
    play.client.click(button);
    EXPECT_EQ(opened, "") << "its event is gone";
}

TEST_F(EventGames, HearWhatChanges) {
    enterField();
    list({event(1, "Old", 3)});
    // The same id with a later end. The first version would have ended within the 5 seconds
    // watched below.
    list({event(1, "New", 1000)});
    EXPECT_TRUE(shows("New", 0.5f));
    EXPECT_FALSE(shows("", 5)) << "it lasts longer now";
}

TEST_F(EventGames, GoOnWithoutTheBrokenOne) {
    enterField();
    const LogCapture log;
    // Broken starts a second before Good, so its exception has already been thrown when Good is
    // due.
    list({event(1, "Broken", 1000, 2), event(2, "Good", 1000, 3)});
    EXPECT_TRUE(shows("Good", 5));
}

} // namespace
} // namespace game

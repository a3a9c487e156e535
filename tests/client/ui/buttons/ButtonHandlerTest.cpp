/*
 * Checks what lies between a click on a button and its actions. GUIHelper ties actions and
 * checkers to the button's handler; a click asks the checkers in turn and then either runs the
 * actions or tells why not, and OnButtonClick hears of both outcomes. The fixture writes
 * everything into one log, so that the order counts as well as the number. Further tests cover the
 * colours of each state, the checkers for prices, items and locked contents, and the long press,
 * where a tap and a hold exclude each other.
 */
#include "client/ui/buttons/ButtonHandler.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/ui/buttons/ColorElement.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/buttons/LongPressButton.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/toasts/Toast.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/store/StoreTable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Checker = ButtonHandler::Checker;

struct ButtonHandlerTest : testing::Test {
    TestEngine engine;
    TestTexts texts;
    SceneObject* object = SceneObject::create("Btn_Buy", engine.canvas());
    Button* button = &object->need<Button>();
    std::vector<std::string> log;

    ButtonHandlerTest() {
        Layout::placeChanged();
        // Only this key gets a text here; a toast that is wrongly told for another key would not
        // read the same.
        texts.set("toasts", "too.poor", "Too poor");
        handled = ButtonHandler::OnButtonClick.add([this](SceneObject& clicked, bool disabled) {
            log.push_back(clicked.name + (disabled ? " refuses" : " clicked"));
        });
    }
    // OnButtonClick outlives the fixture and its listener holds this, so a listener left behind
    // would write into a log that is gone.
    ~ButtonHandlerTest() override { ButtonHandler::OnButtonClick.remove(handled); }
    int handled;

    void addBuying() {
        GUIHelper::AddButtonHandler(
            button, [this] { log.push_back("buys"); }, "");
    }
};

TEST_F(ButtonHandlerTest, RunsItsActionsOnceForEachClick) {
    addBuying();
    GUIHelper::AddButtonHandler2(
        button, [this](SceneObject& clicked) { log.push_back(clicked.name); }, "");
    engine.click(button);
    // The general event comes before the button's own actions, and those run in the order they
    // were added.
    EXPECT_EQ(log, (std::vector<std::string>{"Btn_Buy clicked", "buys", "Btn_Buy"}));

    log.clear();
    GUIHelper::RemoveAllListeners(button);
    engine.click(button);
    EXPECT_TRUE(log.empty());
    addBuying(); // binds it again
    engine.click(button);
    // The new binding also brings back the actions the handler had before: the click, "buys",
    // "Btn_Buy" and the second "buys" make four.
    EXPECT_EQ(log.size(), 4u);
}

TEST_F(ButtonHandlerTest, AClickMayBindTheButtonAnew) {
    // The action takes the listeners away and adds one while it is being run itself, so the list
    // changes under the running click. What the first click logs is left open; the second has to
    // buy just once.
    GUIHelper::AddButtonHandler(button, [this] {
        GUIHelper::RemoveAllListeners(button);
        addBuying();
    });
    engine.click(button);
    log.clear();
    engine.click(button);
    EXPECT_EQ(log, (std::vector<std::string>{"Btn_Buy clicked", "buys"}));
}

TEST_F(ButtonHandlerTest, TheFirstCheckerThatRefusesTellsWhy) {
    // Accepts whenever it is asked and counts how often that was.
    struct Asked : ButtonHandler::IChecker {
        int count = 0;
        bool Check() override { return ++count > 0; }
        void OnFailed() override {}
    };
    const auto later = std::make_shared<Asked>();
    addBuying();
    GUIHelper::SetInteractable(
        button, ButtonHandler::Checkers{std::make_shared<Checker>(true),
                                        std::make_shared<Checker>(false, Toast::Key("too.poor")), later});
    // Setting the checkers may already have asked them, so the count starts again for the click
    // alone. The second checker refuses, and the third must then not be asked.
    later->count = 0;
    engine.click(button);
    EXPECT_EQ(later->count, 0);
    EXPECT_EQ(toast(), "Too poor");
    EXPECT_EQ(log, (std::vector<std::string>{"Btn_Buy refuses"}));

    bool offered = false; // the way to the store comes before the toast
    // The assignment yields true, which says that an offer was made. The toast for "other" is then
    // left out, and the last one told is still the old one.
    GUIHelper::SetInteractable(button, Checker(false, Toast::Key("other"), [&] { return offered = true; }));
    engine.click(button);
    EXPECT_TRUE(offered);
    EXPECT_EQ(toast(), "Too poor");

    GUIHelper::SetInteractable(button, true);
    engine.click(button);
    EXPECT_EQ(log.back(), "buys");
}

TEST_F(ButtonHandlerTest, AnActionMayDestroyTheControl) {
    // The first action destroys the object at once, in the middle of the click. The second must
    // not run any more, so "buys" is missing from the log.
    GUIHelper::AddButtonHandler(button, [this] { object->destroyNow(); });
    addBuying();
    engine.click(button);
    EXPECT_EQ(log, (std::vector<std::string>{"Btn_Buy clicked"}));
}

TEST_F(ButtonHandlerTest, IsDarkerWhilePressedOrRefusing) {
    auto* image = object->get<Image>();
    image->color = {0.8f, 0.4f, 0.2f, 0.6f};
    auto* own = SceneObject::create("mark", object)->add<Image>();
    own->object()->add<ColorElement>()->btnPressedColor = {1, 0, 0, 1};
    auto& handler = object->need<ButtonHandler>();

    // Pressed gives 0.85 and refusing 0.5; together they multiply to 0.425, so a red of 0.8
    // becomes 0.34. Alpha is left alone. The mark shows its own pressed colour only while the
    // button accepts, since refusing goes before it. The last case has to give the first colours
    // again, which works only if each tint starts from the original and not from the colour of the
    // case before.
    const struct {
        bool accepts, pressed;
        float bright;
        Color own;
    } cases[] = {{true, true, 0.85f, {1, 0, 0, 1}},
                 {false, true, 0.425f, {0.5f, 0.5f, 0.5f, 1}},
                 {false, false, 0.5f, {0.5f, 0.5f, 0.5f, 1}},
                 {true, false, 1, {1, 1, 1, 1}}};
    for (const auto& each : cases) {
        handler.setDisable(Checker(each.accepts));
        object->sendUp(each.pressed ? "onPointerDown" : "onPointerExit");
        EXPECT_FLOAT_EQ(image->color.r, 0.8f * each.bright);
        EXPECT_FLOAT_EQ(image->color.a, 0.6f);
        EXPECT_EQ(own->color, each.own);
    }
    // The state still changes, but the picture no longer follows: red stays at 0.8 instead of
    // going down to 0.68.
    handler.SetAutoRefreshGraphics(false);
    handler.setPressed(true);
    EXPECT_FLOAT_EQ(image->color.r, 0.8f);
}

TEST_F(ButtonHandlerTest, CheckersKnowWhatThePlayerHas) {
    const SampleData data;
    StorePriceInfo price;
    price.paymentType = RewardType::Gold;
    price.price = 100;
    const StoreData& entry = *Data::LoadedTable<StoreTable>().Get("SmallHealingPotion");
    EXPECT_FALSE(Checker(price, 1).val); // nobody is signed in

    Session::init().teamInfo = std::make_shared<TeamInfo>();
    Session::getTeamInfo()->setPoint(RewardType::Gold, 250);
    // With 250 Gold, exactly 250 is enough and 251 is not; at a price of 100, two cost 200 and
    // three 300. Asking for no item at all is met whatever the number, but an empty list of items
    // is refused even for 0, as is an entry that is null.
    const std::pair<Checker, bool> cases[] = {{Checker(RewardType::Gold, 250), true},
                                              {Checker(RewardType::Gold, 251), false},
                                              {Checker(price, 2), true},
                                              {Checker(price, 3), false},
                                              {Checker(ItemType::None, 5), true},
                                              {Checker(ItemType{77}, 1), false},
                                              {Checker(std::vector<ItemType>(), 0), false},
                                              {Checker(&entry), true},
                                              {Checker(static_cast<StoreData*>(nullptr)), false}};
    for (const auto& [checker, has] : cases) EXPECT_EQ(checker.val, has) << &checker - &cases[0].first;

    Checker(price, 3).OnFailed();
    EXPECT_EQ(toast(), "You are short of Gold.");
    // The session is shared by the whole program, and the first check of this test counts on
    // nobody being signed in.
    Session::release();
}

TEST_F(ButtonHandlerTest, ALockedContentTellsItsCondition) {
    const SampleData data;
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<ContentsUnlockStore>());
    ContentsUnlockData row;
    // The state keeps a pointer to the local row. It has no condition yet and so locks nothing;
    // the loop below changes the row, and the same checker sees that at the next click.
    ContentsUnlockStore::Instance->serverLockState[ContentType::Battle_GuildPvP] = &row;
    addBuying();
    GUIHelper::SetInteractable(button, ButtonHandler::ContentLockChecker(ContentType::Battle_GuildPvP));
    engine.click(button);
    EXPECT_EQ(log.back(), "buys");
    const std::pair<UnlockParamType, std::string> cases[] = {
        {UnlockParamType::Level, "You need level 15."}, {UnlockParamType::HasGuild, "You need a guild."}};
    // The parameter "15" goes into the text for the level, while the one for the guild does
    // without it.
    for (const auto& [reason, text] : cases) {
        row.param = {UnlockParam{reason, "15"}};
        engine.click(button);
        EXPECT_EQ(toast(), text);
        EXPECT_EQ(log.back(), "Btn_Buy refuses");
    }
    ContentLocks::ShowLockedMsg(ContentType::QuestChapter02, UnlockParamType::Quest);
    EXPECT_EQ(toast(), "Finish \"Goblins on the road\" in chapter 2 first."); // its chapter
    Session::release();
}

// --- LongPressButton ---

TEST_F(ButtonHandlerTest, ALongPressIsAHoldAndNoClick) {
    GUIHelper::AddLongButtonAndAddListener(
        object, [this] { log.push_back("tap"); }, [this] { log.push_back("hold"); },
        [this] { log.push_back("release"); }, "");
    const Vector2 at = Rect::of(*object).center();
    // Five frames are a sixth of a second and make a tap, 25 are five sixths and make a hold.
    // Leaving the button before letting go cancels the tap; after a hold it only takes away the
    // release.
    const struct {
        int frames; // of a 30th of a second
        bool leaves;
        std::vector<std::string> heard;
    } cases[] = {{5, false, {"Btn_Buy clicked", "tap"}},
                 {5, true, {}},
                 {25, false, {"hold", "release"}},
                 {25, true, {"hold"}}};
    for (const auto& each : cases) {
        log.clear();
        Pointer::press(at);
        engine.frames(each.frames);
        if (each.leaves) Pointer::move(at + Vector2(0, 300));
        Pointer::release();
        EXPECT_EQ(log, each.heard) << each.frames << each.leaves;
        // Back onto the button, so that the next case does not begin where the pointer had left
        // it.
        Pointer::move(at);
    }
    log.clear();
    Pointer::press(at);
    // One frame of a whole second is longer than the hold above and is still a tap: a single slow
    // frame must not turn a short press into a long one.
    FrameLoop::step(1); // in which a window was loaded
    Pointer::release();
    EXPECT_EQ(log, cases[0].heard);
}

} // namespace
} // namespace game

/*
 * Checks how the main interface shares the screen between the field, windows, popups and
 * conversations, and what of it lasts from one field to the next. Much of it concerns the queue:
 * one entry is shown at a time, it is asked frame by frame whether it is over, and then the next
 * one gets its turn. Entries that write down their calls make that order readable as text. Other
 * tests travel, drop the whole field or leave the game, and look at what remains.
 */
#include "client/hud/MainUI.h"

#include <gtest/gtest.h>

#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/options/OptionWindow.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/hud/PopupQueues.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/popups/news/RewardPopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "client/social/chat/ChatWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ways.h"
#include "engine/scene/Camera.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedField.h"
#include "tests/support/PressKey.h"

namespace game {
namespace {

class MainUITest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    MainUI& ui = play.ui();

    void pressBack() {
        pressKey(Key::escape);
        play.client.frames(2);
    }
};

TEST_F(MainUITest, APictureBehindAWindowTakesThePlaceOfTheField) {
    Texture picture(Picture(64, 32));
    // The picture comes first and null after it, so the second pass proves that camera and texts
    // come back once it is taken away. The cast gives both entries of the list one type.
    for (Texture* const each : {&picture, static_cast<Texture*>(nullptr)}) {
        WindowManager::instance()->setBg(each);
        EXPECT_EQ(BattleCamera::instance()->object()->active(), !each);
        EXPECT_EQ(ui.hudTextRoot()->active(), !each);
    }
}

TEST_F(MainUITest, WhatIsBehindWindowsCanGlow) {
    ui.enableBloomToUICamera(true); // there is no camera for that yet
    auto* const camera = SceneObject::create("background")->add<Camera>();
    WindowManager::instance()->uiCameraBg = camera;
    for (const bool on : {true, false}) {
        ui.enableBloomToUICamera(on);
        EXPECT_EQ(camera->effects.bloom, on);
    }
}

// Notes what is asked of it.
class TestEntry : public IPopupQueue {
public:
    TestEntry(std::string name, std::string& log) : name_(std::move(name)), log_(log) {}
    // An entry that may not show is asked again later and holds up those behind it. A broken one
    // throws both when it is to show and when it is asked whether it is over.
    bool mayShow = true, isOver = false, isBroken = false;

    bool show(MainUI&) override {
        if (isBroken) throw InvalidOperationException("broken");
        // A refused attempt leaves no trace in the log, however often the queue repeats it.
        if (mayShow) log_ += "+" + name_;
        return mayShow;
    }
    void hide(MainUI&) override { log_ += "-" + name_; }
    bool isCompleted(MainUI&) override {
        if (isBroken) throw InvalidOperationException("broken");
        return isOver;
    }

private:
    std::string name_;
    // The queue shares the entries and may call hide on them late, so the text has to live until
    // the queue has let go of them.
    std::string& log_;
};

TEST_F(MainUITest, PopupsComeOneAfterTheOther) {
    std::string log;
    const auto add = [&](const char* name) {
        auto entry = std::make_shared<TestEntry>(name, log);
        ui.enqueue(entry);
        return entry;
    };
    const auto a = add("a"), b = add("b"), c = add("c"), d = add("d"), e = add("e");
    b->mayShow = false;
    c->isBroken = true;
    play.client.frames(3);
    EXPECT_EQ(log, "+a");
    a->isOver = true;
    play.client.frames(3);
    EXPECT_EQ(log, "+a") << "all others wait for the second one";
    b->mayShow = true;
    play.client.frames(1);
    EXPECT_EQ(log, "+a+b");
    // Now b throws when asked whether it is over, and c has been broken from the start. Both are
    // dropped without a call to hide, so the log goes on with "+d".
    b->isBroken = true;
    play.client.frames(3);
    EXPECT_EQ(log, "+a+b+d") << "whoever fails keeps nobody waiting";
    // The back key hides d, but d does not say that it is over. It keeps its turn, e is not shown,
    // and clearing the queue hides d a second time.
    pressBack();
    EXPECT_EQ(log, "+a+b+d-d");
    ui.clearPopupQueue();
    play.client.frames(2);
    EXPECT_EQ(log, "+a+b+d-d-d");
    EXPECT_TRUE(ui.isIdle());
}

// A popup that comes in the next frame keeps its place in the queue.
TEST_F(MainUITest, AnEntryEndsWithItsPopup) {
    RewardPopUp& popUp = *ui.popups->reward.get();
    // The popup is not up yet when its entry has had its turn. The queue must not take that for
    // closed, or "+next" would be in the log too early.
    const auto later = [](RewardPopUp& each) { each.DoShowSoon(); };
    std::string log;
    ui.enqueue(std::make_shared<CustomePopUpQueue<RewardPopUp>>(popUp, later));
    ui.enqueue(std::make_shared<TestEntry>("next", log));
    play.client.frames(5);
    EXPECT_TRUE(popUp.isActive());
    EXPECT_EQ(log, "");
    popUp.DoClose();
    play.client.frames(1);
    EXPECT_EQ(log, "+next");
    ui.clearPopupQueue();

    // This popup is opened past the queue. The reward that is queued next needs the same popup and
    // has to wait until it is closed.
    popUp.DoShow();
    popUp.Close(100);
    ui.showRewardPopUp(std::make_shared<RewardInfo>());
    ui.enqueue(std::make_shared<TestEntry>("last", log));
    play.client.frames(3);
    popUp.DoClose();
    play.client.frames(2);
    EXPECT_TRUE(popUp.isActive()) << "it waited for the one that others had opened";
    // The quest popup closes the reward and empties the queue, so "last" never gets into the log.
    ui.showQuestPopUp(nullptr, QuestPopUp::PopUpType::ReceiveReward);
    EXPECT_FALSE(popUp.isActive()) << "the reward of a quest comes first";
    play.client.frames(3);
    EXPECT_EQ(log, "+next-next") << "and nothing that waited comes after it";
}

TEST_F(MainUITest, ConversationsWaitForTheMainMenu) {
    int32_t ended = 0;
    const auto end = [&] { ++ended; };
    ui.hideMainMenu();
    // The dialogue is unknown, so there is nothing to play and the callback comes as soon as it
    // has its turn. With true that turn waits for the main menu, with false it comes while the
    // menu is hidden.
    ui.playDialog({"unknown"}, end, true);
    play.client.frames(3);
    EXPECT_EQ(ended, 0);
    bool isVictoryTold = false;
    const auto told = [&] { isVictoryTold = true; };
    ui.playDialog({"unknown"}, told, false);
    play.client.frames(3);
    EXPECT_TRUE(isVictoryTold) << "the menu comes back only after that";
    EXPECT_EQ(ended, 0);
    ui.openMainMenu();
    play.client.frames(3);
    // Counted and not just noted, so that a callback that comes twice fails too.
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(ui.isIdle());
}

TEST_F(MainUITest, AutoBattleGoesOnInTheNextField) {
    const auto autoAction = [&] { return ui.heroController()->AutoAction; };
    play.fight();
    ASSERT_EQ(autoAction(), HeroController::AutoActionType::Battle);
    EXPECT_FALSE(ui.heroController()->GetMonsterSpawns().empty());
    const Ref<WorldProxy> before = WorldProxy::instance();
    play.travel("WolfMeadow"); // made anew, as after a lost connection
    // The new field has the same name as the old one, so the name cannot tell them apart. The
    // reference to the old world turns empty when that world is gone, and from then on the hero is
    // the new one.
    ASSERT_TRUE(play.client.soon([&] { return !before && CurrentBattle::hero(); }));
    EXPECT_EQ(autoAction(), HeroController::AutoActionType::Battle);
    EXPECT_FALSE(ui.heroController()->GetMonsterSpawns().empty()) << "he goes on where he was";
    // Another field keeps the automatic fighting but drops the places of the monsters, which
    // belong to the field before.
    play.travel("Village");
    EXPECT_EQ(autoAction(), HeroController::AutoActionType::Battle);
    EXPECT_TRUE(ui.heroController()->GetMonsterSpawns().empty()) << "they were those of the meadow";
}

TEST(MainUI, HidesNothingForGoodWhenACutSceneIsLeft) {
    {
        // The field ends with its block while the interface is still hidden. Two fields one after
        // the other are needed, so this test does without the fixture.
        PlayedField play("Village");
        play.ui().hideUI(); // then the connection is lost
    }
    PlayedField play("Village");
    const WidgetWindow* const window = leadTo({"GuildWindow"});
    play.client.frames(2);
    // The click shows that the close button can be reached again in the new field, and not just
    // that it exists.
    play.client.click(CloseBtn::instance());
    EXPECT_FALSE(window->isActive());
}

// The back key closes what is on top, then it asks whether to leave.
TEST_F(MainUITest, LeadsToTheSettingsAndOut) {
    play.client.click(ui.mainMenuWindow()->tabMainMenu);
    play.client.click(ui.mainMenuWindow()->mainMenu->Btn_Option);
    const auto* const options = WindowManager::getOverlay<OptionWindow>(false);
    ASSERT_TRUE(options && options->isActive());
    play.client.frames(2);
    // A message and then the chat are laid over the settings. Each press of the back key has to
    // close the upper one and leave the settings open.
    MessageWindow::ShowOkMsg("Hello");
    pressBack();
    EXPECT_TRUE(!MessageWindow::isMessageWindowActive() && options->isActive());
    ChatWindow::Show();
    pressBack();
    EXPECT_TRUE(!ChatWindow::isFullOpened() && options->isActive());
    pressBack();
    EXPECT_FALSE(options->isActive());
    pressBack(); // the menu
    pressBack();
    const auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(false);
    ASSERT_TRUE(exit && exit->isActive());
    play.client.click(exit->Btn_Logout);
    EXPECT_TRUE(play.client.soon([] { return Scenes::active().name == "LoginScene"; }));
    // Both have to be gone after the logout. The "or" makes the check fail if even one of them is
    // left.
    EXPECT_FALSE(IMainUI::instance || Session::getTeamInfo());
}

} // namespace
} // namespace game

/*
 * Plays in a field without touching anything, in simulated time, and watches the battery saver
 * come and go. BatterySaver decides when saving begins and ends, while its overlay
 * BatterySaveModeOnUI dims the screen and carries the knob that is dragged to wake the game. The
 * fixture starts the option module and the saver before it travels, and the tests then drive both
 * through pointer, keys, options and waiting. A last test looks at the overlay alone.
 */
#include "client/platform/BatterySaver.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class BatterySaverTest : public testing::Test {
protected:
    BatterySaverTest() {
        ModuleManager::instance().start(ModuleManager::AddModule<OptionManager>());
        ModuleManager::instance().start(ModuleManager::AddModule<BatterySaver>());
        saver().setOptionEnabled(1);
        play.travel("Village");
        // The handler captures this fixture, so the destructor has to remove it again.
        heard_ = SoundPlayer::sfxWanted.add([this](const std::string& id) { awakenings += id == "awake"; });
    }
    ~BatterySaverTest() override {
        SoundPlayer::sfxWanted.remove(heard_);
        // Screen is shared by all tests, and the saver has set its frame rate to 15 or 60.
        Screen::frameRate = 0;
    }

    static BatterySaver& saver() { return *BatterySaver::Instance; }
    static BatterySaveModeOnUI& overlay() { return *Scenes::find<BatterySaveModeOnUI>(); }
    static float darkness() { return overlay().brightControl->color.a; }
    static bool isWorldDrawn() { return Camera::current() != nullptr; }
    // Counts 30 frames to a second, whatever Screen::frameRate says: wait(0.1f) is 3 frames and
    // wait(310) is 9300.
    void wait(float seconds) { play.client.frames(static_cast<int>(seconds * 30)); }
    void press(float x) {
        Input::movePointer({x, 300});
        Input::press(Key::pointer);
        wait(0.1f);
    }
    void moveTo(float x) {
        Input::movePointer({x, 300});
        wait(0.1f);
    }

    PlayedField play{"WolfMeadow"};
    int awakenings = 0;

private:
    int heard_ = 0;
};

// Under option 1 saving begins between 299 and 301 seconds after the last touch, and a finger held
// down keeps it off however long it rests. The dimming comes later, between the two readings of
// darkness.
TEST_F(BatterySaverTest, DrawsNothingForThoseWhoOnlyWatch) {
    const LogCapture log{Logger::levelWarning};
    press(100);
    wait(310);
    EXPECT_FALSE(saver().saveMode()) << "a finger is down";
    Input::release(Key::pointer);
    wait(299);
    EXPECT_FALSE(saver().saveMode());
    wait(2);
    ASSERT_TRUE(saver().saveMode());
    EXPECT_FALSE(isWorldDrawn());
    EXPECT_EQ(Screen::frameRate, 15);
    wait(8);
    EXPECT_EQ(darkness(), 0);
    wait(4);
    EXPECT_FLOAT_EQ(darkness(), 0.8f);

    press(100);
    EXPECT_TRUE(isWorldDrawn() && darkness() == 0) << "for as long as he touches it";
    // A drag of 100 that stops short of the star's distance only shows the world for as long as
    // the finger is down.
    moveTo(200);
    Input::release(Key::pointer);
    wait(0.1f);
    EXPECT_TRUE(saver().saveMode() && !isWorldDrawn());

    press(100);
    // The full distance ends saving while the finger is still down, without waiting for its
    // release.
    moveTo(100 + overlay().getStarMoveDistance());
    EXPECT_TRUE(!saver().saveMode() && isWorldDrawn());
    EXPECT_EQ(Screen::frameRate, 60);
    EXPECT_EQ(awakenings, 1);
    EXPECT_EQ(log.lines(), std::vector<std::string>());
}

// The finger would have to leave the bar by far, and the knob went back again and again.
TEST_F(BatterySaverTest, ASwipeToTheEndOfTheBarIsEnoughOnAnyScreen) {
    for (const auto& [width, height] : {std::pair(2340, 1080), {1024, 768}}) {
        Screen::resize(width, height);
        saver().EnterSaveMode();
        wait(0.1f);
        const float begin = overlay().starObj->position().x;
        // The end of the bar mirrors the knob's start around the middle of its parent: a knob at
        // 500 with the middle at 640 has to reach 780.
        const float end = 2 * overlay().starParent->position().x - begin;
        press(begin);
        moveTo(end - 50);
        EXPECT_TRUE(saver().saveMode()) << width;
        EXPECT_NEAR(overlay().starObj->position().x, end - 50, 1) << "it stays below the finger";
        moveTo(end + 1);
        EXPECT_FALSE(saver().saveMode()) << width;
        Input::release(Key::pointer);
    }
    // The size would otherwise stay at 1024 by 768 for the tests that follow.
    Screen::resize(1280, 720);
}

TEST_F(BatterySaverTest, HidesLessonsToo) {
    ModuleManager::instance().start(ModuleManager::AddModule<TutorialMgr>());
    SceneObject& village = *SceneObject::create("village");
    const auto isSeen = [] {
        const auto hits = Pointer::hits({300, 300});
        // Looks for the lesson's click area among what a pointer at this place would hit, so a
        // lesson that is drawn but can't be touched counts as unseen.
        return std::ranges::count(hits,
                                  Scenes::find<TutorialMainWindow>()->clickboard_Normal->get<Graphic>()) > 0;
    };
    saver().EnterSaveMode();
    // The lesson is opened while saving is on, so it must start out hidden and not only be hidden
    // when saving begins.
    TutorialMgr::ForceShowTutorial(&village, TutorialInfoType::Info_01);
    wait(0.1f);
    EXPECT_FALSE(isSeen()) << "it came while nobody was there";
    press(100);
    EXPECT_TRUE(isSeen());
    Input::release(Key::pointer);
    wait(0.1f);
    EXPECT_FALSE(isSeen());
    press(100);
    moveTo(100 + overlay().getStarMoveDistance());
    EXPECT_TRUE(isSeen() && !saver().saveMode());
    Input::release(Key::pointer);
}

TEST_F(BatterySaverTest, HidesQuestionsToo) {
    saver().EnterSaveMode();
    MessageWindow::ShowOkMsg("He asks you something.");
    const auto isSeen = [] { return MessageWindow::GetMessageWindow()->object()->get<Canvas>()->enabled(); };
    // No frame passes in between: the window's canvas must be off as soon as the message is shown.
    EXPECT_FALSE(isSeen());
    press(100);
    EXPECT_TRUE(isSeen());
    Input::release(Key::pointer);
    MessageWindow::CloseWnd();
}

TEST_F(BatterySaverTest, EndsWithAKeyThatDoesNothingElse) {
    saver().EnterSaveMode();
    wait(0.1f);
    Input::press(Key::escape);
    wait(0.1f);
    Input::release(Key::escape);
    wait(0.1f);
    EXPECT_TRUE(!saver().saveMode() && isWorldDrawn());
    // Escape would normally ask whether to leave the game. The window may be absent or merely
    // inactive; both mean that the key was used up by waking.
    const auto* const question = WindowManager::getOverlay("ExitConfirmWindow", false);
    EXPECT_FALSE(question && question->isActive());
}

TEST_F(BatterySaverTest, GoesByItsOption) {
    OptionManager::options.savingmode.set(0);
    wait(400);
    EXPECT_FALSE(saver().saveMode());
    // Option 0 only stops saving from beginning by itself; an explicit call still starts it.
    saver().EnterSaveMode();
    EXPECT_TRUE(saver().saveMode()) << "he wants it now";
    // A change of the option ends saving that is under way, which gives the first of the two
    // awakenings counted below.
    OptionManager::options.savingmode.set(2);
    EXPECT_FALSE(saver().saveMode());
    saver().EnterSaveMode();
    wait(13);
    // Option 2 darkens the screen fully, where option 1 stops at 0.8.
    EXPECT_EQ(darkness(), 1);
    Application::paused(false);
    saver().resetBatterSaver();
    EXPECT_FALSE(saver().saveMode());
    EXPECT_EQ(awakenings, 2);
}

TEST(BatterySaveModeOnUI, ShowsClockBatteryAndNetwork) {
    TestClient client;
    auto* const ui = Templates::make<BatterySaveModeOnUI>("Ui/BatterySaveModeOnUI", nullptr);
    // The order of the rows matters. The bars fit whole fifths of the charge with four at most, so
    // 0.79 gives 3 and both 0.8 and 1 give 4. Below 0.2 the red sign takes over and the bars stay
    // as they were: the 2 at 0.1 is left from the row with 0.5.
    const struct {
        float level;
        int bars;
    } cases[] = {{0.2f, 1}, {0.79f, 3}, {0.8f, 4}, {1, 4}, {0.5f, 2}, {0.1f, 2}};
    for (const auto& [level, bars] : cases) {
        Device::batteryLevel = level;
        // At 30 frames to a second this is just over one second, in which the overlay must notice
        // the new level.
        client.frames(31);
        EXPECT_EQ(ui->batteryRed->active(), level < 0.2f) << level;
        EXPECT_EQ(std::ranges::count_if(ui->batteryBars, [](const auto& bar) { return bar->activeSelf(); }),
                  bars)
            << level;
    }
    EXPECT_EQ(ui->timelog->text, TimeUtil::Now().toLocal().text("HH : mm"));
    EXPECT_TRUE(ui->netWIFI->active() && !ui->netLTE->active());
}

} // namespace
} // namespace game

/*
 * Tests small guards that sit on other objects and step in by themselves: one asks before the
 * application quits, two close or reopen windows as the server status demands, one catches taps on
 * the whole screen, and one hides a tooltip on release. Most of them act on activation or in a
 * later frame, so the tests build objects inactive where parts must be set first, and let frames
 * pass before they look.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/platform/AppHelper.h"
#include "client/widgets/guards/ForcedWindows.h"
#include "client/widgets/guards/FullScreenBlockButton.h"
#include "client/widgets/guards/StandaloneQuitHandler.h"
#include "client/widgets/guards/TooltipWidget.h"
#include "engine/device/Input.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(StandaloneQuitHandler, AsksBeforeTheEnd) {
    TestClient client;
    SceneObject* const holder = SceneObject::create("root");
    holder->add<StandaloneQuitHandler>();
    Application::quit();
    EXPECT_FALSE(Application::isQuitting());
    auto* const question = WindowManager::getOverlay<ExitConfirmWindow>(false);
    ASSERT_TRUE(question && question->isActive());
    client.frames(1);
    // Enter picks staying, so the question closes and the application runs on. Only the quit
    // button lets it end.
    pressKey(Key::enter);
    EXPECT_FALSE(question->isActive()) << "he plays on";
    Application::quit();
    client.frames(1);
    client.click(question->Btn_Quit);
    EXPECT_TRUE(Application::isQuitting());

    Application::goOn();
    holder->destroyNow();
    // The handler went with its holder, so nothing holds the quit back any longer.
    Application::quit();
    EXPECT_TRUE(Application::isQuitting()) << "nobody asks any more";
    // This flag is static and would otherwise stay set for the tests that follow.
    AppHelper::isApplicationQuit = false;
}

// A map that never comes.
TEST(StandaloneQuitHandler, EndsWhereNobodyCanAnswer) {
    TestClient client;
    SceneObject::create("root")->add<StandaloneQuitHandler>();
    SceneObject* const loading = SceneObject::create("loading");
    // The picture on this canvas lies above the question and takes its taps. The first quit is
    // still refused, but the second goes through, since the player has no way to answer.
    loading->need<Canvas>().sortingOrder = 800;
    loading->add<Image>();
    Application::quit();
    client.frames(2);
    EXPECT_FALSE(Application::isQuitting());
    Application::quit();
    EXPECT_TRUE(Application::isQuitting());
    loading->destroyNow();
    Application::goOn();
    Application::quit();
    EXPECT_FALSE(Application::isQuitting()) << "he can see the question";
    AppHelper::isApplicationQuit = false;
}

// A window as the operators want it.
class ForcedWindows : public testing::Test {
protected:
    // The path is static, so a later test would read the sample status if it stayed.
    ~ForcedWindows() override { VersionCheckModule::statusFile.clear(); }
    void loadStatus() {
        // The path must be set before the module starts, because that is when the status is
        // loaded.
        VersionCheckModule::statusFile = sampleDataDir() / "ServerStatus.json";
        ModuleManager::instance().start(ModuleManager::AddModule<VersionCheckModule>());
        ASSERT_TRUE(client.soon([] { return VersionCheckModule::Instance->Initialized(); }));
    }
    template <class Guard>
    SceneObject* window() {
        // Built inactive, so that the guard finds the WidgetBase beside it when both wake up
        // together.
        auto* const window = new SceneObject("window", client.canvas(), false);
        window->add<WidgetBase>();
        window->add<Guard>();
        window->setActive(true);
        return window;
    }

    TestClient client;
};

TEST_F(ForcedWindows, CloseAtOnce) {
    EXPECT_TRUE(window<ForceCloseWindow>()->activeSelf()) << "nobody wants it yet";
    loadStatus();
    EXPECT_FALSE(window<ForceCloseWindow>()->activeSelf());
}

TEST_F(ForcedWindows, OpenAgainEachOtherTime) {
    loadStatus();
    SceneObject* const opened = window<ForceOpenWindow>();
    // The guard opens the window again after the first closing, lets the second one stand and
    // steps in again at the third. The three frames give it time to do so.
    for (const bool comesBack : {true, false, true}) {
        opened->setActive(true);
        opened->get<WidgetBase>()->Close();
        client.frames(3);
        EXPECT_EQ(opened->activeSelf(), comesBack);
    }
    opened->destroyNow();
    client.frames(3);
}

TEST(FullScreenBlockButton, TakesTaps) {
    TestClient client;
    auto* const holder = new SceneObject("guard", client.canvas(), false);
    auto* const guard = holder->add<FullScreenBlockButton>();
    guard->fullScreenBlockButton = SceneObject::create("block", holder);
    guard->fullScreenBlockButton->add<Image>();
    holder->setActive(true);
    int taps = 0;
    guard->SetBlock([&] { ++taps; });
    client.click(guard->fullScreenBlockButton);
    // Without a callback the second tap adds nothing to the count. ClearBlock is what takes the
    // block off the screen.
    guard->SetBlock(nullptr);
    client.click(guard->fullScreenBlockButton);
    EXPECT_EQ(taps, 1);
    guard->ClearBlock();
    EXPECT_FALSE(guard->fullScreenBlockButton->activeSelf());
}

TEST(TooltipWidget, StaysWhileItIsHeld) {
    TestEngine engine;
    auto* const tip = new SceneObject("tip", nullptr, false);
    auto* const widget = tip->add<TooltipWidget>();
    // The pointer is already down when the tip is shown, so it stays for as long as the press
    // lasts. Shown with nothing pressed, it is gone at once.
    Input::press(Key::pointer);
    engine.frames(1);
    widget->Show();
    engine.frames(5);
    EXPECT_TRUE(tip->activeSelf());
    Input::release(Key::pointer);
    engine.frames(2);
    EXPECT_FALSE(tip->activeSelf());
    widget->Show();
    EXPECT_FALSE(tip->activeSelf()) << "that was a tap";
}

} // namespace
} // namespace game

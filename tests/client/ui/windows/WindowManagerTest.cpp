#include "client/ui/windows/WindowManager.h"

#include <gtest/gtest.h>

#include "client/platform/services/PelandroMgr.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/templates/Authored.h"
#include "engine/ui/TextInput.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// Counts what happens to it.
class ScreenA : public WidgetWindow {
public:
    int created = 0, redrawn = 0, posted = 0;
    void onCreate() override { ++created; }
    void DoInvalidate() override { ++redrawn; }
    void OnPostShow() override { ++posted; }
    COMPONENT
};
AUTHORED(ScreenA, WidgetWindow)

class ScreenB : public WidgetWindow {
public:
    Ref<Button> Btn_Ok;
    COMPONENT
};
AUTHORED(ScreenB, WidgetWindow, Btn_Ok)

class Popup : public WidgetWindow {
public:
    // Leaves the window below visible, unlike the default that the two screens use.
    bool closeOthers() const override { return false; }
    COMPONENT
};
AUTHORED(Popup, WidgetWindow)

// Has nothing to show.
class EmptyList : public WidgetWindow {
public:
    // Opening a window redraws it, so this closes it while open is still at work.
    void DoInvalidate() override { Close(); }
    COMPONENT
};
AUTHORED(EmptyList, WidgetWindow)

class TestMainUI : public Component, public IMainUI {
public:
    // While set, closing a window neither shows the one below nor opens the main menu.
    bool clearing = false;
    int menus = 0;
    bool isClearing() const override { return clearing; }
    void openMainMenu() override { ++menus; }
};

class WindowManagerTest : public testing::Test {
protected:
    TestClient client;
    TestMainUI* mainUI = SceneObject::create("MainUI")->add<TestMainUI>();
    WindowManagerTest() {
        // The instance is static, so each test must point it at its own main UI before any window
        // closes.
        IMainUI::instance = mainUI;
        client.texts.set("windownames", "ScreenA", "A screen");
    }

    bool sees(const WidgetWindow* window) { return window->object()->active(); }
};

TEST_F(WindowManagerTest, MakesAWindowOnceAndKeepsIt) {
    // With false, get looks for a window but does not make one.
    EXPECT_EQ(WindowManager::get<ScreenA>(false), nullptr);
    auto* window = WindowManager::open<ScreenA>(false, 5, std::string("more"));
    EXPECT_TRUE(WindowManager::isOpened<ScreenA>());
    EXPECT_EQ(window->getParam<int>(), 5);
    EXPECT_EQ(window->getParamEx<std::string>(), "more");
    // No frame has run yet: creation, first redraw and OnPostShow all happen within open, once
    // each.
    EXPECT_TRUE(window->created == 1 && window->redrawn == 1 && window->posted == 1);
    EXPECT_EQ(CloseBtn::instance()->titleText->text, "A screen");

    EXPECT_TRUE(window->Close());
    EXPECT_FALSE(WindowManager::isOpened<ScreenA>(false));
    EXPECT_EQ(WindowManager::open<ScreenA>(), window);
    EXPECT_EQ(window->created, 1);
}

TEST_F(WindowManagerTest, AWindowIsCreatedBeforeItIsShownAlsoBehindACutScene) {
    SceneObject& all = *WindowManager::instance()->object();
    // Turns off the object above all windows. onCreate must run even so, or the window would be
    // shown later without having been set up.
    all.setActive(false);
    const auto* const window = WindowManager::open<ScreenA>();
    EXPECT_EQ(window->created, 1);
    EXPECT_FALSE(sees(window));
    all.setActive(true);
    EXPECT_TRUE(sees(window));
}

TEST_F(WindowManagerTest, ClosesTheStackFromItsTop) {
    auto* a = WindowManager::open<ScreenA>();
    auto* b = WindowManager::open<ScreenB>();
    auto* popup = WindowManager::open<Popup>();
    EXPECT_TRUE(!sees(a) && sees(b) && sees(popup));
    // With false a covered window counts as opened; with true it must be visible as well.
    EXPECT_TRUE(a->isOpened(false));
    EXPECT_FALSE(a->isOpened(true));

    client.frames(1);
    client.click(CloseBtn::instance());
    // The first click takes the popup alone, the second ScreenB, which uncovers ScreenA.
    EXPECT_TRUE(!sees(a) && sees(b) && !sees(popup));
    client.click(CloseBtn::instance());
    EXPECT_TRUE(sees(a) && !sees(b));
    EXPECT_EQ(mainUI->menus, 0);
    client.click(CloseBtn::instance());
    EXPECT_FALSE(sees(a));
    EXPECT_EQ(mainUI->menus, 1);
    EXPECT_FALSE(CloseBtn::instance()->isActive());
    // With nothing left to close, the click reports false.
    EXPECT_FALSE(CloseBtn::DoClick());
}

TEST_F(WindowManagerTest, AWindowThatClosesWhileItOpensGivesTheScreenBack) {
    auto* a = WindowManager::open<ScreenA>();
    // ScreenA was hidden for the new window and must be back, with its title, although the new one
    // closed before open returned.
    EXPECT_FALSE(sees(WindowManager::open<EmptyList>()));
    EXPECT_TRUE(sees(a));
    EXPECT_EQ(CloseBtn::windowList().size(), 1u);
    EXPECT_EQ(CloseBtn::instance()->titleText->text, "A screen");
    a->Close();
    WindowManager::open<EmptyList>();
    // One menu from closing ScreenA, the other from EmptyList, which closed itself over an empty
    // stack.
    EXPECT_EQ(mainUI->menus, 2);
}

TEST_F(WindowManagerTest, TheBackKeyClosesWhatIsOnTop) {
    auto* below = WindowManager::open<ScreenA>();
    auto* above = WindowManager::open<Popup>();
    TextInput& field = SceneObject::create("field", above->object())->need<TextInput>();
    MessageWindow::ShowOkMsg("Hello");
    field.edit();
    // Holds the key over two frames, so a press that acted in each frame would close two things.
    // Returns how many of the three windows are still visible.
    const auto press = [&] {
        Input::press(Key::escape);
        client.frames(2);
        Input::release(Key::escape);
        client.frames(1);
        return MessageWindow::isMessageWindowActive() + sees(above) + sees(below);
    };
    EXPECT_EQ(press(), 3) << "it has ended the edit";
    EXPECT_EQ(press(), 2);
    EXPECT_TRUE(sees(above));
    EXPECT_EQ(press(), 1);
    EXPECT_TRUE(sees(below));
    EXPECT_EQ(press(), 0);
}

TEST_F(WindowManagerTest, ShowsNothingAgainWhileTheMainUIClears) {
    auto* a = WindowManager::open<ScreenA>();
    auto* b = WindowManager::open<ScreenB>();
    mainUI->clearing = true;
    b->Close();
    EXPECT_FALSE(sees(a));
    // The close button already belongs to ScreenA again, even though that stays hidden.
    EXPECT_EQ(CloseBtn::instance()->titleText->text, "A screen");
    a->Close();
    EXPECT_EQ(mainUI->menus, 0);
}

TEST_F(WindowManagerTest, OpensAWindowAloneOrInItsEarlierPlace) {
    auto* a = WindowManager::open<ScreenA>();
    auto* b = WindowManager::open<ScreenB>();
    WindowManager::toggle<ScreenA>(); // it is covered, so it opens
    EXPECT_TRUE(sees(a) && !sees(b));
    // ScreenA keeps its place below ScreenB in the list though it is the visible one, so the end
    // of the list and the last active window differ here.
    EXPECT_EQ(CloseBtn::windowList().back(), b);
    EXPECT_EQ(CloseBtn::getLastActive(), a);
    WindowManager::toggle<ScreenA>();
    EXPECT_TRUE(!sees(a) && sees(b));
    WindowManager::toggle<ScreenA>();
    WindowManager::toggle<ScreenB>();
    EXPECT_EQ(CloseBtn::windowList().back(), a);
    // The order is now ScreenB, ScreenA, with ScreenB visible. The button takes the end of the
    // list, so ScreenA goes without a change on the screen.
    CloseBtn::DoClick(); // the hidden one
    EXPECT_TRUE(sees(b) && !a->isOpened(false));

    // With true the window opens alone: ScreenB leaves the list, although a popup would not even
    // hide it otherwise.
    auto* popup = WindowManager::open<Popup>(true);
    EXPECT_TRUE(sees(popup) && !sees(b));
    EXPECT_EQ(CloseBtn::windowList().size(), 1u);
}

TEST_F(WindowManagerTest, AsksWhetherAWindowMayOpen) {
    Texture first(Picture(64, 32)), second(Picture(32, 32));
    WindowManager::open<ScreenA>()->bgSprite = &first;
    WindowManager::get<ScreenB>(true)->bgSprite = &second;
    int opened = 0;
    WindowManager::RegisterWindowOpenAction(mainUI, [&] { ++opened; });
    const auto refuse = [](const ComponentType& type) { return type.name != "ScreenB"; };
    WindowManager::RegisterWindowCheck(mainUI, refuse);
    // Registered twice for the same owner, yet a single UnRegisterWindowCheck below has to lift
    // the refusal.
    WindowManager::RegisterWindowCheck(mainUI, refuse);
    std::string told;
    mainUI->listen(PelandroMgr::CK_OpenWindowCheck, [&](const std::string& window) { told = window; });

    // A refused window is still returned, but inactive. The open action does not run, the listener
    // hears the class name, and the background stays that of ScreenA.
    EXPECT_FALSE(WindowManager::open<ScreenB>()->isActive());
    EXPECT_EQ(opened, 0);
    EXPECT_EQ(told, "ScreenB");
    const BGLayer& bg = *WindowManager::instance()->bg;
    EXPECT_EQ(bg.img->picture, &first);
    const auto size = [&] { return Rect::of(*bg.img->object()).size(); };
    // The picture is 64 by 32, so twice as wide as high. To fill a height of 720 it becomes 1440
    // wide and reaches beyond the 1280 of the screen.
    EXPECT_EQ(size(), Vector2(1440, 720)); // covers the screen
    Screen::resize(720, 1280);
    EXPECT_GE(size().y, Rect::of(*bg.object()).size().y) << "also when that is turned";
    Screen::resize(1280, 720);
    EXPECT_EQ(size(), Vector2(1440, 720));

    WindowManager::UnRegisterWindowCheck(mainUI);
    EXPECT_TRUE(WindowManager::open<ScreenB>()->isActive());
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(bg.img->picture, &second);
}

TEST_F(WindowManagerTest, TellsWhetherABackgroundCoversTheScene) {
    std::vector<bool> told;
    mainUI->listen(WindowManager::covered, [&](bool covered) { told.push_back(covered); });
    Texture picture(Picture(64, 32));
    auto* window = WindowManager::get<ScreenA>(true);
    window->bgSprite = &picture;
    WindowManager::open<ScreenA>();
    EXPECT_TRUE(WindowManager::instance()->bg->object()->active());
    window->Close();
    EXPECT_FALSE(WindowManager::instance()->bg->object()->active());
    // One message for each change: true when the picture appears, false when it goes.
    EXPECT_EQ(told, (std::vector<bool>{true, false}));
}

TEST_F(WindowManagerTest, APopupGivesThePictureBelowItBack) {
    Texture first(Picture(64, 32)), second(Picture(32, 32));
    WindowManager::get<ScreenA>(true)->bgSprite = &first;
    // The popup has a picture of its own, so opening it replaces the first one, which must return
    // on closing.
    WindowManager::get<Popup>(true)->bgSprite = &second;
    WindowManager::open<ScreenA>();
    WindowManager::open<Popup>()->Close();
    const BGLayer& bg = *WindowManager::instance()->bg;
    EXPECT_TRUE(bg.object()->active());
    EXPECT_EQ(bg.img->picture, &first);
}

TEST_F(WindowManagerTest, OpensWindowsOfOneClassByTheirTemplates) {
    Templates::addFile("Ui/Windows/SpringSale", "sale: Popup, Image\n");
    Templates::addFile("Ui/Windows/Damaged", "sale: NoSuchClass\n");
    auto* spring = WindowManager::open<Popup>("SpringSale");
    // The template name is part of what identifies a window, so the same name finds the same
    // window and an unused one finds none.
    EXPECT_EQ(WindowManager::open<Popup>("SpringSale"), spring);
    EXPECT_EQ(WindowManager::get<Popup>(false, "Summer"), nullptr);

    const LogCapture log;
    // The true asks for all others to be closed, so the template has to prove usable before that
    // happens. The failure gives null and a log entry.
    EXPECT_EQ(WindowManager::open<Popup>("Damaged", true), nullptr);
    EXPECT_TRUE(sees(spring)); // nothing was closed for it
    EXPECT_FALSE(log.lines().empty());
}

TEST_F(WindowManagerTest, OpensAWindowLater) {
    bool ready = false;
    Popup* opened = nullptr;
    // Even without a delay the window waits for the next frame.
    WindowManager::delayedOpen<ScreenA>(0);
    // Opens once half a second has passed and the condition holds; the 7 becomes its parameter and
    // the callback receives the window.
    WindowManager::delayedOpen<Popup>(
        0.5f, false, 7, [&](Popup& popup) { opened = &popup; }, [&] { return ready; });
    EXPECT_FALSE(WindowManager::isOpened<ScreenA>());
    client.frames(1);
    EXPECT_TRUE(WindowManager::isOpened<ScreenA>());
    WindowManager::instance()->object()->setActive(false); // a cut scene
    client.frames(30);
    EXPECT_EQ(opened, nullptr);
    WindowManager::instance()->object()->setActive(true);
    ready = true;
    // A single frame is enough, so the delay has run on while the windows' object was inactive.
    client.frames(1);
    ASSERT_NE(opened, nullptr);
    EXPECT_EQ(opened->getParam<int>(), 7);
}

TEST_F(WindowManagerTest, MakesClearedWindowsAnew) {
    auto* old = WindowManager::open<ScreenA>();
    WindowManager::open<ScreenB>();
    auto* overlay = WindowManager::getOverlay<Popup>(true);
    EXPECT_EQ(overlay->object()->parent()->name, "overlayRoot");
    old->destroyOnClear = true;
    WindowManager::DestroyWindowsOnClear();
    // The old window is on its way out but may still exist in this frame. open must not hand it
    // out again, or the new screen would vanish with it.
    auto* next = WindowManager::open<ScreenA>(true); // in the same frame
    client.frames(2);
    EXPECT_NE(next, old);
    EXPECT_TRUE(WindowManager::isOpened<ScreenA>());
    EXPECT_NE(WindowManager::get<ScreenB>(false), nullptr);

    WindowManager::Destroy();
    client.frames(1);
    // Once destroyed, the manager is not made again by a late call; open answers null.
    EXPECT_EQ(WindowManager::open<ScreenA>(), nullptr);
}

TEST_F(WindowManagerTest, LoadsAPartWhenItIsNeeded) {
    DelayedUILoader<Popup> loader([&] { return client.canvas(); }, "Ui/Popup");
    EXPECT_EQ(loader.Get(false), nullptr);
    Popup* part = loader.Get(true);
    EXPECT_EQ(loader.Get(true), part);
    // Forgets the part, so that IsLoaded is false again.
    loader.Release();
    EXPECT_FALSE(loader.IsLoaded());

    Templates::addFile("Ui/Damaged", "part: NoSuchClass\n");
    const LogCapture log;
    DelayedUILoader<Popup> damaged([&] { return client.canvas(); }, "Ui/Damaged");
    // A template that cannot be built gives null and a log entry instead of an exception.
    EXPECT_EQ(damaged.Get(true), nullptr);
    EXPECT_FALSE(log.lines().empty());
}

} // namespace
} // namespace game

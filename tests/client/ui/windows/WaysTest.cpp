/*
 * Leads to windows by name through leadTo and leads, and checks both the way there and the reasons
 * for refusing it. The small windows registered at the top serve as targets, next to a component
 * that is no window. Toasts, the log and the list of ways taken show what the player and the
 * maintainer are told. A lock, a level that is too low, an unknown name or a missing team each
 * stop a way before a window opens.
 */
#include "client/ui/windows/Ways.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Button.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/client/Told.h"

namespace game {

class ForgeWindow : public WidgetWindow {
public:
    COMPONENT
};
class BenchWindow : public WidgetWindow {
public:
    COMPONENT
};
class BenchLamp : public Component {
public:
    COMPONENT
};
// Registration makes the types known by name, which is how a way finds its window.
AUTHORED(ForgeWindow, WidgetWindow)
AUTHORED(BenchWindow, WidgetWindow)
AUTHORED(BenchLamp, Component)

namespace {

class WaysTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;

    // The store of unlocked contents is started by hand, and the case with a level below relies on
    // it.
    WaysTest() { client.canvas()->add<Component>()->start(ModuleManager::AddModule<ContentsUnlockStore>()); }

    Button* makeButton() {
        SceneObject* const object = SceneObject::create("way", client.canvas());
        object->add<Image>();
        return object->add<Button>();
    }
};

TEST_F(WaysTest, TellWhyNobodyGoesThere) {
    // This object is not passed to anything: it is asked because it exists, and only until the
    // test ends.
    struct : ContentLocks {
        LockType lockCheck(ContentLockType type, const std::string&) override {
            return type == ContentLockType::Craft ? LockType::Lock : LockType::None;
        }
    } locks;
    const std::pair<Way, const char*> cases[] = {
        {{"ForgeWindow", ContentLockType::Craft}, "That is closed for now."},
        {{.window = "ForgeWindow", .content = ContentType::Battle_Arena}, "You need level 8."}};
    for (const auto& [way, reason] : cases) {
        // Clears the message of the case before, so that the reason read below belongs to this
        // way.
        Toast::SkipToast();
        const TakenWays ways;
        EXPECT_FALSE(leadTo(way));
        EXPECT_EQ(toast(), reason);
        EXPECT_TRUE(ways.all.empty()) << reason;
    }
    // A refused way does not even make the window in the background.
    EXPECT_FALSE(WindowManager::get<ForgeWindow>(false));
}

TEST_F(WaysTest, EndInAnOpenWindow) {
    // The same lock type as above, but nobody locks it here, so the way is free. The number and
    // the string arrive as two separate parameters.
    WidgetWindow* const forge = leadTo({"ForgeWindow", ContentLockType::Craft}, 5, std::string("more"));
    ASSERT_TRUE(forge && forge == WindowManager::get<ForgeWindow>(false));
    EXPECT_TRUE(forge->isOpened());
    EXPECT_EQ(forge->getParam<int>(), 5);
    EXPECT_EQ(forge->getParamEx<std::string>(), "more");

    leadTo({"BenchWindow"});
    EXPECT_TRUE(forge->isOpened(false)) << "it is there again behind the other";
    // Alone closes the windows behind, where a plain way keeps them.
    leadTo({.window = "BenchWindow", .alone = true});
    EXPECT_FALSE(forge->isOpened(false));

    WidgetWindow* const above = leadTo({.window = "ForgeWindow", .overlay = true}, 7);
    EXPECT_EQ(above, WindowManager::getOverlay<ForgeWindow>(false));
    // The overlay is a second window of the same type, with parameters of its own.
    EXPECT_TRUE(above != forge && above->isActive());
    EXPECT_EQ(above->getParam<int>(), 7);
}

TEST_F(WaysTest, OnlyLeadToWindows) {
    // The first name is not registered, the second belongs to a component that is no window. Both
    // give the same line in the log.
    for (const char* const name : {"HammerWindow", "BenchLamp"}) {
        const LogCapture log;
        EXPECT_FALSE(leadTo({name}));
        EXPECT_EQ(log.lines(), std::vector{"No window is called " + std::string(name)});
    }
    // The lamp was refused without being made.
    EXPECT_FALSE(Scenes::find<BenchLamp>());
}

// At the title screen, and where players choose their characters.
TEST_F(WaysTest, ShowNothingWhereNobodyPlays) {
    // Without a team there is nobody whose data a window could show.
    Session::instance()->teamInfo = nullptr;
    EXPECT_FALSE(leadTo({"CharacterInfoWindow"}));
    const LogCapture log;
    leadTo({"WornWindow"});
    ASSERT_FALSE(log.lines().empty());
    EXPECT_THAT(log.lines()[0], testing::HasSubstr("WornWindow"));
}

TEST_F(WaysTest, BeginAtAButton) {
    Button* const button = makeButton();
    leads(button, {"ForgeWindow"});
    client.click(button);
    EXPECT_TRUE(WindowManager::isOpened<ForgeWindow>());

    int clicks = 0;
    // Leading the same button again replaces its first way: the click runs only the new function,
    // which opens nothing by itself.
    leads(button, {"ForgeWindow"}, [&] { ++clicks; });
    WindowManager::close();
    client.click(button);
    EXPECT_TRUE(clicks == 1 && !WindowManager::isOpened<ForgeWindow>());
}

} // namespace
} // namespace game

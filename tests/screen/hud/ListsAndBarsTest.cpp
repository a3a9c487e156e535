// Targets, notices and points around the battle.
#include "client/battle/view/Combatant.h"
#include "client/hud/menu/PkDeathWidget.h"
#include "client/hud/pushes/IngamePushItem.h"
#include "client/hud/pushes/IngamePushWidget.h"
#include "client/hud/targets/PickedPlayerHUD.h"
#include "client/hud/targets/TargetSelectWidget.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/points/InfoBar.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

// Members are built in the order of their declaration: the window is made from play.client and bar
// refers to the menu inside play's UI, so play has to stay first. GoogleTest builds the fixture
// anew for each test, so each gets a field of its own.
class ListsAndBars : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 12};
    TestWindow window{play.client};
    MainMenuWindow& bar = *play.ui().mainMenuWindow();

    void SetUp() override {
        // GTEST_SKIP leaves SetUp at once and keeps GoogleTest from running the body, so the
        // bodies need no check of the window.
        if (!window) GTEST_SKIP() << "no display";
        play.keepPeace();
        play.client.until([&] { return !play.ui().popups->enterField.isActive(); }, 10);
        // Pushes that came in up to now would mix with those that TellNews sends and pictures.
        IngamePushManager::Instance->RemoveAll(true);
    }
    void look(const char* name) {
        play.client.wait(0.5f);
        window.lookUprightToo(name);
    }
};

TEST_F(ListsAndBars, ListTargets) {
    const Neighbour ann(play, "Ann");
    Session::instance()->SetPkDeath(2, TimeUtil::GetCurrentUSec() - 10);
    play.client.click(bar.tab_targetSelect);
    play.client.frames(2);
    bar.pkDeathWidget->ToggleDesc();
    look("targets");
    // The second toggle undoes the first, so that the description is gone before the options are
    // pictured.
    bar.pkDeathWidget->ToggleDesc();
    play.client.click(bar.targetSelect->Btn_Option);
    look("targets-options");
}

TEST_F(ListsAndBars, OfferAllUnderAFinger) {
    const Neighbour ann(play, "Ann"), bob(play, "Bob"), cid(play, "Cid");
    std::vector<PickingTarget*> players;
    // The HUD takes PickingTarget components, so each neighbour's object is searched for its own.
    // The neighbours must live until the picture is taken, as the list holds bare pointers.
    for (const Neighbour* each : {&ann, &bob, &cid})
        players.push_back(each->seen()->object()->getInTree<PickingTarget>());
    play.control().pickHUD->Show(players);
    look("under-a-finger");
}

TEST_F(ListsAndBars, TellNews) {
    IngamePushManager::Push(PushType::Item_Broken);
    look("news-banner");
    IngamePushManager::Push(PushType::Friend_Requested, IngamePushManager::Person{1, "Ann"});
    IngamePushManager::Push(PushType::Guild_JoinConfirm);
    play.client.click(bar.Btn_Push);
    look("news");
}

TEST_F(ListsAndBars, CountPoints) {
    mine().team.gold = 123456789;
    WindowManager::open<CostumeWindow>();
    play.client.frames(1);
    // The gold was written straight into the team's field, so the bar is told to read it again.
    InfoBar::Refresh();
    play.ui().infoBar->togglePointsPanel();
    look("points");
}

} // namespace
} // namespace game

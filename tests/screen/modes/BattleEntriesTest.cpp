/*
 * Walks a played client through the ways into battles and has the test window look at the screen
 * under a name at each stop. A stop is mostly a click on a real button, some frames for the
 * interface to follow, then the look, so the order of steps is also the order of the screens. The
 * menu tests stay in one session and go from window to window, while the observer test builds a
 * new session for each type of battle. Without a display the tests are skipped.
 */
#include "client/field/npcs/LobbyNpc.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/BossDungeonStageListWindow.h"
#include "client/modes/dungeons/BossDungeonWindow.h"
#include "client/modes/dungeons/ExpDungeonWindow.h"
#include "client/modes/dungeons/NormalDungeonWindow.h"
#include "client/modes/dungeons/ResourceDungeonWindow.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/ui/windows/Window.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

// The ways into battles: their menu, and the windows beside all else.
TEST(BattleEntries, StandInTheFreeRoom) {
    PlayedBattle play;
    TestWindow window{play.client};
    // The skip returns from the test body at once, so nothing below it may be needed for cleaning
    // up.
    if (!window) GTEST_SKIP() << "no display";
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    play.client.click(bar.tabBattleMenu);
    play.client.frames(10);
    window.lookUprightToo("battle-menu");
    play.client.click(bar.battleMenu->Btn_EXP);
    play.client.frames(10);
    window.lookUprightToo("entry-exp");
    auto* const training = WindowManager::get<ExpDungeonWindow>(false);
    play.client.click(training->Btn_Rule);
    play.client.frames(5);
    window.lookUprightToo("entry-exp-rules");
}

// Each opened by its tile in the menu of battles.
TEST(BattleEntries, TellWhatWaitsThere) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    // The tile comes as a pointer to a member and is read from the menu after the tab was clicked
    // and two frames have passed. So the caller can name a button before the menu is open, and the
    // lambda finds it in the menu that stands there then.
    const auto open = [&](Ref<Button> BattleMenu::*tile, const char* name) {
        play.client.click(bar.tabBattleMenu);
        play.client.frames(2);
        play.client.click((bar.battleMenu.get()->*tile).get());
        play.client.frames(10);
        window.lookUprightToo(name);
    };
    open(&BattleMenu::Btn_Reverse, "entry-normal");
    play.client.click(WindowManager::get<NormalDungeonWindow>(false)->m_viewReward);
    play.client.frames(5);
    window.lookUprightToo("entry-normal-rewards");
    open(&BattleMenu::Btn_BOSSDUNGEON, "entry-boss");
    play.client.click(WindowManager::get<BossDungeonWindow>(false)->Btn_Week);
    play.client.frames(10);
    window.lookUprightToo("entry-boss-week");
    // The stage list is closed by hand before the next tile is opened through the menu.
    WindowManager::get<BossDungeonStageListWindow>(false)->Close();
    open(&BattleMenu::Btn_DAILY, "entry-daily");
    open(&BattleMenu::Btn_RESOURCE, "entry-resource");
    auto* const garden = WindowManager::get<ResourceDungeonWindow>(false);
    play.client.click(garden->Btn_Start);
    // Waits for the state of the window itself instead of a fixed number of frames, so that the
    // look below falls into the start and not before it.
    play.client.until([&] { return garden->lineState() == ResourceDungeonWindow::State::Starting; }, 3);
    play.client.frames(10);
    window.lookUprightToo("entry-resource-starts");
    garden->Close();
    play.client.frames(10);
    // This window is opened directly by its type, not through a tile as the ones above.
    play.ui().openBattle(BattleType::DatingDungeon, "");
    play.client.frames(10);
    window.look("entry-dating");
    bar.CloseBattleWindow(true);
    play.client.click(bar.Btn_ReturnToTown);
    play.client.frames(10);
    window.lookUprightToo("return-to-town");
    play.client.click(bar.Btn_ReturnToTown);
    // Several figures may stand in the town, so the right one is found by its name. If none bears
    // it, no information is opened and the look shows the bare town.
    for (LobbyNpc* const each : Scenes::all<LobbyNpc>()) {
        if (each->getName() == "Storekeeper") play.ui().showNpcInfo(*each);
    }
    play.client.frames(10);
    window.lookUprightToo("npc-info");
}

TEST(Observers, SeeBothSides) {
    for (const auto& [type, name] :
         {std::pair(BattleType::Arena, "observer-arena"), std::pair(BattleType::Moba, "observer-moba"),
          std::pair(BattleType::GlobalMoba, "observer-globalmoba"),
          std::pair(BattleType::ShowDown_Single, "observer-showdown")}) {
        // A new session for each type, so no battle leaves anything to the next. The pair holds
        // the type and the name of its picture.
        PlayedBattle play;
        play.enter(type, true);
        ASSERT_TRUE(play.fights());
        play.client.frames(45);
        ObserverManager::Instance->SetMainTarget(play.nearest("DarkWizard"));
        play.client.frames(15);
        // The window is made after the 60 frames of battle, which therefore run without it.
        // Without a display the skip leaves the whole test here, in the first round, after the
        // Arena has been entered and its fight checked.
        TestWindow window{play.client};
        if (!window) GTEST_SKIP() << "no display";
        play.client.frames(2);
        window.lookUprightToo(name);
    }
}

} // namespace
} // namespace game

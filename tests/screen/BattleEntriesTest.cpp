#include "client/modes/BattleMenu.h"
#include "client/modes/dungeons/ExpDungeonWindow.h"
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

TEST(Observers, SeeBothSides) {
    PlayedBattle play;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.enter(BattleType::Arena, true);
    ASSERT_TRUE(play.fights());
    play.client.frames(60);
    window.look("observer-arena");
}

} // namespace
} // namespace game

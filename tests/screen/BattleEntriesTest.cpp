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
    for (const auto& [type, name] :
         {std::pair(BattleType::Arena, "observer-arena"), std::pair(BattleType::Moba, "observer-moba"),
          std::pair(BattleType::GlobalMoba, "observer-globalmoba"),
          std::pair(BattleType::ShowDown_Single, "observer-showdown")}) {
        PlayedBattle play;
        play.enter(type, true);
        ASSERT_TRUE(play.fights());
        play.client.frames(45);
        ObserverManager::Instance->SetMainTarget(play.nearest("DarkWizard"));
        play.client.frames(15);
        TestWindow window{play.client};
        if (!window) GTEST_SKIP() << "no display";
        play.client.frames(2);
        window.look(name);
    }
}

} // namespace
} // namespace game

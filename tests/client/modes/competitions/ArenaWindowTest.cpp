#include "client/modes/competitions/ArenaWindow.h"

#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/competitions/ArenaPanels.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/ui/windows/Window.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

class ArenaWindowTest : public testing::Test {
protected:
    PlayedBattle play;

    ArenaWindowTest() {
        for (TeamInfo* const each : {&mine(), &play.player.theirs()}) each->team.level = 10;
    }

    ArenaWindow& open() {
        MainMenuWindow& bar = *play.ui().mainMenuWindow();
        play.client.click(bar.tabBattleMenu);
        play.client.frames(2);
        play.client.click(bar.battleMenu->Btn_PVP);
        play.client.frames(3);
        return *WindowManager::get<ArenaWindow>(true);
    }
};

TEST_F(ArenaWindowTest, Opens) {
    ArenaWindow& window = open();
    play.client.click(window.Btn_GameStart);
    EXPECT_TRUE(play.client.until([] { return false; }, 1));
}

} // namespace
} // namespace game

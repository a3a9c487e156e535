// How heroes get to their stones, and what the battle has of them then.
#include "client/collections/stones/BrekStoneDetailWidget.h"
#include "client/collections/stones/BrekStoneWindow.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/ui/windows/Window.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Click.h"

namespace game {
namespace {

// Walks from the main menu to the stone window, completes a stone there and checks that the
// server's hero gains at least 100 health while client and server still agree. The tusk and the
// gold are given to both sides beforehand, so that the closing difference check sees only what the
// completion did.
TEST(StonesInField, TheMenuLeadsToMoreHealth) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    const auto tusk = itemNumber("OgreTusk");
    for (TeamInfo* each : bothSides(play.player)) {
        each->inventory.addMaterial(tusk, 1);
        each->team.gold = 1000;
    }
    const int64_t before = play.there().getMaxHp();
    MainMenuWindow& menu = *play.ui().mainMenuWindow();
    if (!menu.mainMenu.isActive()) click(menu.tabMainMenu);
    click(menu.mainMenu->Btn_BrekStone);
    auto* const window = WindowManager::get<BrekStoneWindow>(false);
    ASSERT_TRUE(window && window->isOpened());
    // Children count from 0, so this is the second tab. No row is clicked: changing the tab
    // already brings the ogre's stone into the detail.
    click(window->tabs->object()->children().at(1)->get<TabMenu>());
    EXPECT_EQ(window->detail->tmp_title->text, "Stone of the ogre");
    click(window->detail->Btn_Complete);
    EXPECT_GE(play.there().getMaxHp(), before + 100);
    EXPECT_EQ(play.difference(), "");
}

} // namespace
} // namespace game

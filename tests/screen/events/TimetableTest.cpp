/*
 * Follows the timetable from its button in the menu bar to the opened window, and then to the
 * notice that a battle has begun.
 */
#include "client/modes/timetable/BattleStatusTimeWindow.h"
#include "client/news/IngamePushManager.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(Timetable, ShowsWhatIsOn) {
    PlayedField play("Village", "Crusader", 10);
    play.client.frames(300); // the field's name is gone
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.client.frames(2);
    window.lookUprightToo("timetable-button");
    play.client.click(play.ui().mainMenuWindow()->Btn_BattleStatus);
    play.client.frames(2);
    EXPECT_TRUE(WindowManager::isOpened<BattleStatusTimeWindow>());
    window.lookUprightToo("timetable");
    // The window is closed before the notice is pushed, so that it does not lie over it.
    WindowManager::closeTop();
    // Pushed on the client directly, so no battle has to begin for it.
    IngamePushManager::Push(PushType::Battle_Open, std::vector<std::string>{"StoneCircle"});
    play.client.frames(15);
    window.lookUprightToo("timetable-notice");
}

} // namespace
} // namespace game

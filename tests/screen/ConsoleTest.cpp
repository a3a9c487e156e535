#include "data/items/ItemData.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/DeveloperServer.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestConsole.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(ConsoleScreens, ShowLinesAndWhatLiesOverThem) {
    const DeveloperServer developers;
    PlayedField play("WolfMeadow");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    TestConsole master;
    for (const char* const each :
         {"quest list", "pet list", "nosuch 1", "kill all", "server reset.tickets"}) {
        master.type(each);
    }
    play.client.frames(10);
    window.look("console");
    Console::ShowCheatItemPad(*Data::GetItemData(itemType("WornSword_A")));
    play.client.frames(2);
    window.look("console-item");
    Console::Show(true);
    const auto config = std::make_shared<TestConfigWindow::Config>();
    config->AddToggle("SetTimeScale", true);
    config->AddSlider("TimeScale", 1, 10, 5);
    config->AddMultiSelect("Levels", std::vector<int32_t>{10, 20, 30, 40, 50});
    Console::ShowConfigWindow(config, {});
    play.client.frames(2);
    window.look("console-settings");
    Console::ShowNumPad({}, 123);
    play.client.frames(2);
    window.look("console-keys");
}

} // namespace
} // namespace game

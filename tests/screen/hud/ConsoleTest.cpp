/*
 * Brings up the developer console and the tools around it, one over the other, and looks at each.
 * Lines are typed first, then the menu, the item pad, the settings and the number pad are shown,
 * and last a test scenario runs with its own log. The console needs a DeveloperServer and a played
 * field, both of which are made before the first command is typed.
 */
#include "client/hud/control/HeroControlWidget.h"
#include "client/tools/cheats/ConsoleMenu.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "data/items/ItemData.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

TEST(ConsoleScreens, ShowLinesAndWhatLiesOverThem) {
    const DeveloperServer developers;
    PlayedField play("WolfMeadow");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    TestConsole master;
    // One of these commands does not exist, so the console also has an answer to an unknown word
    // to show.
    for (const char* const each :
         {"quest list", "pet list", "nosuch 1", "kill all", "server reset.tickets"}) {
        master.type(each);
    }
    play.client.frames(10);
    window.look("console");
    // Finds a row by the text that it shows and clicks it. Hidden rows are passed over, and a name
    // that no row has leaves the menu as it is.
    const auto open = [&](const char* name) {
        for (SceneObject* const row : master.console.menu->commandGrid->Objs()) {
            if (row->activeSelf() && row->getInTree<Label>()->text == name) play.client.click(row);
        }
        play.client.frames(2);
    };
    // The names lead down through the menu, and each row appears only after the one before it was
    // clicked, so their order counts.
    for (const char* const each : {"cheats", "items", "ALL"}) open(each);
    window.look("console-menu");
    Console::ShowCheatItemPad(*Data::GetItemData(itemType("WornSword_A")));
    play.client.frames(2);
    window.look("console-item");
    Console::Show(true);
    // One setting of each kind, a switch, a slider and a choice of several, so that the window
    // shows every control used here.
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
    // The console is hidden before the scenario starts, or it would lie over the scenario's log.
    Console::Show(false);
    // The type must be registered under exactly this name, since the result of find() is used
    // unchecked.
    auto& recorder = TestScenarioBase::Create(*ComponentTypes::find("TestScenario_Recorder"));
    TestScenarioBase::Start(recorder, {std::make_shared<TestScenarioContext>()}, recorder.CreateTestConfig());
    // Lets the recorder finish by itself. The outcome is not checked, and the test goes on when
    // the time is up.
    play.client.until([&] { return !recorder.IsTesting(); }, 5);
    play.control().autoBattle->object()->get<ButtonHandler>()->onClick();
    // One error and one warning are written by hand, so that the log has both kinds to show.
    recorder.Log("Btn_LevelUp disabled", LogMessageType::Error);
    recorder.Log("There is little time left", LogMessageType::Warning);
    play.client.frames(10);
    WindowManager::closeTop();
    play.client.wait(10); // the news are gone by then
    window.look("scenario");
    // Stopped while the field is still there, since play is destroyed only at the end of the test.
    TestScenarioBase::Stop(true);
}

} // namespace
} // namespace game
